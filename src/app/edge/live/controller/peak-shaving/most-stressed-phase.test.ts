/*
 * Pins how ties, negative powers and missing values are settled: the first of equal phases wins,
 * and the reported value doesn't drop below 0.
 */
import { expect, test } from 'vitest';
import { mostStressedPhase } from './most-stressed-phase';

test.each([
  { powers: [1000, 3000, 3000], name: 'L2', value: 3000 },
  { powers: [-100, -200, -50], name: 'L3', value: 0 },
  { powers: [null, 0, -10], name: 'L2', value: 0 },
  { powers: [null, -5, -10], name: undefined, value: 0 },
  { powers: [], name: undefined, value: 0 },
])('of $powers W, the most stressed phase is $name', ({ powers, name, value }) => {
  expect(mostStressedPhase(powers)).toEqual({ name, value });
});
