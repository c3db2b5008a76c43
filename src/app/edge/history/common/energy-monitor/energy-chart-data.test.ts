/*
 * Checks the energy chart by its numbers, as lines and as bars, and the range of dates in the name
 * of an export. The charts are drawn through the shared fixture, so each case covers the way from
 * channel values to finished datasets.
 */
import { expect, test } from 'vitest';
import { draw, translate, valuesByName } from '../../chart.fixture';
import { getEnergyChartData } from './energy-chart-data';
import { getExportName } from './export-name';

const ALL = ['Consumption', 'Grid', 'Storage', 'Common_Production'] as const;

test('lines split the grid and the battery by direction, and what the DC side produces is no discharge', () => {
  const datasets = draw(getEnergyChartData(ALL, 'line', translate), 'line', {
    '_sum/ConsumptionActivePower': [1000, -300, null],
    '_sum/GridActivePower': [-2500, 1200, null],
    '_sum/EssActivePower': [-3000, 4000, null],
    '_sum/ProductionActivePower': [8500, 1000, null],
    '_sum/ProductionDcActualPower': [2000, 1000, null],
    '_sum/EssSoc': [57, 100, null],
  });
  // At the first time the battery is at -3000 and the DC side produces 2000, which makes a charge
  // of 5000, shown as 5. At the second, 4000 - 1000 leaves a discharge of 3. Negative consumption
  // is held at 0, and the state of charge is not scaled.
  expect(valuesByName(datasets)).toEqual({
    production: [8.5, 1, null],
    CHARGE: [5, 0, null],
    DISCHARGE: [0, 3, null],
    gridSellAdvanced: [2.5, 0, null],
    gridBuyAdvanced: [0, 1.2, null],
    consumption: [1, 0, null],
    soc: [57, 100, null],
  });
});

// With all parts, 10 - 2 - 3 gives 5, and 1 - 1 - 1 is held at 0. The total comes from the sums
// instead: 11000 - 3000 - 4000 = 4000, less than the bars add up to.
test.each([
  { without: 'nothing', direct: [5, 0], total: 4000 },
  { without: 'Storage', direct: [8, 0], total: 8000 },
  { without: 'Grid', direct: [7, 0], total: 7000 },
])('direct consumption on a site without $without stands in both stacks', ({ without, direct, total }) => {
  const definition = getEnergyChartData(
    ALL.filter(name => name !== without),
    'bar',
    translate,
  );
  const known = {
    '_sum/ProductionActiveEnergy': [10_000, 1000],
    '_sum/GridSellActiveEnergy': [2000, 1000],
    '_sum/EssDcChargeEnergy': [3000, 1000],
  };
  // Totals are made only for channels the definition asks for, so a part that the site lacks is
  // missing here as well.
  const asked = Object.entries(known).filter(([channel]) => definition.input.some(({ energyChannel }) => energyChannel === channel));
  const datasets = draw(definition, 'bar', known, Object.fromEntries(asked.map(([channel, [a, b]]) => [channel, a + b])));
  expect(datasets.filter(({ name }) => name === 'directConsumption')).toMatchObject([
    { stack: '1', data: direct, total },
    { stack: '2', data: direct, total },
  ]);
});

// The start drops what it shares with the end: month and year, or the year alone. A single day is
// named once, and across years both dates are in full.
test.each([
  ['2024-03-05', '2024-03-05', '05.03.2024'],
  ['2024-03-01', '2024-03-31', '01.-31.03.2024'],
  ['2024-02-26', '2024-03-03', '26.02.-03.03.2024'],
  ['2023-03-05', '2024-03-05', '05.03.2023-05.03.2024'],
])('the export of %s to %s is named by %s', (from, to, range) => {
  expect(getExportName('edge0', { from: new Date(`${from}T00:00`), to: new Date(`${to}T23:59`) })).toBe(`Export-edge0-${range}`);
});
