/*
 * Fixes how durations are rounded and shortened, each row holding the short and the full text for
 * the same seconds. 90 seconds are 1.5 minutes and give "2m"; 24.5 hours exceed the limit of 23
 * and lose their minutes.
 */
import { expect, test } from 'vitest';
import { formatSecondsToDuration, formatSecondsToFullDuration, formatSecondsToRelevantDuration, getDurationText } from './time-utils';

test.each([
  { seconds: 0, short: '0h', full: '0h 0m' },
  { seconds: 90, short: '0h 2m', full: '0h 2m' },
  { seconds: 3599, short: '0h 60m', full: '0h 60m' },
  { seconds: 5400, short: '1h 30m', full: '1h 30m' },
  { seconds: 3600, short: '1h', full: '1h 0m' },
  { seconds: 24.5 * 3600, short: '24h', full: '24h' },
  { seconds: 1000 * 3600, short: '1.000h', full: '1.000h' },
  { seconds: null, short: null, full: '-' },
])('$seconds s is $short or $full', ({ seconds, short, full }) => {
  // Without a locale the default language counts, so "1.000h" also checks its grouping.
  expect(formatSecondsToDuration(seconds)).toBe(short);
  expect(formatSecondsToFullDuration(seconds, 'de')).toBe(full);
});

test('minutes beyond a day where they are asked for', () => {
  expect(formatSecondsToFullDuration(25 * 3600, 'de', true)).toBe('25h 0m');
});

test('only a relevant duration is told', () => {
  // 5 lies below the threshold of 10; 125 / 60 is cut to 2, not rounded.
  expect([5, 45, 125, null].map(seconds => formatSecondsToRelevantDuration(seconds, 10, 'de'))).toEqual([null, '45 s', '2 min', null]);
});

test('one is singular, and so is none', () => {
  const translate = { instant: (key: string) => key };
  expect([0, 1, 3].map(count => getDurationText(count, translate, 'day', 'days'))).toEqual(['0 day', '1 day', '3 days']);
});
