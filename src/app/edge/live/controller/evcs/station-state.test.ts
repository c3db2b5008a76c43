import { expect, test } from 'vitest';
import { getState } from './station-state';

test.each([
  { enabled: false, state: 3, plug: 7, text: 'chargingStationDeactivated' },
  { enabled: undefined, state: 3, plug: 7, text: 'charging' },
  { enabled: true, state: null, plug: null, text: 'notCharging' },
  { enabled: true, state: 3, plug: 5, text: 'cableNotConnected' }, // not locked
  { enabled: true, state: 3, plug: 0, text: 'cableNotConnected' },
  { enabled: true, state: 2, plug: null, text: 'readyForCharging' }, // a station that doesn't watch its plug
  { enabled: true, state: -1, plug: 7, text: 'error' },
  { enabled: true, state: 5, plug: 7, text: 'notCharging' },
  { enabled: true, state: 6, plug: 7, text: 'chargeLimitReached' },
  { enabled: true, state: 8, plug: 7, text: '' },
])('enabled $enabled, state $state and plug $plug read "$text"', ({ enabled, state, plug, text }) => {
  expect(getState(enabled, state, plug)).toBe(text && `Edge.Index.Widgets.EVCS.${text}`);
});
