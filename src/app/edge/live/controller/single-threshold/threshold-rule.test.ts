/*
 * Each row of the table gives a threshold, a direction and a relay state, and expects the words
 * and the amount of the next switch. The second test covers a grid threshold without a direction.
 */
import { expect, test } from 'vitest';
import { getInputMode, nextSwitch } from './threshold-rule';

const GRID = '_sum/GridActivePower';

test.each([
  { input: GRID, threshold: -3000, invert: false, isOn: false, text: 'switchOnBelow', amount: 3000 },
  { input: GRID, threshold: -3000, invert: false, isOn: true, text: 'switchOffAbove', amount: 2000 },
  { input: GRID, threshold: -3000, invert: true, isOn: false, text: 'switchOnAbove', amount: 3000 },
  { input: GRID, threshold: 2500, invert: false, isOn: true, text: 'switchOffBelow', amount: 1500 },
  { input: '_sum/EssSoc', threshold: 80, invert: true, isOn: true, text: 'switchOffAbove', amount: 80 },
  { input: 'io0/Temperature', threshold: -50, invert: true, isOn: false, text: 'switchOnBelow', amount: -50 }, // a frost guard
  { input: 'io0/Temperature', threshold: 0, invert: true, isOn: true, text: 'switchOffAbove', amount: 0 },
])('$input at $threshold, inverted $invert, on $isOn: $text $amount', ({ input, threshold, invert, isOn, text, amount }) => {
  // With the relay on, the grid's amount shrinks by the load of 1000: -3000 gives 3000 - 1000 =
  // 2000, and 2500 gives 1500. For other inputs the load plays no part, so 80 stays 80.
  const next = nextSwitch({ inputChannelAddress: input, threshold, invert, switchedLoadPower: 1000 }, isOn);
  expect(next).toEqual({ text: `Edge.Index.Widgets.Singlethreshold.${text}`, amount });
});

test('a threshold of 0 at the grid is neither selling nor buying', () => {
  expect(getInputMode({ inputChannelAddress: GRID, threshold: 0 })).toBe('OTHER');
});
