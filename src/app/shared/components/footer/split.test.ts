/*
 * Pins how many footer buttons stay visible: the running sum must stay below the space, so 250
 * fits two of 100 and shows one.
 */
import { expect, test } from 'vitest';
import { getSplitIndex } from './split';

test.each([
  { widths: [100, 100, 100], available: 301, shown: 3 },
  { widths: [100, 100, 100], available: 250, shown: 1 },
  { widths: [100, 100, 100], available: 150, shown: 0 },
  { widths: [100, 100, 100], available: 50, shown: 0 },
  { widths: [], available: 50, shown: 0 },
])('of buttons $widths wide, $shown are shown in $available', ({ widths, available, shown }) => {
  expect(getSplitIndex(widths, available)).toBe(shown);
});
