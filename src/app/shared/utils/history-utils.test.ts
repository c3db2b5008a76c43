/*
 * Checks the conversion to kilowatts and the converters that split a signed series, above all what
 * becomes of gaps.
 */
import { expect, test } from 'vitest';
import { CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS, ValueConverter } from './history-utils';

test('kilowatts keep the gaps of watts', () => {
  expect(CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS([1500, undefined, -200])).toEqual([1.5, null, -0.2]);
  expect(CONVERT_WATT_TO_KILOWATT_OR_KILOWATTHOURS(undefined)).toBeNull();
});

// The results belong, in order, to a gap, a negative value, zero and a positive value. The two
// converters that start with 0 turn the gap into a number.
test.each([
  { name: 'NEGATIVE_AS_ZERO', results: [null, 0, 0, 40] },
  { name: 'NON_NEGATIVE', results: [null, null, 0, 40] },
  { name: 'NON_NULL_OR_NEGATIVE', results: [0, 0, 0, 40] },
  { name: 'ONLY_NEGATIVE_AND_NEGATIVE_AS_POSITIVE', results: [0, 250, 0, 0] },
  { name: 'POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE', results: [null, 250, 0, 0] },
] as const)('$name', ({ name, results }) => {
  expect([null, -250, 0, 40].map(ValueConverter[name])).toEqual(results);
});
