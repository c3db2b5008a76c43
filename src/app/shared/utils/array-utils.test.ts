import { expect, test } from 'vitest';
import * as ArrayUtils from './array-utils';

test('extremes leave out what is no finite number', () => {
  const values = [3, null, NaN, -Infinity, Infinity, 1, '0'];
  expect([ArrayUtils.findSmallestNumber(values), ArrayUtils.findBiggestNumber(values)]).toEqual([1, 3]);
  expect(ArrayUtils.findSmallestNumber([null])).toBeNull();
});

test('names sort without regard to capitals, the nameless last', () => {
  const users = [{ name: 'beta' }, { name: 'Alpha' }, {}, { name: 'alpha' }, { name: '' }] as { name?: string }[];
  expect(ArrayUtils.sortedAlphabetically(users, user => user.name).map(user => user.name)).toEqual([
    'Alpha',
    'alpha',
    'beta',
    undefined,
    '',
  ]);
});

test('a search finds what has all its words', () => {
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
