/*
 * Checks for a single module which of reading, typed number and earlier reading decides what the
 * field shows.
 */
import { expect, test } from 'vitest';
import { takeReading } from './serial-entries';

test.each([
  // read now, typed, read when that was typed, shown
  ['12345678', undefined, undefined, '12345678'],
  ['WSDE12345678', '12345678', 'WSDE12345678', '12345678'],
  ['WSDE87654321', '12345678', 'WSDE12345678', 'WSDE87654321'], // another module
  ['12345678', '11111111', undefined, '12345678'], // late
  [undefined, '12345678', undefined, '12345678'],
  ['12345678', '', '12345678', '12345678'],
])('where the site reads %s, and %s was typed beside %s, the field shows %s', (read, typed, corrected, shown) => {
  // A missing number gives a record without the key, not a key holding undefined, because
  // takeReading goes through the entries that are there.
  const at = (text: string | undefined): Record<string, string> => (text === undefined ? {} : { module0: text });
  expect(takeReading(at(read), at(typed), at(corrected))).toEqual(at(shown));
});
