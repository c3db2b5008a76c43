/*
 * Checks the list helpers at their edges: empty lists, gaps, repeats and mixed types. Several of
 * them look alike but differ in whether order or repetition counts, and the table sets those
 * differences side by side.
 */
import { expect, test } from 'vitest';
import * as ArrayUtils from './array-utils';

test('extremes leave out what is no finite number', () => {
  // The text "0" must be skipped too; converted to a number, it would be the smallest.
  const values = [3, null, NaN, -Infinity, Infinity, 1, '0'];
  expect([ArrayUtils.findSmallestNumber(values), ArrayUtils.findBiggestNumber(values)]).toEqual([1, 3]);
  expect(ArrayUtils.findSmallestNumber([null])).toBeNull();
});

test('names sort without regard to capitals, the nameless last', () => {
  const users = [{ name: 'beta' }, { name: 'Alpha' }, {}, { name: 'alpha' }, { name: '' }] as { name?: string }[];
  // "Alpha" and "alpha" compare as equal, so the stable sort leaves them in their given order. The
  // same holds for the two without a name.
  expect(ArrayUtils.sortedAlphabetically(users, user => user.name).map(user => user.name)).toEqual([
    'Alpha',
    'alpha',
    'beta',
    undefined,
    '',
  ]);
});

test('a search finds what has all its words', () => {
  // "ess" and "0" both stand in "ess0", and an empty word stands in every text, so it rules
  // nothing out.
  expect(ArrayUtils.matchAll(['ess', '0', ''], ['ess0', 'storage'])).toBe(true);
  expect(ArrayUtils.matchAll(['ess', 'x'], ['ess0'])).toBe(false);
});

test.each([
  { data: {}, isEmpty: true },
  { data: { a: [null, null], b: [], c: null }, isEmpty: true },
  { data: { a: [null, 0] }, isEmpty: false },
])('$data is empty: $isEmpty', ({ data, isEmpty }) => {
  expect(ArrayUtils.isDataEmpty({ result: { data } })).toBe(isEmpty);
});

test.each([
  ['the same texts in another order', ArrayUtils.equalsCheck(['a', 'b'], ['b', 'a']), false],
  ['two empty lists', ArrayUtils.equalsCheck([], []), true],
  ['a number and its text', ArrayUtils.equalsCheck<unknown>([1], ['1']), false],
  ['any of none', ArrayUtils.containsStrings(['a'], []), false],
  ['any of two', ArrayUtils.containsStrings(['a', null], ['b', 'a']), true],
  ['all of none', ArrayUtils.containsAllStrings(['a'], []), true],
  ['all of two', ArrayUtils.containsAllStrings(['a'], ['b', 'a']), false],
  ['a set with repeats', ArrayUtils.compareArraysSafely(['a', 'a', 'b'], ['b', 'a']), true],
  ['a set and a smaller one', ArrayUtils.compareArraysSafely(['a', 'b'], ['a']), false],
  ['a set and nothing', ArrayUtils.compareArraysSafely(['a'], null), null],
  ['the last row', ArrayUtils.isLastElement('b', ['a', 'b']), true],
  ['0, 1, 2', ArrayUtils.getArrayOfLength(3), [0, 1, 2]],
  ['a list with gaps', ArrayUtils.sanitize([0, null, '', undefined, false]), [0, '', false]],
  ['sums by place', ArrayUtils.summarizeValuesByIndex({ a: [1, null, 3], b: [2, null] }), [3, null, 3]],
])('%s', (_, result, expected) => {
  expect(result).toEqual(expected);
});

test('mixing loses nothing', () => {
  const list = ArrayUtils.getArrayOfLength(20);
  expect(ArrayUtils.shuffleArray(list)).toBe(list);
  // A fair shuffle could return the old order, but only once in 20! times.
  expect(list).not.toEqual(ArrayUtils.getArrayOfLength(20));
  // Without the comparison function numbers would sort as text, with 10 before 2.
  expect(list.toSorted((a, b) => a - b)).toEqual(ArrayUtils.getArrayOfLength(20));
});
