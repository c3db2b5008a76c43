import { expect, test, vi } from 'vitest';
import { calculateActiveTimeOverPeriod, calculateResolution } from './resolution';

vi.stubEnv('TZ', 'Europe/Berlin');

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

test('a channel was on for its share of the time since midnight', () => {
  const timestamps = [0, 5, 10, 15, 20, 25].map(minute => new Date(2025, 5, 1, 0, minute).toISOString());
  const result = { timestamps, data: { 'io0/Relay1': [1, 1, 1, 0, null, 0], 'io0/Relay3': timestamps.map(() => null) } };
  expect(calculateActiveTimeOverPeriod('io0/Relay1', result)).toBe(750);
  expect(calculateActiveTimeOverPeriod('io0/Relay2', result)).toBeNull();
  expect(calculateActiveTimeOverPeriod('io0/Relay3', result)).toBeNull();
});
