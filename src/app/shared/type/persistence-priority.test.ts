/*
 * Checks that priorities compare by rank and not by alphabet, with an unknown text below the
 * lowest rank.
 */
import { expect, test } from 'vitest';
import { PersistencePriority } from './persistence-priority';

test.each([
  ['LOW', 'HIGH', true],
  ['HIGH', 'HIGH', false],
  ['VERY_HIGH', 'VERY_LOW', false],
  ['NONE', 'VERY_LOW', true],
  [undefined, 'HIGH', false],
])('%s is less than %s: %s', (first, second, isLess) => {
  expect(PersistencePriority.isLessThan(first, second)).toBe(isLess);
});
