import { SystemType } from '../../enums';
import { BRANAS } from '../../systems/brana/branas';
import { MAXILS } from '../../systems/maxil/maxils';
import { offeredWith } from '../../systems/system-facts';

const SYSTEMS = { ...BRANAS, ...MAXILS };

/** The product lines that an EMS box can steer. `emsType` is null where the Backend knows none, and missing where it didn't answer. */
export function productLines(edition: string, emsType: string | null | undefined): SystemType[] {
  const lines = offeredWith(emsType, SYSTEMS).map(systemId => SYSTEMS[systemId].systemType);
  return edition === 'Lumbrel' ? [SystemType.LUMBREL_BRANA] : [...new Set(lines)];
}
