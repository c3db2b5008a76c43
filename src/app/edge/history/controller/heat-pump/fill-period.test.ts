/*
 * Checks fillPeriod with a table of seconds: small gaps are filled, longer ones are left, and a
 * missing value stays null.
 */
import { expect, test } from 'vitest';
import { PeriodString } from '@shared/type/period';
import { fillPeriod } from './fill-period';

const { MONTH, WEEK, YEAR } = PeriodString;
const DAY = 86_400;

// In the first row 82770 + 3600 is 30 s short of a day, so 30 s are added. In a year, a total of
// exactly 30 days leaves no remainder and nothing is filled.
test.each([
  { period: MONTH, regular: 82_770, others: 3600, shown: 82_800 },
  { period: MONTH, regular: 76_400, others: 3600, shown: 76_400 }, // the site was away
  { period: MONTH, regular: 600, others: 89_400, shown: 0 }, // a day of 25 hours
  { period: MONTH, regular: null, others: DAY, shown: null },
  { period: YEAR, regular: 2_670_000, others: 8000, shown: 2_670_400 },
  { period: YEAR, regular: 5 * DAY, others: 25 * DAY, shown: 5 * DAY },
  { period: YEAR, regular: 5 * DAY, others: 25 * DAY - 100, shown: 5 * DAY + 100 },
  { period: WEEK, regular: 82_770, others: 3600, shown: 82_770 },
])('in a $period, $regular s beside $others s are shown as $shown s', ({ period, regular, others, shown }) => {
  expect(fillPeriod(regular, (regular ?? 0) + others, period)).toBe(shown);
});
