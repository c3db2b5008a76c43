/*
 * Checks reading, comparing and formatting of dates, with the zone set to Berlin because text
 * without an offset is read on the device's clock.
 */
import { expect, test, vi } from 'vitest';
import { isDateBefore, isFullHour, maxDate, minDate, stringToDate, toDateRange } from './date-utils';

vi.stubEnv('TZ', 'Europe/Berlin');

// 10:00 in July is 08:00 UTC, but a date alone is midnight UTC whatever the zone. "2024-13-01"
// fits the pattern and fails only as a date.
test.each([
  ['2024-04-18', '2024-04-18T00:00:00.000Z'],
  ['2024', '2024-01-01T00:00:00.000Z'],
  ['2011-12-03T10:15:30Z', '2011-12-03T10:15:30.000Z'],
  ['2025-03-01T14:30:00.123+01:00', '2025-03-01T13:30:00.123Z'],
  ['2024-07-01T10:00', '2024-07-01T08:00:00.000Z'],
  ['2024-03-01 00:00:00', '2024-02-29T23:00:00.000Z'],
  ['2024-13-01', undefined],
  ['foo 5', undefined],
  [null, undefined],
])('%s is %s', (text, instant) => {
  expect(stringToDate(text)?.toISOString()).toBe(instant);
});

test('the order of dates, some of which may be missing', () => {
  const [early, late] = [new Date(1), new Date(2)];
  // Compared by value, since the result is a new Date and not one of the arguments.
  expect(maxDate(late, null, early)).toEqual(late);
  expect(minDate(late, null, early)).toEqual(early);
  expect([maxDate(undefined), minDate()]).toEqual([null, null]);
  expect([isDateBefore(early, late), isDateBefore(late, late), isDateBefore(null, late)]).toEqual([true, false, false]);
});

test('an hour is full for a minute', () => {
  const date = new Date(2024, 0, 1, 10, 0, 30);
  // The same object comes back, and its 30 seconds don't count.
  expect(isFullHour(date)).toBe(date);
  expect(isFullHour(new Date(2024, 0, 1, 10, 1))).toBeNull();
});

test('a range of dates follows the pattern of the language', () => {
  const translate = { instant: () => 'dd.MM.yyyy' };
  expect(toDateRange(new Date(2024, 7, 1), new Date(2024, 7, 2), translate)).toBe('01.08.2024 - 02.08.2024');
  expect(toDateRange(null, new Date(), translate)).toBeNull();
});
