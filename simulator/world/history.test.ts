/*
 * Checks how periods are cut into slots, and that the history's totals agree with its series. The
 * worlds are built from the demo scenario, and each test passes its own "now" well after the
 * period it asks for, so no slot is cut short by the present. Days on which the Berlin clocks
 * change are included on purpose, as they have 23 or 25 hours.
 */
import { expect, test } from 'vitest';
import { Clock } from '../clock.ts';
import { type Resolution, slotsOf } from './history.ts';
import { buildWorld } from './scenarios/build.ts';

// Only the first slot keeps the day of fromDate when the unit is months. From 15 January the next
// ones begin on 1 February, 1 March and so on to 1 December, which makes 12.
test.each([
  { fromDate: '2026-03-29', toDate: '2026-03-29', value: 1, unit: 'Hours', count: 23, first: '2026-03-28T23:00Z' }, // the clocks go forward
  { fromDate: '2026-10-24', toDate: '2026-10-26', value: 1, unit: 'Days', count: 3, first: '2026-10-23T22:00Z' },
  { fromDate: '2026-01-15', toDate: '2026-12-31', value: 1, unit: 'Months', count: 12, first: '2026-01-14T23:00Z' },
] satisfies (Resolution & Record<string, unknown>)[])(
  '$fromDate to $toDate has $count slots of $value $unit',
  ({ fromDate, toDate, value, unit, count, first }) => {
    const slots = slotsOf({ timezone: 'Europe/Berlin', fromDate, toDate }, { value, unit });
    // The last entry is the end of the period and not the start of a slot.
    expect(slots.length - 1).toBe(count);
    expect(slots[0]).toBe(Date.parse(first));
  },
);

test('the energies of a month balance, its days add up to it, and so does its mean power', () => {
  const { history } = buildWorld('demo', new Clock()).edges['edge0'];
  const channels = ['Production', 'GridBuy', 'EssDcDischarge', 'Consumption', 'GridSell', 'EssDcCharge'].map(name =>
    name.startsWith('EssDc') ? `_sum/${name}Energy` : `_sum/${name}ActiveEnergy`,
  );
  const period = { timezone: 'Europe/Berlin', fromDate: '2026-03-01', toDate: '2026-03-31' };
  const now = Date.parse('2026-06-01T00:00Z');
  const growth = (unit: Resolution['unit']) => {
    const data = history.growth(channels, slotsOf(period, { value: 1, unit }), now);
    return channels.map(channel => data[channel].reduce<number>((sum, value) => sum + Number(value), 0));
  };
  const month = growth('Months');
  const [production, buy, discharge, consumption, sell, charge] = month;
  expect(Math.abs(production + buy + discharge - consumption - sell - charge)).toBeLessThan(10);
  // Berlin days begin at 22:00 or 23:00 UTC, so they are summed piece by piece, while the month
  // uses totals kept for whole UTC days. Rounding each of 31 days can shift the sum by about 16,
  // hence the wider tolerance.
  growth('Days').forEach((sum, index) => expect(Math.abs(sum - month[index])).toBeLessThan(40));
  const power = '_sum/ConsumptionActivePower';
  const [mean] = history.values([power], slotsOf(period, { value: 1, unit: 'Months' }), now)[power];
  // The clocks have gone forward.
  expect(Math.abs(Number(mean) * (31 * 24 - 1) - consumption)).toBeLessThan(10);
});

test.each([
  { day: '2025-06-11', known: 288, offGrid: 5400 },
  { day: '2025-06-12', known: 264, offGrid: 0 }, // two hours are missing
  { day: '2025-03-30', known: 276, offGrid: 0 },
  { day: '2025-10-26', known: 300, offGrid: 0 },
  { day: '2025-06-20', known: 0, offGrid: null },
])('the total of $day is the sum of its $known values', ({ day, known, offGrid }) => {
  const { history } = buildWorld('demo', new Clock()).edges['edge10'];
  const slots = (value: number, unit: Resolution['unit']) =>
    slotsOf({ timezone: 'Europe/Berlin', fromDate: day, toDate: day }, { value, unit });
  const now = Date.parse('2026-01-01T00:00Z');
  const series = history.values(['_sum/ConsumptionActivePower', '_sum/GridActivePower', '_sum/GridMode'], slots(5, 'Minutes'), now);
  const totals = history.growth(['_sum/ConsumptionActiveEnergy', '_sum/GridModeOffGridTime'], slots(1, 'Days'), now);
  const powers = series['_sum/ConsumptionActivePower'].filter(power => typeof power === 'number');
  expect(powers).toHaveLength(known);
  // A power that holds for five minutes adds a twelfth of its value in watt-hours. On the day
  // without records both sides are 0, since Number(null) is 0.
  expect(Math.abs(powers.reduce((sum, power) => sum + power / 12, 0) - Number(totals['_sum/ConsumptionActiveEnergy'][0]))).toBeLessThan(1);
  expect(totals['_sum/GridModeOffGridTime']).toEqual([offGrid]);
  // Each slot holds a single sample, so the mode is an exact state here and not a mean of several.
  expect(series['_sum/GridActivePower'].filter((power, index) => series['_sum/GridMode'][index] === 2 && power !== 0)).toEqual([]);
});
