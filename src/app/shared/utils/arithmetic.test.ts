/*
 * Checks that absent values stay distinct from 0, and where rounding and random numbers have their
 * limits. The results in the table are computed while it is built, so a throw there stops the file
 * from loading instead of failing one case.
 */
import { expect, test } from 'vitest';
import {
  absSafely,
  addSafely,
  divideSafely,
  floorSafely,
  getRandomInteger,
  multiplySafely,
  orElse,
  roundSafely,
  roundSlightlyNegativeValues,
  subtractSafely,
} from './arithmetic';

test.each([
  ['null + undefined', addSafely(null, undefined), null],
  ['null + 0', addSafely(null, 0), 0],
  ['2 + null', addSafely(2, null), 2],
  ['10 - null - 3', subtractSafely(10, null, 3), 7],
  ['null - 4 - 1', subtractSafely(null, 4, 1), 3],
  ['null - null', subtractSafely(null, null), null],
  ['0 * null', multiplySafely(0, null), null],
  ['5 / 0', divideSafely(5, 0), null],
  ['0 / 5', divideSafely(0, 5), 0],
  ['the size of -3', absSafely(-3), 3],
  ['2.5, rounded', roundSafely(2.5), 3],
  ['-2.5, rounded', roundSafely(-2.5), -2],
  ['null, rounded', roundSafely(null), null],
  ['-2.5, cut', floorSafely(-2.5), -3],
  ['0 or else 5', orElse(0, 5), 0],
  ['null or else 5', orElse(null, 5), 5],
])('%s', (_, result, expected) => {
  expect(result).toBe(expected);
});

test('only the noise of meters counts as nothing', () => {
  // The limit is exclusive: -0.49 stays as it is, and -0.48 becomes 0.
  expect([-0.5, -0.49, -0.48, 0.2].map(roundSlightlyNegativeValues)).toEqual([-0.5, -0.49, 0, 0.2]);
});

test('random numbers reach the lower end, and stay below the upper one', () => {
  // The bounds shrink to 1 and 3, which leaves 1 and 2 to draw. With 200 draws, missing one of
  // them is practically impossible.
  const drawn = new Set(Array.from({ length: 200 }, () => getRandomInteger(0.5, 3.9)));
  expect([...drawn].sort()).toEqual([1, 2]);
});
