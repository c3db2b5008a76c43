/*
 * Checks the helpers for texts, records and assertions as the shared libraries export them. The
 * Angular compiler is imported first, for its effect alone.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { AssertionUtils, ObjectUtils, StringUtils } from '@shared/libraries';

// Nothing between the brackets is still an answer; null means there is no opening bracket with a
// closing one after it.
test.each([
  ['rgb(54,174,209)', '54,174,209'],
  ['rgb()', ''],
  [')rgb(', null],
  ['#ff0000', null],
])('the brackets of "%s" hold %s', (text, expected) => {
  expect(StringUtils.getSubstringInBetween('(', ')', text)).toBe(expected);
});

test('an empty text has no brackets to look for', () => {
  expect(() => StringUtils.getSubstringInBetween('(', ')', '')).toThrow('Passed value is not of type string');
});

// The calls run while the table is built, so one that throws fails the whole file and not just its
// row. A key counts even if its value is undefined, but an inherited one does not.
test.each([
  ['an empty text', StringUtils.isValidString(''), true],
  ['texts with a gap', StringUtils.validateStrings('a', null), false],
  ['no texts at all', StringUtils.validateStrings(), true],
  ['an address in the list', StringUtils.isNotIn('_sum/EssSoc', [null, '_sum/EssSoc', '_sum/GridActivePower']), false],
  ['another address', StringUtils.isNotIn('_sum/State', [null, '_sum/EssSoc']), true],
  ['the parts of an address', StringUtils.splitBy('_sum/GridActivePower'), ['_sum', 'GridActivePower']],
  ['the parts of a number', StringUtils.splitBy(5), null],
  ['keys, one without a value', ObjectUtils.hasKeys({ a: 1, b: undefined }, ['a', 'b']), true],
  ['keys, one missing', ObjectUtils.hasKeys({ a: 1 }, ['a', 'b']), false],
  ['inherited keys', ObjectUtils.hasKeys({}, ['constructor']), false],
])('%s', (_, result, expected) => {
  expect(result).toEqual(expected);
});

test('a record without some keys is another record', () => {
  const record = { a: 1, b: 2 };
  expect(ObjectUtils.excludeProperties(record, ['b'])).toEqual({ a: 1 });
  // The key is removed from the copy; the source keeps it.
  expect(record).toEqual({ a: 1, b: 2 });
});

test('assertions say what is wrong', () => {
  // Zero counts as defined. A throw here would fail the test, so the call needs no expect.
  AssertionUtils.assertIsDefined(0);
  expect(() => AssertionUtils.assertIsDefined(null)).toThrow('Value is undefined');
  // The limit is inclusive: six characters pass with 6 and fail with 5.
  AssertionUtils.assertHasMaxLength('string', 6);
  expect(() => AssertionUtils.assertHasMaxLength('string', 5)).toThrow('String exceeds maximum length of 5');
});
