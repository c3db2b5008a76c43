import { ripple, scatter } from './ripple.ts';

/** The millivolts of a cell that rests at 0, 10, 50, 90 and 100 percent. */
export type Chemistry = readonly [number, number, number, number, number];
export const IRON_PHOSPHATE: Chemistry = [3_050, 3_210, 3_290, 3_340, 3_440];
export const NICKEL_COBALT: Chemistry = [3_400, 3_520, 3_700, 3_980, 4_080];

const CHARGES = [0, 10, 50, 90, 100];

export interface CellState {
  /** In percent. */
  charge: number;
  /** The share of the greatest power with which the battery is discharged; charging is negative. */
  load: number;
  now: number;
}

/** In millivolts. A weak cell gives way more under load, and falls off as the battery empties. */
export function cellVoltage(chemistry: Chemistry, { charge, load, now }: CellState, seed: number, isWeak = false): number {
  const step = Math.max(
    1,
    CHARGES.findIndex(end => charge <= end),
  );
  const part = (charge - CHARGES[step - 1]) / (CHARGES[step] - CHARGES[step - 1]);
  const atRest = chemistry[step - 1] + part * (chemistry[step] - chemistry[step - 1]);
  const weakness = isWeak ? 90 + 2 * (100 - charge) + 60 * load : 0;
  return Math.round(atRest - 40 * load - weakness + 10 * scatter(seed, 0) + 2 * ripple(seed, now, 3_000));
}
