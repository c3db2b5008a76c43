/*
 * Checks which steps a chart takes for a period on a narrow or wide screen, and for how many
 * seconds a channel was on. Both tables give local times without an offset, so their results hang
 * on the time zone set ahead of them. The second one also needs the clock that its test body stops
 * at a fixed moment.
 */
import { expect, test, vi } from 'vitest';
import type { Resolution } from '@shared/jsonrpc/history';
import { calculateActiveTimeOverPeriod, calculateResolution } from './resolution';

// In Berlin 30 March 2025 has 23 hours and 26 October has 25. In a zone without these changes the
// 47 and 49 hours counted on below would both be 48.
vi.stubEnv('TZ', 'Europe/Berlin');

// Several rows lie just beyond a limit: 1 January to 2 April is 91 days, past 90, and 1 January
// 2024 to 1 January 2025 is 366, past 365. Swapped ends count by their distance, here 4 days.
test.each([
  { from: '2025-06-02T10:00', to: '2025-06-04T09:59', narrow: '15 Minutes hour', wide: '5 Minutes hour' },
  { from: '2025-03-29T00:00', to: '2025-03-31T00:00', narrow: '1 Days day', wide: '10 Minutes hour' }, // only 47 hours
  { from: '2025-06-05T00:00', to: '2025-06-01T00:00', narrow: '1 Days day', wide: '1 Hours hour' },
  { from: '2025-10-20T00:00', to: '2025-10-26T23:59:59', narrow: '8 Hours day', wide: '1 Hours day' }, // an hour more than a week
  { from: '2025-06-01T00:00', to: '2025-06-08T00:00', narrow: '1 Days day', wide: '1 Days day' },
  { from: '2025-01-01T00:00', to: '2025-04-02T00:00', narrow: '1 Months month', wide: '1 Days day' },
  { from: '2024-01-01T00:00', to: '2024-12-31T23:59:59', narrow: '1 Months month', wide: '1 Months month' },
  { from: '2024-01-01T00:00', to: '2025-01-01T00:00', narrow: '1 Years year', wide: '1 Years year' },
])('$from to $to: $narrow on a phone, else $wide', ({ from, to, narrow, wide }) => {
  const scales = [true, false].map(isNarrow =>
    calculateResolution({ isSmartphoneResolution: () => isNarrow }, new Date(from), new Date(to)),
  );
  expect(scales.map(({ resolution, timeFormat }) => `${resolution.value} ${resolution.unit} ${timeFormat}`)).toEqual([narrow, wide]);
});

// Without `shares` each step was on throughout. A null share is unknown and adds nothing, so 1, 1,
// 1, 0, null in steps of 300 s give 900.
test.each<{ name: string; starts: string[]; shares?: (number | null)[]; step: Resolution; end?: string; seconds: number | null }>([
  {
    name: 'some steps of five minutes',
    starts: ['06-01T00:00', '06-01T00:05', '06-01T00:10', '06-01T00:15', '06-01T00:20'],
    shares: [1, 1, 1, 0, null],
    step: { value: 5, unit: 'Minutes' },
    seconds: 900,
  },
  {
    name: 'the day on which the clocks are put back',
    starts: ['10-25T00:00', '10-26T00:00'],
    step: { value: 1, unit: 'Days' },
    seconds: 49 * 3600,
  },
  { name: 'half of a month', starts: ['02-01T00:00'], shares: [0.5], step: { value: 1, unit: 'Months' }, seconds: 14 * 86_400 },
  {
    name: 'a step that goes on',
    starts: ['12-31T00:00', '12-31T08:00', '12-31T16:00'],
    step: { value: 8, unit: 'Hours' },
    seconds: 10 * 3600,
  },
  {
    name: 'a step that reaches beyond the period',
    starts: ['10-26T23:00'],
    step: { value: 8, unit: 'Hours' },
    end: '10-26T05:00', // when it was chosen
    seconds: 3600,
  },
  { name: 'nothing that is known', starts: ['06-01T00:00'], shares: [null], step: { value: 1, unit: 'Days' }, seconds: null },
])(
  'a channel was on in its share of $name: $seconds s',
  ({ starts, shares = starts.map(() => 1), step, end = '12-31T23:59:59.999', seconds }) => {
    vi.setSystemTime(new Date('2025-12-31T10:00'));
    const timestamps = starts.map(start => new Date(`2025-${start}`).toISOString());
    // A step still to come has no share yet. With 1, the one from 16:00 would add 10:00 - 16:00,
    // minus 6 hours, to the 8 + 2 before it.
    const upcoming = timestamps.map((time, index) => (Date.parse(time) > Date.now() ? null : shares[index]));
    const result = { timestamps, data: { 'io0/Relay1': upcoming } };
    expect(calculateActiveTimeOverPeriod('io0/Relay1', result, step, new Date(`2025-${end}`))).toBe(seconds);
    // A channel that the answer lacks gives null, not 0 seconds.
    expect(calculateActiveTimeOverPeriod('io0/Relay2', result, step, new Date(`2025-${end}`))).toBeNull();
  },
);
