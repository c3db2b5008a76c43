/*
 * Pins which product lines are on offer for an edition and a box, with null, an unlisted box and a
 * missing answer as separate cases.
 */
import { expect, test } from 'vitest';
import { productLines } from './product-lines';

test.each([
  ['TIRVANE', null, ['Tirvane Brana', 'Tirvane Maxil']],
  ['TIRVANE', 'wyr013', ['Tirvane Brana', 'Tirvane Maxil']],
  ['TIRVANE', 'wqa011', ['Tirvane Brana']],
  ['TIRVANE', 'abc999', []],
  ['TIRVANE', undefined, []],
  ['Lumbrel', undefined, ['Pellora']],
])('the edition %s offers for the box %s: %j', (edition, emsType, lines) => {
  expect(productLines(edition, emsType)).toEqual(lines);
});
