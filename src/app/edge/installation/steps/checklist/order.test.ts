/*
 * Checks the order of the checklist by opening items in a finished one, then counting what can be
 * ticked and what has to be unticked.
 */
import { expect, test } from 'vitest';
import { areAllFieldsChecked, arePreviousFieldsChecked, ITEMS, untickedBelowOpenItem } from './order';

const DONE = { ...Object.fromEntries(ITEMS.map(item => [item, true])), ipAddress: [true, true, true], multiStepField: [true, true] };

test.each([
  { open: {}, enabled: 8, unticked: {} },
  { open: { powerControl: undefined }, enabled: 8, unticked: {} },
  { open: { multiStepField: [true, false] }, enabled: 6, unticked: { minVoltage: false, powerControl: false } },
  { open: { startConfiguration: false, minVoltage: false }, enabled: 5, unticked: { multiStepField: [false, false], powerControl: false } },
])('with $open open, $enabled items can be ticked', ({ open, enabled, unticked }) => {
  // An open item can itself be ticked: with the sixth half done, six are enabled. Its own ticks
  // stay, and only those below are taken back. minVoltage is not in the last result, as it had no
  // tick to lose.
  const checklist = { ...DONE, ...open };
  expect(ITEMS.filter(item => arePreviousFieldsChecked(checklist, item))).toEqual(ITEMS.slice(0, enabled));
  expect(untickedBelowOpenItem(checklist)).toEqual(unticked);
  expect(areAllFieldsChecked(checklist)).toBe(Object.keys(open).length === 0);
});
