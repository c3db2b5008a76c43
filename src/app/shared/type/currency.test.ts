/*
 * Checks that label and unit agree for each currency, and that a missing code counts in cents like
 * the euro.
 */
import { expect, test } from 'vitest';
import * as Currency from './currency';

test.each([
  ['SEK', 'Öre/kWh', 'Öre'],
  ['CHF', 'Rp./kWh', 'Rp.'],
  ['EUR', 'Cent/kWh', 'Cent'],
  [undefined, 'Cent/kWh', 'Cent'],
])('prices in %s are given in %s', (currency, label, unit) => {
  expect(Currency.getCurrencyLabelByCurrency(currency)).toBe(label);
  expect(Currency.getChartCurrencyUnitLabel(currency)).toBe(unit);
});
