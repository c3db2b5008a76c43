import type { Value } from '@shared/type/value';

export const SLOT_MINUTES = 5;
/** An hour before now, and one after the target. */
const MARGIN_SLOTS = 12;

export interface Prediction {
  readonly times: readonly number[];
  readonly measured: readonly Value[];
  readonly expected: readonly Value[];
}

/** In milliseconds. Of `target` and `chargeStart` only the time of day counts. */
export interface Moments {
  readonly now: number;
  readonly target: Value;
  readonly chargeStart: Value;
}

/** Today's state of charge around now, and how it goes on: level until the charge starts, then straight to 100 % at the target. */
export function predict(times: readonly number[], socs: readonly Value[], { now, target, chargeStart }: Moments): Prediction {
  const measured = socs.map(soc => (soc != null && soc >= 0 && soc <= 100 ? soc : null));
  const current = Math.max(
    0,
    times.findLastIndex(time => time <= now),
  );
  const startSoc = measured.slice(0, current + 1).findLast(soc => soc !== null);
  const expected: Value[] = times.map(() => null);
  let last = current;
  if (startSoc !== undefined && target != null) {
    last = indexOf(times, target);
    const start = chargeStart == null ? current : indexOf(times, chargeStart);
    for (let index = current; index <= last && last > start; index++) {
      const steps = Math.max(0, index - Math.max(start, current));
      expected[index] = Math.round((startSoc + (steps * (100 - startSoc)) / (last - start)) * 100) / 100;
    }
  }
  const cut = <T>(series: readonly T[]) => series.slice(Math.max(0, current - MARGIN_SLOTS), last + MARGIN_SLOTS + 1);
  return { times: cut(times), measured: cut(measured), expected: cut(expected) };
}

/** Searched for, because the days on which clocks are changed have more or fewer slots. */
function indexOf(times: readonly number[], moment: number): number {
  const index = times.findIndex(time => slotOf(time) >= slotOf(moment));
  return index < 0 ? times.length - 1 : index;
}

function slotOf(moment: number): number {
  const date = new Date(moment);
  return Math.floor((date.getHours() * 60 + date.getMinutes()) / SLOT_MINUTES);
}
