/*
 * Checks the period rules with tables of written-out periods: stepping, the two arrows, the wait
 * until a running period ends, and the numbering of weeks. Each row goes through the small helpers
 * `at` and `period` into dates, and `textOf` turns a result back into the same notation for
 * comparing. The clock is never read: every "now" is passed in, so only the time zone has to be
 * pinned.
 */
import { expect, test, vi } from 'vitest';
import { HistoryPeriod, type PeriodString } from '@shared/type/period';
import { isoWeek } from '@shared/utils/calendar';
import { formatDate } from '@shared/utils/date-utils';
import { isNextPeriodAllowed, isPreviousPeriodAllowed, millisecondsUntilnextPeriod, periodAround, step } from './period-rules';

// The rows with days of 23 and 25 hours hold only in a zone that changes its clocks on these
// dates.
vi.stubEnv('TZ', 'Europe/Berlin');

/**
 * A bare date would be parsed as midnight UTC, so T00:00 is added to make it local midnight.
 */
const at = (text: string) => new Date(text.includes('T') ? text : `${text}T00:00`);
const period = (text: string) => new HistoryPeriod(...(text.split(' ').map(at) as [Date, Date]));
const textOf = ({ from, to }: HistoryPeriod) =>
  [from, to].map(date => formatDate(date, 'yyyy-MM-ddTHH:mm').replace('T00:00', '')).join(' ');

// A custom range moves by the distance between its ends: 1 to 7 March is 6 days, so the next
// begins on the 7th. A single day has distance 0 and moves by 1 instead.
test.each([
  ['day', '2025-03-29T20:00 2025-03-29T20:00', 1, '2025-03-30T20:00 2025-03-30T23:59'], // onto the day of 23 hours
  ['day', '2025-10-27 2025-10-27T23:59', -1, '2025-10-26 2025-10-26T23:59'], // and of 25
  ['week', '2024-12-23 2024-12-29T23:59', 1, '2024-12-30 2025-01-05T23:59'],
  ['month', '2024-01-01 2024-01-31T23:59', 1, '2024-02-01 2024-02-29T23:59'],
  ['month', '2025-03-01 2025-03-31T23:59', -1, '2025-02-01 2025-02-28T23:59'],
  ['year', '2024-01-01 2024-12-31T23:59', -1, '2023-01-01 2023-12-31T23:59'],
  ['custom', '2025-03-01 2025-03-07', 1, '2025-03-07 2025-03-13'],
  ['custom', '2025-03-01 2025-03-07', -1, '2025-02-23 2025-03-01'],
  ['custom', '2025-03-01 2025-03-01', 1, '2025-03-02 2025-03-02'],
] as const)('a %s from %s steps by %d to %s', (kind, shown, direction, next) => {
  expect(textOf(step(period(shown), kind as PeriodString, direction))).toBe(next);
});

// Now is 18 June 2025, 09:00, in every row. The custom range of 4 to 7 March would go back 3 days
// to midnight of 1 March, which is before the setup at 10:00, so its back arrow is off.
test.each([
  { kind: 'day', shown: '2025-06-18T09:00 2025-06-18T09:00', since: '2025-06-17T15:00', back: true, forward: false },
  { kind: 'day', shown: '2025-06-17T20:00 2025-06-17T23:59', since: '2025-06-17T15:00', back: false, forward: true },
  { kind: 'week', shown: '2025-06-16 2025-06-22T23:59', since: '2025-06-15T12:00', back: true, forward: false }, // on a Sunday
  { kind: 'month', shown: '2025-05-01 2025-05-31T23:59', since: '2025-05-01', back: false, forward: true },
  { kind: 'year', shown: '2025-01-01 2025-12-31T23:59', since: null, back: true, forward: false },
  { kind: 'total', shown: '2022-01-01 2024-12-31T23:59', since: null, back: false, forward: false },
  { kind: 'custom', shown: '2025-03-04 2025-03-07', since: '2025-03-01T10:00', back: false, forward: true },
  { kind: 'custom', shown: '2025-03-05 2025-03-08', since: '2025-03-01T10:00', back: true, forward: true },
  { kind: 'custom', shown: '2025-06-16 2025-06-17', since: null, back: true, forward: false },
  { kind: 'custom', shown: '2025-06-17 2025-06-17', since: null, back: true, forward: true },
])('the arrows of the $kind $shown at a site since $since', ({ kind, shown, since, back, forward }) => {
  expect(isPreviousPeriodAllowed(period(shown), kind as PeriodString, since ? at(since) : null)).toBe(back);
  expect(isNextPeriodAllowed(period(shown), kind as PeriodString, at('2025-06-18T09:00'))).toBe(forward);
});

test.each([
  ['day', '2025-03-30T00:00 2025-03-30T00:00', 23],
  ['day', '2025-03-29T20:00 2025-03-29T23:59', null], // yesterday, though its 20:00 is less than a day ago
  ['week', '2025-03-24 2025-03-30T23:59', 23],
  ['day', '2025-03-28T20:00 2025-03-28T20:00', -24, '2025-03-28T20:00'], // it was today when nobody had chosen another day yet
  ['custom', '2025-03-30 2025-03-30', null],
])('on the morning of the clock change, the %s %s moves on in %s hours', (kind, shown, hours, chosenAt = '2025-03-30') => {
  const { from, to } = period(shown);
  const delay = millisecondsUntilnextPeriod(new HistoryPeriod(from, to, at(chosenAt)), kind as PeriodString, at('2025-03-30'));
  // A period ends at 23:59:59.999 and the rule adds 1000 ms, which leaves 999 ms over the full
  // hours. Null stays null.
  expect(delay).toBe(hours && hours * 3_600_000 + 999);
});

test('a week that is chosen on a Sunday, or reached late by a sleeping phone, begins on Monday', () => {
  expect(textOf(periodAround('week' as PeriodString, at('2025-06-22T09:00')))).toBe('2025-06-16 2025-06-22T23:59');
});

// 1 January 2027 is a Friday; its week's Thursday is 31 December 2026, hence week 53.
test('weeks are counted by their Thursday', () => {
  expect(['2021-01-03', '2024-12-30', '2025-06-18', '2027-01-01'].map(at).map(isoWeek)).toEqual([53, 1, 25, 53]);
});
