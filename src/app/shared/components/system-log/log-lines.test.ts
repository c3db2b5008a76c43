/*
 * Checks that toLogLine rewrites only a time with milliseconds and a numeric offset that is also a
 * real date, and leaves others as they came.
 */
import { expect, test } from 'vitest';
import { toLogLine } from './log-lines';

test.each([
  { time: '2024-05-01T12:34:56.789+02:00', shown: new Date(Date.UTC(2024, 4, 1, 10, 34, 56)).toLocaleString() },
  { time: '2024-05-01T12:34:56Z', shown: '2024-05-01T12:34:56Z' },
  { time: '2024-19-01T12:34:56.789+02:00', shown: '2024-19-01T12:34:56.789+02:00' },
])('the time $time is shown as $shown', ({ time, shown }) => {
  // Some locales put a narrow no-break space into a time, so all white space is made equal first.
  const plain = (text: string) => text.replace(/\s/g, ' ');
  expect(plain(toLogLine({ time, level: 'INFO', source: '', message: '' }).time)).toBe(plain(shown));
});
