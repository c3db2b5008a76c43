/*
 * Pins numbers that the enum mostly counts by itself: a member put in between would shift those
 * after it.
 */
import { expect, test } from 'vitest';
import { SafetyCountryCode } from './enums';

test.each([
  [-1, 'UNDEFINED'],
  [2, 'GERMANY'],
  [38, 'BARBADOS'],
  [39, undefined],
  [40, 'G59_3'],
  [73, 'AUSTRALIA_PWCORE_CITI_PW'],
])('the inverter means by grid code %i: %s', (code, name) => {
  expect(SafetyCountryCode[code]).toBe(name);
});
