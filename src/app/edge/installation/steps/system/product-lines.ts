import { EmsType, SystemType } from '../../enums';

/** The product lines that an EMS box can steer. `emsType` is null where the Backend knows none, and missing where it didn't answer. */
export function productLines(edition: string, emsType: string | null | undefined): SystemType[] {
  if (edition === 'Lumbrel') {
    return [SystemType.LUMBREL_BRANA];
  }
  if (emsType === null || emsType === EmsType.SECOND_GENERATION) {
    return [SystemType.TIRVANE_BRANA, SystemType.MAXIL];
  }
  return emsType === EmsType.FIRST_GENERATION ? [SystemType.TIRVANE_BRANA] : [];
}
