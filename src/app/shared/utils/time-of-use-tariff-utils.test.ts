import { expect, test, vi } from 'vitest';
import { formatPrice, getLabel } from './time-of-use-tariff-utils';

vi.stubGlobal('localStorage', { getItem: () => 'en' });
const translate = { instant: (key: string) => key.split('.').at(-1)! };

test('prices for a kilowatt hour have four decimals', () => {
  expect([253.456, 123.45678, 0, -50, null, NaN].map(formatPrice)).toEqual([25.3456, 12.3457, 0, -5, null, null]);
});

test.each([
  { label: 'soc', value: 55.6, text: 'soc: 56 %' },
  { label: 'BALANCING', value: 25.34567, text: 'BALANCING: 25.3457 Cent/kWh' },
  { label: 'gridBuy', value: 1.23456, text: 'gridBuy: 1.23 kW' },
  { label: 'soc', value: null, text: null },
])('$value of "$label" reads "$text"', ({ label, value, text }) => {
  expect(getLabel(value, label, translate, 'Cent/kWh')).toBe(text);
});
