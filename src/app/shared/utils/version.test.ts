/*
 * Checks that versions compare as numbers, so 10 beats 9 although "10" sorts before "9" as text.
 * At equal numbers, a version with a suffix ranks below the plain release.
 */
import { expect, test } from 'vitest';
import { isVersionAtLeast } from './version';

test.each([
  ['2024.10.2', '2024.9.1', true],
  ['2021.10.10', '2021.19.1', false],
  ['2024.6.1', '2024.6.1', true],
  ['2024.6.0', '2024.6.1', false],
  ['2018.8', '2018.8.0', true],
  ['2018.8.0', '2018.8', true],
  ['2024.6.1-feature-2024.9.1-a1b2c3', '2024.6.1', false],
  ['2024.6.1-feature-2024.9.1-a1b2c3', '2024.6.0', true],
  ['2024.6.1-SNAPSHOT', '2024.6.1-SNAPSHOT', true],
  ['0.0.0', '2018.8', false],
])('version %s is at least %s: %s', (version, required, expected) => {
  expect(isVersionAtLeast(version, required)).toBe(expected);
});
