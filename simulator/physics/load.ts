import type { JsonObject, Value } from '../json.ts';

/** What a controller decides by. */
export interface Moment {
  properties: JsonObject;
  readonly now: number;
  read(address: string): Value;
}

/** What a controller switches: a pump, a heater. It runs at one of a few levels. */
export interface Load {
  levelAt(moment: Moment): number;
  /** For each level, the part of its greatest power that it draws. */
  shares: readonly number[];
}
