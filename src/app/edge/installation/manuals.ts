/*
 * Holds the manual links for each kind of system, taken from the environment's link table, and
 * picks the right ripple-control manual for a system id.
 */
import { links } from '@environments/links';
import { SubSystemType, SystemId } from './enums';

const { SYSTEM, RUNDSTEUER } = links.MANUALS;

export const MAXIL_MANUALS: Record<SubSystemType, string> = {
  [SubSystemType.MAXIL_30]: SYSTEM.MAXIL.MAXIL_30,
  [SubSystemType.MAXIL_50]: SYSTEM.MAXIL.MAXIL_50,
  [SubSystemType.MAXIL_92]: SYSTEM.MAXIL.MAXIL,
};

/**
 * A system without an entry gives undefined, so callers have to cope with a missing manual.
 */
export const BRANA_MANUALS: Partial<Record<SystemId, string>> = {
  [SystemId.TIRVANE_BRANA_10]: SYSTEM.BRANA.BRANA_10,
  [SystemId.TIRVANE_BRANA_6]: SYSTEM.BRANA.BRANA_GEN_2,
  [SystemId.TIRVANE_BRANA_10_GEN_2]: SYSTEM.BRANA.BRANA_GEN_2,
  [SystemId.TIRVANE_BRANA_15]: SYSTEM.BRANA.BRANA_GEN_2,
  [SystemId.TIRVANE_BRANA_20]: SYSTEM.BRANA.BRANA_20_30,
  [SystemId.TIRVANE_BRANA_30]: SYSTEM.BRANA.BRANA_20_30,
};

const SECOND_GENERATION = [SystemId.TIRVANE_BRANA_6, SystemId.TIRVANE_BRANA_10_GEN_2, SystemId.TIRVANE_BRANA_15];

/** How the ripple-control receiver is connected. */
export function getRundsteuerManual(systemId: SystemId): string {
  // Whatever is not in the list, an id from another product line included, gets the manual of the
  // first generation.
  return SECOND_GENERATION.includes(systemId) ? RUNDSTEUER.BRANA_GEN_2 : RUNDSTEUER.BRANA;
}
