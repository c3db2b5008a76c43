/*
 * Checks what a plot turns into before anything is drawn: the bounds and tick texts of its axes,
 * the tooltip and legend texts, and the dashes or hatchings that tell its series apart. Most tests
 * are tables whose rows hold only what matters to them, and `plotOf` fills in the rest. No canvas
 * is needed, as the functions are called directly and give back plain values.
 */
import { expect, test, vi } from 'vitest';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { getLabel, getTooltip } from './chart-texts';
import { type Dataset, ENERGY_AXIS, type Plot, type TimeAxis, withAxes, type YAxis } from './plot';
import { strokesOf, tellApart } from './tell-apart';
import { getXTicks } from './x-scale';
import { getScaleOptions, getYTickText } from './y-scale';

// The ticks are expected in local time. The rows of 30 March and 26 October need a zone in which
// an hour is left out or comes twice.
vi.stubEnv('TZ', 'Europe/Berlin');

/**
 * A translation is the last part of its key, so that the expected texts depend on no language
 * file. A key that ends in "undefined" therefore reads "undefined".
 */
const wording = { translate: { instant: (key: string) => key.split('.').at(-1)! }, locale: 'en', currencyLabel: 'Rp./kWh' };

/**
 * What is in `more` replaces a default as a whole: another `tooltip` has to bring its own
 * `formatNumber`.
 */
function plotOf(datasets: Partial<Dataset>[], more: Partial<Plot> = {}): Plot {
  return {
    chartType: 'line',
    xAxis: { categories: ['first', 'second'] },
    yAxes: [ENERGY_AXIS],
    datasets: datasets.map(dataset => ({ name: 'Roof', color: '', data: [], ...dataset })),
    tooltip: { formatNumber: '1.0-2' },
    ...more,
  };
}

// The bounds are the least, the most and the step, which is a fifth of the span: -3 to 7.2 widens
// to -3 to 8, and 11 / 5 is 2.2. In bars, 1 and 3 of one stack add up to 4, while 5 and -3 grow
// apart from 0 and do not cancel out. An undefined bound is one that is left open.
test.each<{ name: string; datasets: Partial<Dataset>[]; bars?: true; scale?: YAxis['scale']; bounds: (number | undefined)[] }>([
  { name: 'whole numbers around the values', datasets: [{ data: [-3, 7.2] }], bounds: [-3, 8, 2.2] },
  { name: 'up to 0', datasets: [{ data: [-8, -2] }], bounds: [-8, 0, 1.6] },
  {
    name: 'lines never stack',
    datasets: [
      { data: [2], stack: '1' },
      { data: [5], stack: '1' },
    ],
    bounds: [0, 5, 1],
  },
  { name: 'each stack', bars: true, datasets: [{ data: [1, 2] }, { data: [3, null] }, { data: [3], stack: '2' }], bounds: [0, 4, 0.8] },
  { name: 'what hangs below 0 beside what stands above', bars: true, datasets: [{ data: [5] }, { data: [-3] }], bounds: [-3, 5, 1.6] },
  { name: 'not what is hidden', datasets: [{ data: [5] }, { data: [50], hidden: true }], bounds: [0, 5, 1] },
  { name: 'more than a point', datasets: [{ data: [0, 0] }], bounds: [0, 1, 0.2] },
  { name: 'from below the lowest price', bars: true, scale: { dynamicScale: true }, datasets: [{ data: [20, 28.5] }], bounds: [19, 29, 2] },
  { name: 'also a negative one', bars: true, scale: { dynamicScale: true }, datasets: [{ data: [-40, 8] }], bounds: [-42, 8, 10] },
  { name: 'down from 0', scale: { min: 'auto' }, datasets: [{ data: [-3, 0] }], bounds: [undefined, 0, undefined] },
  { name: 'no side when all is 0', scale: { min: 'auto' }, datasets: [{ data: [0, 0] }], bounds: [undefined, undefined, undefined] },
  { name: 'nothing without values', datasets: [{ data: [null] }], bounds: [undefined, undefined, undefined] },
])('a y axis spans $name', ({ datasets, bars, scale, bounds }) => {
  // Rows without a scale set it to undefined here, which also replaces one that the shared axis
  // might bring.
  const axis = { ...ENERGY_AXIS, scale };
  const { min, max, stepSize } = getScaleOptions(withAxes(plotOf(datasets)).datasets, axis, bars ? 'bar' : 'line');
  expect([min, max, stepSize]).toEqual(bounds);
});

// The top is chosen so that a fifth of it reads well. 15,240 seconds are 4h 14m; 4h 15m gives
// steps of 51 minutes. 109,620 seconds are 30h 27m; 35h gives steps of 7 hours, where 31h would
// give odd minutes.
test.each([
  { unit: 'ENERGY', data: [-8.5], ticks: '-9, -7.2, -5.4, -3.6, -1.8, 0' },
  { unit: 'CURRENT', data: [1.5], ticks: '0, 0.4, 0.8, 1.2, 1.6, 2' },
  { unit: 'TIME', data: [0], ticks: '0h, 0h 1m, 0h 2m, 0h 3m, 0h 4m, 0h 5m' },
  { unit: 'TIME', data: [15_240], ticks: '0h, 0h 51m, 1h 42m, 2h 33m, 3h 24m, 4h 15m' },
  { unit: 'TIME', data: [109_620], ticks: '0h, 7h, 14h, 21h, 28h, 35h' },
] as const)('the steps of an axis of $unit read as even as they are', ({ unit, data, ticks }) => {
  const axis = { ...ENERGY_AXIS, unit: YAxisType[unit] };
  // The tooltip's format has no decimals, yet the ticks must keep theirs: 0.4 would otherwise read
  // 0.
  const plot = plotOf([{ data }], { yAxes: [axis], tooltip: { formatNumber: '1.0-0' } });
  const { min, stepSize } = getScaleOptions(withAxes(plot).datasets, axis, 'line');
  // Multiplying leaves traces, as 3 * 0.4 is 1.2000000000000002 and has to read 1.2.
  expect([0, 1, 2, 3, 4, 5].map(step => getYTickText(plot, axis, min! + step * stepSize!, stepSize!, wording)).join(', ')).toBe(ticks);
});

// Energy values are in kW and totals in Wh, so 12,345 reads 12.3 kWh. Times are in seconds, also
// the totals of relays and heat pumps: 19,200 are 5h 20m. A small negative value loses its sign
// when it is rounded to 0. A state between two others takes the nearer one, 2.6 being read as 3,
// but a relay between off and on shows its share. Prices have no total in the legend, even if one
// is given.
test.each([
  { unit: 'ENERGY', value: 1.236, line: '1.24 kW', total: 12_345, label: 'Roof: 12.3 kWh' },
  { unit: 'ENERGY', value: -0.004, line: '0 kW', total: null, label: 'Roof' },
  { unit: 'PERCENTAGE', value: 55, line: '55 %', total: 78.56, label: 'Roof: 78.6 %' },
  { unit: 'TIME', value: 90_000, line: '25h 0m', total: 8_640_000, label: 'Roof: 2,400h' },
  { unit: 'RELAY', value: 1, line: 'on', total: 7200, label: 'Roof: 2h 0m' },
  { unit: 'RELAY', value: 0.49, line: '49 %', total: null, label: 'Roof' },
  { unit: 'HEAT_PUMP', value: 3, line: 'switchOnRec', total: 19_200, label: 'Roof: 5h 20m' },
  { unit: 'HEAT_PUMP', value: 2.6, line: 'switchOnRec', total: null, label: 'Roof' },
  { unit: 'HEAT_PUMP', value: 0, line: 'undefined', total: null, label: 'Roof' },
  { unit: 'CURRENCY', value: 25.05, line: '25.05 Rp./kWh', total: 5, label: 'Roof' },
] as const)('$value of $unit reads "$line", and the legend "$label"', ({ unit, value, line, total, label }) => {
  // The series belongs to the second axis, so a text that took its unit from the first would fail
  // in all rows but those of energy.
  const yAxes = [ENERGY_AXIS, { unit: YAxisType[unit], yAxisId: ChartAxis.RIGHT }];
  const plot = plotOf([{ data: [value], total, yAxisId: ChartAxis.RIGHT }], { yAxes });
  expect(getTooltip(plot, 0, wording)?.lines[0].value).toBe(line);
  expect(getLabel(plot, plot.datasets[0], 'en')).toBe(label);
});

// "Direct" comes first because of its `order`, though it is given last, and so its stack is the
// one added up. Amounts count without their sign: 1 and -2 make 3, not -1. The hidden 8 is in the
// same stack and adds nothing.
test('a tooltip lists what is shown and has a value, front first, and adds up the stack of the first', () => {
  const plot = plotOf(
    [
      { name: 'Sold', data: [-2, null, null], stack: '1' },
      { name: 'Bought', data: [4, null, null], stack: '2' },
      { name: 'Hidden', data: [8, 8, 8], stack: '1', hidden: true },
      { name: 'Direct', data: [1, 1, null], stack: '1', order: 2 },
    ],
    { chartType: 'bar', tooltip: { formatNumber: '1.0-2', afterTitle: stack => `Stack ${stack}` } },
  );
  const { lines, sum } = getTooltip(plot, 0, wording)!;
  expect(lines.map(({ name, value }) => `${name} ${value}`)).toEqual(['Direct 1 kWh', 'Sold -2 kWh', 'Bought 4 kWh']);
  expect(sum).toEqual({ name: 'Stack 1', value: '3 kWh' });
  // Only "Direct" is left at the second place, and a single line gets no sum. At the third only
  // the hidden series has a value, so there is no tooltip at all.
  expect(getTooltip(plot, 1, wording)?.sum).toBeUndefined();
  expect(getTooltip(plot, 2, wording)).toBeNull();
});

// Ticks stand on full hours, days, months or years, and get sparser as the width shrinks. From
// 10:30 on, the first is 11:00. In March 02:00 does not exist, and in October it comes twice, but
// just once where the ticks are two hours apart.
test.each<{ from: string; to: string; timeFormat: TimeAxis['timeFormat']; width: number; ticks: string }>([
  { from: '2025-06-18T00:00', to: '2025-06-18T23:55', timeFormat: 'hour', width: 200, ticks: '00:00 06:00 12:00 18:00' },
  { from: '2025-06-18T00:00', to: '2025-06-20T23:50', timeFormat: 'hour', width: 320, ticks: 'Mi 18 12:00 Do 19 12:00 Fr 20 12:00' },
  { from: '2025-03-30T00:00', to: '2025-03-30T04:55', timeFormat: 'hour', width: 900, ticks: '00:00 01:00 03:00 04:00' },
  { from: '2025-10-26T00:00', to: '2025-10-26T03:55', timeFormat: 'hour', width: 900, ticks: '00:00 01:00 02:00 02:00 03:00' },
  { from: '2025-10-26T00:00', to: '2025-10-26T07:55', timeFormat: 'hour', width: 230, ticks: '00:00 02:00 04:00 06:00' },
  { from: '2025-06-18T10:30', to: '2025-06-18T13:15', timeFormat: 'hour', width: 900, ticks: '11:00 12:00 13:00' },
  { from: '2025-10-25T00:00', to: '2025-11-02T00:00', timeFormat: 'day', width: 130, ticks: '25 27 29 31 02' },
  { from: '2024-11-01T00:00', to: '2025-02-01T00:00', timeFormat: 'month', width: 300, ticks: '11 12 01 02' },
  { from: '2023-01-01T00:00', to: '2025-01-01T00:00', timeFormat: 'year', width: 300, ticks: '2023 2024 2025' },
])('$from to $to in $width pixels: $ticks', ({ from, to, timeFormat, width, ticks }) => {
  // Three times are enough, since ticks follow from the span and need no value at their own place.
  const times = [Date.parse(from), Date.parse(from) + 300_000, Date.parse(to)];
  expect(
    getXTicks(plotOf([], { xAxis: { times, timeFormat } }), width, 'de')
      .map(({ label }) => label)
      .join(' '),
  ).toBe(ticks);
});

test('a colour that comes again, or is similar, is dashed or hatched; one series in two stacks keeps one look', () => {
  const series = (name: string, more: Partial<Dataset> = {}) => ({ name, color: 'rgb(14,190,84)', ...more });
  // Reduces each look to one word or number, with a dash going before a hatching.
  const looks = (datasets: Partial<Dataset>[], chartType: Plot['chartType']) =>
    tellApart(plotOf(datasets, { chartType })).map(({ borderDash, hatching }) => borderDash?.join(' ') ?? hatching ?? 'plain');
  // "d" keeps the dash it brought. That would have been the next one for "e", which therefore gets
  // the one after it.
  expect(
    looks([series('a'), series('b'), series('c', { color: 'rgb(255,98,63)' }), series('d', { borderDash: [2, 3] }), series('e')], 'line'),
  ).toEqual(['plain', '8 4', 'plain', '2 3', '12 3 2 3']);
  expect(looks([series('a', { stack: '1' }), series('b'), series('a', { stack: '2' })], 'bar')).toEqual(['plain', 45, 'plain']);
  // The first two are similar, and so are the three dark ones after them. Each such group starts
  // again with a plain line, and the last two resemble none of the others.
  const colors = ['rgb(255,98,63)', 'rgb(255,127,80)', 'rgb(133,0,0)', 'rgb(118,52,9)', 'rgb(71,0,0)', 'rgb(91,92,214)', 'rgb(77,106,130)'];
  const similar = colors.map((color, index) => series(String(index), { color }));
  expect(looks(similar, 'line')).toEqual(['plain', '8 4', 'plain', '8 4', '2 3', 'plain', 'plain']);
  expect(looks(similar.slice(0, 3), 'bar')).toEqual(['plain', 45, 'plain']);
  const five = plotOf(['a', 'b', 'c', 'd', 'e'].map(name => series(name)));
  expect(new Set(tellApart(five).map(strokesOf)).size, 'Marks in the legend').toBe(5);
});
