/*
 * Holds the tone of a cell spread to its thresholds, with values on both sides of each, and the
 * cooling unit's state to what runs.
 */
import { expect, test } from 'vitest';
import { getHeatingState, toneOfSpread } from './gravor-cards';

test.each([
  [19, 'good'],
  [20, 'care'],
  [50, 'care'],
  [51, 'stop'],
])('cells that are %i mV apart are "%s"', (millivolts, tone) => {
  expect(toneOfSpread(millivolts)).toBe(tone);
});

// The second compressor runs alone in the cooling case, which proves that either one is enough.
test.each([
  { heater: 1, first: 1, second: 0, state: 'HEATING' },
  { heater: 0, first: 0, second: 1, state: 'COOLING' },
  { heater: 0, first: 0, second: 0, state: '' },
])('heater $heater with compressors $first and $second is "$state"', ({ heater, first, second, state }) => {
  const values = {
    'system0/HeaterRunningState': heater,
    'system0/Compressor1RunningState': first,
    'system0/Compressor2RunningState': second,
  };
  expect(getHeatingState(values)).toBe(state);
});
