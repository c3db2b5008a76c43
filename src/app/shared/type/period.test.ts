/*
 * Checks how a period is worded, up to what length it counts as a week, and how long an answer
 * about it stays current. The clock stands still at noon on Monday, 21 December 2026, so that
 * "today" and the ages of answers come out the same on every run.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { HistoryPeriod, PeriodString } from './period';

// `Date` counts months from 0, so 11 is December; `period` below takes them from 1.
beforeAll(() => vi.useFakeTimers({ now: new Date(2026, 11, 21, 12) }));
afterAll(() => vi.useRealTimers());

const TEXTS: Record<string, (params: Record<string, unknown>) => string> = {
  'General.dateFormat': () => 'dd.MM.yyyy',
  'General.periodFromTo': ({ value1, value2 }) => `${value1} - ${value2}`,
  'Edge.History.selectedDay': ({ value }) => String(value),
};
/**
 * A key without an entry in `TEXTS` yields its last part, so one that ends in ".monday" reads
 * "monday".
 */
const translate = { instant: (key: string, params = {}) => TEXTS[key]?.(params) ?? key.split('.').at(-1)! };

/** From the first to the last moment of the days. */
const period = (from: [number, number, number], to = from) =>
  new HistoryPeriod(new Date(from[0], from[1] - 1, from[2]), new Date(to[0], to[1] - 1, to[2], 23, 59, 59, 999));

// Only one whole month or one whole year gets a name. February 2024 up to the 28th lacks a day,
// and three or thirteen whole months remain a range.
test.each([
  { days: period([2026, 12, 21]), text: 'today, 21.12.2026' },
  { days: period([2026, 12, 20]), text: 'yesterday, 20.12.2026' },
  { days: period([2026, 12, 14]), text: 'monday, 14.12.2026' },
  { days: period([2024, 1, 1]), text: 'monday, 01.01.2024' },
  { days: period([2024, 1, 1], [2024, 1, 31]), text: 'january 2024' },
  { days: period([2024, 2, 1], [2024, 2, 28]), text: '01.02.2024 - 28.02.2024' }, // a leap year
  { days: period([2024, 1, 1], [2024, 12, 31]), text: '2024' },
  { days: period([2024, 1, 1], [2024, 3, 31]), text: '01.01.2024 - 31.03.2024' },
  { days: period([2023, 1, 1], [2024, 1, 31]), text: '01.01.2023 - 31.01.2024' },
])('$text', ({ days, text }) => {
  expect(days.getText(translate, { periodString: () => PeriodString.CUSTOM })).toBe(text);
  expect(days.getText(translate, { periodString: () => PeriodString.TOTAL })).toBe('TOTAL');
});

// Elapsed time decides, not the number of dates touched: from midnight to midnight a week later is
// 168 hours and too long, while 167 hours from 10:00 to 9:00 are short enough, though they touch
// eight dates.
test.each([
  { from: new Date(2024, 2, 25), to: new Date(2024, 2, 31, 23, 59, 59, 999), isShort: true }, // the clocks change on the last day
  { from: new Date(2024, 0, 1), to: new Date(2024, 0, 8), isShort: false },
  { from: new Date(2024, 0, 1, 10), to: new Date(2024, 0, 8, 9), isShort: true },
])('a week or less: $isShort', ({ from, to, isShort }) => {
  expect(new HistoryPeriod(from, to).isWeekOrDay()).toBe(isShort);
});

test.each([
  { days: period([2026, 12, 15], [2026, 12, 21]), askedAt: new Date(2026, 11, 21, 11, 55), isCurrent: false },
  { days: period([2026, 12, 1], [2026, 12, 31]), askedAt: new Date(2026, 11, 21, 11, 5), isCurrent: true },
  { days: period([2026, 12, 1], [2026, 12, 31]), askedAt: new Date(2026, 11, 21, 10, 55), isCurrent: false },
  { days: period([2026, 12, 21], [2027, 1, 20]), askedAt: new Date(2026, 11, 21, 11, 55), isCurrent: false }, // nearly all is still to come
  { days: period([2026, 11, 1], [2026, 11, 30]), askedAt: new Date(2026, 11, 1), isCurrent: true },
])('at noon, the answer of $askedAt is current: $isCurrent', ({ days, askedAt, isCurrent }) => {
  expect(days.isCurrent(askedAt)).toBe(isCurrent);
});
