/*
 * Passes a controller's written channels through setPointsOf and registerLabel, and compares the
 * resulting labels including their order.
 */
import { expect, test } from 'vitest';
import type { EdgeComponent } from './edge-config';
import { registerLabel, setPointsOf } from './set-points';

// The main set-point leads even without a controller's list, and isn't repeated when listed. Ess1
// keeps its whole id, as registers are looked up only for Ess0.
test.each([
  [undefined, ['(SetActivePowerEquals/706)']],
  [
    ['Ess0SetReactivePowerEquals', 'Ess0SetActivePowerEquals', 'Ess1SetActivePowerLessOrEquals', 'Ess0SetActivePowerGreaterOrEquals'],
    [
      '(SetActivePowerEquals/706)',
      '(SetReactivePowerEquals/708)',
      '(Ess1SetActivePowerLessOrEquals)',
      '(SetActivePowerGreaterOrEquals/714)',
    ],
  ],
])('the registers of the written channels %j', (writeChannels, labels) => {
  expect(setPointsOf({ properties: { writeChannels } } as unknown as EdgeComponent).map(registerLabel)).toEqual(labels);
});
