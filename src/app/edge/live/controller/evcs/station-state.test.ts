/*
 * Checks which words and which meaning getState picks for a controller flag, a charge state and a
 * plug. The rows also pin the order of its checks: a disabled controller wins over a charging
 * station, and a plug other than 7 wins over the state.
 */
import { expect, test } from 'vitest';
import { quiet, running, warning } from '@shared/type/state';
import { getState } from './station-state';

test.each([
  { enabled: false, state: 3, plug: 7, shown: quiet('chargingStationDeactivated') },
  { enabled: undefined, state: 3, plug: 7, shown: running('charging') },
  { enabled: true, state: null, plug: null, shown: quiet('notCharging') },
  { enabled: true, state: 3, plug: 5, shown: quiet('cableNotConnected') }, // not locked
  { enabled: true, state: 3, plug: 0, shown: quiet('cableNotConnected') },
  { enabled: true, state: 2, plug: null, shown: quiet('readyForCharging') }, // a station that doesn't watch its plug
  { enabled: true, state: -1, plug: 7, shown: warning('error') },
  { enabled: true, state: 5, plug: 7, shown: quiet('notCharging') },
  { enabled: true, state: 6, plug: 7, shown: quiet('chargeLimitReached') },
  { enabled: true, state: 8, plug: 7, shown: undefined },
])('enabled $enabled, state $state and plug $plug read "$shown.text"', ({ enabled, state, plug, shown }) => {
  // State 8 has no words, so getState returns undefined. The empty object then lets both fields
  // come out undefined, as that row expects.
  const { text, meaning } = getState(enabled, state, plug) ?? {};
  expect([text?.split('.').at(-1), meaning]).toEqual([shown?.text, shown?.meaning]);
});
