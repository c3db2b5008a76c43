/*
 * Leads one chargeState signal through seven sets of channel values and compares text, name of the
 * limit and power. The order of the rows matters, as a delay state without words shows those of
 * the row before.
 */
import { signal } from '@angular/core';
import { expect, test } from 'vitest';
import { chargeState, STATE_CHANNELS } from './charge-state';

const lastName = (key?: string) => key?.split('.').at(-1);

test('state and limit through a day', () => {
  const values = signal<(number | null)[]>([]);
  // A channel's place in STATE_CHANNELS picks its value, so the empty first row answers null
  // throughout.
  const state = chargeState(id => values()[STATE_CHANNELS.indexOf(id)] ?? null);
  // delay state, state of the sell limit, most and least charge
  for (const [channels, text, limit, power] of [
    [[], undefined, undefined, undefined],
    [[0, 3, 2000, 500], 'chargeLimitActive', 'maximumCharge', 2000],
    [[6, 1, 0, 0], 'chargeLimitActive', 'maximumCharge', 0],
    [[5, 3, 2000, 500], 'gridFeedInLimitationIsAvoided', 'minimumCharge', 500],
    [[5, 3, null, 0], 'noLimitActive', undefined, undefined],
    [[0, 0, 2000, 0], 'gridFeedInLimitationIsAvoided', 'minimumCharge', 0],
    [[8, 1, null, null], 'chargingDelayed', undefined, undefined],
  ] as const) {
    values.set([...channels]);
    expect([lastName(state().shown?.text), lastName(state().limit?.name), state().limit?.power], String(channels)).toEqual([
      text,
      limit,
      power,
    ]);
  }
});
