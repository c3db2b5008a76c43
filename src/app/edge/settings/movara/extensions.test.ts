/*
 * Pins the texts of the comparison table and the bounds of the analysed year. The times carry no
 * zone, so they are read as local time, and they lie close to midnight, where a reckoning in UTC
 * could slip by a day.
 */
import { expect, test } from 'vitest';
import { formatDate } from '@shared/utils/date-utils';
import { analysisWindow, getTableData } from './extensions';

const PRESENT = { numberOfModules: 6, capacity: 16_800, kWPeak: 6720, gridBuy: 4200, gridBuyCosts: 138_600 };
const LARGER = { numberOfModules: 7, capacity: 19_600, kWPeak: 7840, gridBuy: 3900, gridBuyCosts: 128_700 };

// From PRESENT to LARGER the costs fall by 9,900 cents, hence 99 euros. Equal costs give a dash,
// while costs that rise by 50 cents give a negative saving.
test.each([
  ['de', LARGER, '+ 1 | 99,00 | + 1,12 | (= 7,84 kW) | + 2,8 | (= 19,6 kWh)'],
  ['en', LARGER, '+ 1 | 99.00 | + 1.12 | (= 7.84 kW) | + 2.8 | (= 19.6 kWh)'],
  ['en', { ...LARGER, gridBuyCosts: 138_600 }, '+ 1 | - |'],
  ['en', { ...LARGER, gridBuyCosts: 138_650 }, '+ 1 | -0.50 |'],
])('in "%s", cents become euros, and watts kilowatts: %j', (locale, larger, column) => {
  expect(getTableData([PRESENT, larger], locale).map(texts => Object.values(texts).join(' | '))).toEqual([expect.stringContaining(column)]);
});

// A year before 29 February 2024 there is no such day, so the window begins on 28 February.
test.each([
  ['2025-03-01T00:30', ['2024-02-28', '2025-02-28']],
  ['2024-03-01T23:30', ['2023-02-28', '2024-02-29']],
])('on %s the analysis covers %j', (now, days) => {
  expect(Object.values(analysisWindow(new Date(now))).map(date => formatDate(date, 'yyyy-MM-dd'))).toEqual(days);
});
