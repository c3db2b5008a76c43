/*
 * Checks that KeysPipe keeps the order of Object.entries and hands null through.
 */
import { expect, test } from 'vitest';
import { KeysPipe } from './value.pipes';

test('the entries of a record come in its own order, and nothing stays nothing', () => {
  const keys = new KeysPipe();
  // Integer-like keys lead in ascending order, whatever their place in the literal.
  expect(keys.transform({ b: 1, 2: 2, a: 3, 1: 4 }).map(({ key }) => key)).toEqual(['1', '2', 'b', 'a']);
  expect(keys.transform(null)).toBeNull();
});
