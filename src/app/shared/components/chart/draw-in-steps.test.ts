/*
 * Checks how hourly values become one mean for each coarser step. The first test builds its times
 * from a local start and compares the starts and means of the steps; the second has missing values
 * and weights.
 */
import { expect, test, vi } from 'vitest';
import type { Resolution } from '@shared/jsonrpc/history';
import { drawInSteps } from './draw-in-steps';
import { DEFAULT_TIME_CHART_OPTIONS } from './plot';

// The starts below name no zone and are read as local time: only with a zone that changes its
// clocks does 26 October have 25 hours.
vi.stubEnv('TZ', 'Europe/Berlin');

const HOUR = 3_600_000;

// The value is 1 in four hours of a day, hence 4 / 24, and 4 / 25 on the longer day. A step cut
// short counts just the hours it has: 08 to 11 are all 1. A year starts on 1 January, even if the
// times begin in October.
test.each<{ from: string; hours: number; step: Resolution; starts: string[]; on: (number | null)[] }>([
  { from: '2025-10-25T00:00', hours: 49, step: { value: 1, unit: 'Days' }, starts: ['25.10. 00', '26.10. 00'], on: [4 / 24, 4 / 25] },
  { from: '2025-06-18T00:00', hours: 12, step: { value: 8, unit: 'Hours' }, starts: ['18.06. 00', '18.06. 08'], on: [0, 1] },
  { from: '2024-10-09T00:00', hours: 90 * 24, step: { value: 1, unit: 'Years' }, starts: ['01.01. 00', '01.01. 00'], on: [1 / 6, 1 / 6] },
])('$hours hours from $from on have the steps $starts', ({ from, hours, step, starts, on }) => {
  const times = Array.from({ length: hours }, (_, hour) => Date.parse(from) + hour * HOUR);
  // From eight to twelve o'clock.
  const data = times.map(time => Number(Math.abs(new Date(time).getHours() - 9.5) < 2));
  const plot = { ...DEFAULT_TIME_CHART_OPTIONS(), xAxis: { times, timeFormat: 'day' } as const, datasets: [{ name: '', color: '', data }] };
  const { xAxis, datasets } = drawInSteps(plot, step);
  const texts = (xAxis as typeof plot.xAxis).times.map(time =>
    new Date(time).toLocaleString('de', { day: '2-digit', month: '2-digit', hour: '2-digit' }),
  );
  expect(texts.map(text => text.replace(/, (\d\d).*/, ' $1'))).toEqual(starts);
  expect(datasets[0].data).toEqual(on.map(share => expect.closeTo(share!, 2)));
});

test('a gap is not 0, and a ratio of much counts more than one of little', () => {
  const times = [0, 1, 2, 3].map(hour => Date.parse('2025-06-18T00:00') + hour * HOUR);
  // The first ratio is (100 * 1 + 20 * 3) / 4 = 40. Weights of 0 and null become the same tiny
  // one, which leaves (100 + 50) / 2 = 75.
  const datasets = [
    { name: 'power', color: '', data: [null, 2, null, null] },
    { name: 'ratio', color: '', data: [100, 20, 100, 50], weights: [1, 3, 0, null] },
  ];
  const plot = { ...DEFAULT_TIME_CHART_OPTIONS(), xAxis: { times, timeFormat: 'day' } as const, datasets };
  expect(drawInSteps(plot, { value: 2, unit: 'Hours' }).datasets.map(({ data }) => data)).toEqual([
    [2, null],
    [40, 75],
  ]);
});
