/*
 * Checks how the timestamps of a history answer are moved to the start of their month or year in
 * place, and how text is validated and then written with its zone's offset. Most of the expected
 * values hold for Berlin, so that zone is set before any test runs. The table of zones sets its
 * own, and the tests after it don't depend on what it leaves behind.
 */
import { expect, test, vi } from 'vitest';
import {
  DATE_TIME_REGEX,
  formatToISOZonedDateTime,
  isDifferenceInSecondsGreaterThan,
  isOfValidDateTimeFormat,
  normalizeTimestamps,
} from './date-time-utils';

vi.stubEnv('TZ', 'Europe/Berlin');

/**
 * Each value is the index of its timestamp, so a padded series shows which value belongs where.
 */
const answer = (...timestamps: (string | null)[]) => ({
  result: { timestamps, data: { 'meter0/ActivePower': timestamps.map((_, index) => index) as (number | null)[] } },
});

test('a year that begins in March gets empty bars for January and February', () => {
  const response = answer('2024-03-05T00:00:00+01:00', '2024-04-01T00:00:00+02:00');
  expect(normalizeTimestamps('Months', response)).toBe(response);
  // March is month 2 counted from 0, so two months go in front of the timestamps and of each
  // series. Only the first timestamp is rewritten; April keeps its text.
  expect(response.result).toEqual({
    timestamps: ['2024-01-01 00:00:00', '2024-02-01 00:00:00', '2024-03-01 00:00:00', '2024-04-01T00:00:00+02:00'],
    data: { 'meter0/ActivePower': [null, null, 0, 1] },
  });
});

// November gets no padding, as the last timestamp lies in another year. For years each entry is
// rewritten, and null is read as time 0, which is 1970 in Berlin.
test.each([
  { unit: 'Months', timestamps: ['2023-11-15T00:00', '2024-02-01T00:00'], expected: ['2023-11-01 00:00:00', '2024-02-01T00:00'] },
  { unit: 'Years', timestamps: ['2023-05-05T00:00', null], expected: ['2023-01-01 00:00:00', '1970-01-01 00:00:00'] },
  { unit: 'Days', timestamps: ['2023-05-05T00:00'], expected: ['2023-05-05T00:00'] },
] as const)('$unit: $timestamps', ({ unit, timestamps, expected }) => {
  expect(normalizeTimestamps(unit, answer(...timestamps)).result.timestamps).toEqual(expected);
});

test('an unreadable timestamp leaves the answer as it was', () => {
  const response = answer('2023-05-05T00:00', 'soon');
  // All timestamps are read before the first is written, so a failure at the second leaves the
  // first alone.
  expect(() => normalizeTimestamps('Years', response)).toThrow();
  expect(response).toEqual(answer('2023-05-05T00:00', 'soon'));
  expect(() => normalizeTimestamps('Months', answer())).toThrow();
});

test.each([
  ['Europe/Berlin', '2025-03-01T14:30', '2025-03-01T14:30:00.000+01:00'],
  ['Europe/Berlin', '2025-07-01T14:30:00', '2025-07-01T14:30:00.000+02:00'],
  ['Europe/Berlin', '2025-03-01T14:30:00Z', '2025-03-01T15:30:00.000+01:00'],
  ['America/St_Johns', '2025-03-01T14:30', '2025-03-01T14:30:00.000-03:30'],
  ['UTC', '2025-03-01T14:30', '2025-03-01T14:30:00.000+00:00'],
])('in %s, %s is sent as %s', (zone, text, expected) => {
  // Must precede the call, which looks up the device's zone as its default argument.
  vi.stubEnv('TZ', zone);
  expect(formatToISOZonedDateTime(text)).toBe(expected);
  expect(expected).toMatch(DATE_TIME_REGEX);
});

test('a moment on the clock of another zone', () => {
  expect(formatToISOZonedDateTime('2025-07-01T14:30:00Z', 'Asia/Kathmandu')).toBe('2025-07-01T20:15:00.000+05:45');
});

// "24:00" parses, but as midnight of the next day, so it differs when written back and is refused.
// An offset fits none of the formats' lengths.
test.each([
  ...['2024', '2024-05-01', '2024-05-01T10:00', '2024-05-01T10:00:00', '2024-05-01T10:00:00Z', '10:00'].map(text => [text, true] as const),
  ...['25:00', '24:00', '2024-02-30', '2024-05-01T10:00:00+02:00', '2024-05', 'noon'].map(text => [text, false] as const),
])('"%s" is a date or time: %s', (text, isValid) => {
  expect(isOfValidDateTimeFormat(text)).toBe(isValid);
});

test('data are old after more than 20 seconds', () => {
  // Exactly 20 000 ms is not yet old, 20 001 ms is.
  const isOld = (lastUpdate: Date | null) => isDifferenceInSecondsGreaterThan(20, new Date(50_000), lastUpdate);
  expect([new Date(30_000), new Date(29_999), null].map(isOld)).toEqual([false, true, false]);
});

test('a text that names no moment is not sent', () => {
  expect(() => formatToISOZonedDateTime('')).toThrow('Invalid datetime string');
});
