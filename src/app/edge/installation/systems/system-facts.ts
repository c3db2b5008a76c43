import type { SystemType, WebLinks } from '../enums';

/** What every storage system tells of itself. Its line adds what only it asks for. */
export interface SystemFacts {
  readonly systemType: SystemType;
  /** The kinds of EMS box with which it is offered; null is one that the Backend doesn't know. */
  readonly emsTypes: readonly (string | null)[];
  readonly manual: string;
  /** How a ripple-control receiver is connected. */
  readonly rundsteuerManual?: string;
  readonly gtcAndWarrantyLinks: { readonly gtcLink: WebLinks; readonly warrantyLink: WebLinks };
  /** In watts. */
  readonly maxFeedInLimit: number;
  readonly defaultNumberOfModules: number;
  /** Milliseconds between the configuration and its function test. */
  readonly WAIT_FOR_BATTERY_SERIAL_NUMBERS: number;
  /** The installer reads a note on the battery before leaving the configuration. */
  readonly showNote: boolean;
}

/** What holds for most systems. */
export const USUAL = { maxFeedInLimit: 29_999, WAIT_FOR_BATTERY_SERIAL_NUMBERS: 120_000, showNote: false };

/** Those that come with this kind of EMS box, in the order of their records. Missing is a kind that nobody could tell. */
export function offeredWith<Id extends string>(emsType: string | null | undefined, systems: Readonly<Record<Id, SystemFacts>>): Id[] {
  return (Object.keys(systems) as Id[]).filter(id => emsType !== undefined && systems[id].emsTypes.includes(emsType));
}
