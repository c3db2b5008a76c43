/*
 * Checks the word search over several texts and the test for a chart without values.
 */
import { expect, test } from 'vitest';
import { isDataEmpty, matchAll } from './lists';

test('a search finds what has all its words', () => {
  expect(matchAll(['ess', '0', ''], ['ess0', 'storage'])).toBe(true);
  expect(matchAll(['ess', 'x'], ['ess0'])).toBe(false);
});

// Zero is a measured value, so a single one makes the data not empty.
test.each([
  { data: {}, isEmpty: true },
  { data: { a: [null, null], b: [], c: null }, isEmpty: true },
  { data: { a: [null, 0] }, isEmpty: false },
])('$data is empty: $isEmpty', ({ data, isEmpty }) => {
  expect(isDataEmpty({ result: { data } })).toBe(isEmpty);
});
