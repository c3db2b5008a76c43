/*
 * Checks that typed numbers are understood in every language and that written ones can be read
 * back. Reading yields null for an empty field and NaN for anything unclear, so the two can be
 * told apart. Whether decimals are allowed decides how a lone point or comma is taken.
 */
import { expect, test } from 'vitest';
import { Language } from '@shared/type/language';
import { readNumber, writeNumber } from './typed-number';

/**
 * The order matters: the columns of the tables below follow it.
 */
const LOCALES = Language.ALL.map(({ i18nLocaleKey }) => i18nLocaleKey);

// Without decimals a separator can only group, so "7.000" and "7,000" are both 7000 everywhere.
// Groups need three digits, one kind of separator and no leading zero, hence NaN for "7,00",
// "1.234,567" and "0.500". The last row is beyond the integers that a number holds exactly.
test.each([
  ['7000', 7000],
  ['7.000', 7000],
  ['7,000', 7000],
  ['7 000', 7000],
  ['7\u202f000', 7000],
  ["1'234'567", 1234567],
  ['７０００', 7000],
  [' −1.500 W ', -1500],
  ['-0', 0],
  ['', null],
  ['1.5', NaN],
  ['7,00', NaN],
  ['0.500', NaN],
  ['1.234,567', NaN],
  ['12 5', NaN],
  ['1e3', NaN],
  ['5 kW', NaN],
  ['12345678901234567', NaN],
])('a whole number "%s" is %s in every language', (typed, number) => {
  expect(LOCALES.map(locale => readNumber(typed, { locale, unit: 'W' }))).toEqual(LOCALES.map(() => number));
});

// Only one separator before exactly three digits is ambiguous: "7.000" is 7 in English and
// Japanese but 7000 elsewhere. "0.125" is clear since no group starts with 0, and with two kinds
// of separator the last marks the decimals.
test.each([
  // German, English, Czech, Dutch, Spanish, French, Japanese
  ['7.000', 7000, 7, 7000, 7000, 7000, 7000, 7],
  ['7,000', 7, 7000, 7, 7, 7, 7, 7000],
  ['31.5', 31.5, 31.5, 31.5, 31.5, 31.5, 31.5, 31.5],
  ['31,5', 31.5, 31.5, 31.5, 31.5, 31.5, 31.5, 31.5],
  ['0.125', 0.125, 0.125, 0.125, 0.125, 0.125, 0.125, 0.125],
  ['-1.234,5', -1234.5, -1234.5, -1234.5, -1234.5, -1234.5, -1234.5, -1234.5],
  ['1,234.5', 1234.5, 1234.5, 1234.5, 1234.5, 1234.5, 1234.5, 1234.5],
  ['1.234.567', 1234567, 1234567, 1234567, 1234567, 1234567, 1234567, 1234567],
  ['1 234,5', 1234.5, 1234.5, 1234.5, 1234.5, 1234.5, 1234.5, 1234.5],
  [',5', 0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 0.5],
  [',', NaN, NaN, NaN, NaN, NaN, NaN, NaN],
  ['1,2,3', NaN, NaN, NaN, NaN, NaN, NaN, NaN],
])('where decimals are allowed, the language decides what "%s" is', (typed, ...numbers) => {
  expect(LOCALES.map(locale => readNumber(typed, { locale, hasDecimals: true }))).toEqual(numbers);
});

test.each([
  [
    -1234567.25,
    ['-1.234.567,25', '-1,234,567.25', '-1.234.567,25', '-1.234.567,25', '-1.234.567,25', '-1\u202f234\u202f567,25', '-1,234,567.25'],
  ],
  [0.1, ['0,1', '0.1', '0,1', '0,1', '0,1', '0,1', '0.1']],
  ['5000', ['5.000', '5,000', '5.000', '5.000', '5.000', '5\u202f000', '5,000']],
])('%s is shown in the format of the language, and read as itself again', (value, texts) => {
  const styles = LOCALES.map(locale => ({ locale, hasDecimals: true, isGrouped: true }));
  expect(styles.map(style => writeNumber(value, style))).toEqual(texts);
  // Grouped and ungrouped texts must both survive the round trip. Number() is there for the row
  // whose value is the text '5000'.
  expect(styles.map(style => readNumber(writeNumber(value, style), style))).toEqual(texts.map(() => Number(value)));
  expect(styles.map(style => readNumber(writeNumber(value, { ...style, isGrouped: false }), style))).toEqual(
    texts.map(() => Number(value)),
  );
});

// Grouping has to be asked for, so 50200 stays in one piece. NaN is written as an empty text like
// a missing value, while a word such as "auto" is kept.
test('a port is not grouped, and what is missing or no number is left as it is', () => {
  expect([50200, null, undefined, NaN, 'auto'].map(value => writeNumber(value, { locale: 'de' }))).toEqual(['50200', '', '', '', 'auto']);
});
