/*
 * Checks the rounding of prices and the choice of unit in labels. The stubbed translation returns
 * the last part of a key, so labels can be plain words such as "BALANCING".
 */
import { expect, test, vi } from 'vitest';
import { formatPrice, getLabel } from './time-of-use-tariff-utils';

test('prices for a kilowatt hour have four decimals', () => {
  // 123.45678 becomes 123456.78, is rounded to 123457 and divided to 12.3457.
  expect([253.456, 123.45678, 0, -50, null, NaN].map(formatPrice)).toEqual([25.3456, 12.3457, 0, -5, null, null]);
});

test.each([
  ['soc', 55.6, 'soc: 56 %'],
  ['BALANCING', 25.34567, 'BALANCING: 25.3457 Cent/kWh'],
  ['gridBuy', 1.23456, 'gridBuy: 1.23 kW'],
  ['soc', null, null],
  ['soc', Infinity, null],
])('%s of %s is told as "%s"', (label, value, text) => {
  vi.stubGlobal('localStorage', { getItem: () => 'en' });
  const translate = { instant: (key: string) => key.split('.').at(-1)! };
  expect(getLabel(value, label, translate, 'Cent/kWh')).toBe(text);
});
