/*
 * Checks the storage charts by their datasets alone. draw builds a chart for a small site, answers
 * each channel it asks for with two steps, and the tests compare the resulting kilowatts, names
 * and gaps. A channel that KNOWN doesn't list is 0 in both steps, so no chart lacks a series here.
 */
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { translate, valuesByName } from '../../chart.fixture';
import { essChart, singleChart, socChart, totalChart } from './storage-chart-data';

type Components = Parameters<typeof createConfig>[0];

const ONE: Components = { ess0: ['Ess.Hybrid'], charger0: ['Kostal.Piko.Charger'] };
const TWO: Components = { ...ONE, ess1: ['Ess.Rack'], essCluster0: ['Ess.Cluster'] };
const RESERVE: Components[string] = ['Controller.Ess.EmergencyCapacityReserve'];

/**
 * Watts, except for the state of charge. Its 101 lies outside 0 to 100 and has to come out as a
 * gap.
 */
const KNOWN: Record<string, (number | null)[]> = {
  '_sum/EssActivePower': [2000, 4000],
  '_sum/ProductionDcActualPower': [3000, null],
  '_sum/EssActivePowerL1': [700, 1000],
  'ess0/ActivePower': [500, 500],
  'ess0/DcDischargePower': [-1000, null],
  'ess0/ActivePowerL1': [100, 100],
  'charger0/ActualPower': [1500, 0],
  '_sum/EssSoc': [101, 50],
};

function draw(chart: typeof socChart, components: Components, showPhases = false) {
  const { channels, datasets } = chart({ config: createConfig(components), translate, showPhases, componentId: 'ess0' });
  return datasets(Object.fromEntries(channels.map(channel => [channel, KNOWN[channel] ?? [0, 0]])), { value: 5, unit: 'Minutes' });
}

test('the batteries do what the inverter does less what the DC side produces', () => {
  // 2000 W less 3000 W of solar power is -1 kW; on L1 a third of it comes off, 700 - 1000 = -0.3
  // kW. The second step's production is unknown, hence null.
  expect(valuesByName(draw(singleChart, ONE, true))).toMatchObject({ chargeDischarge: [-1, null], 'phase L1': [-0.3, null] });
  expect(valuesByName(draw(singleChart, { ess0: ['Ess.Rack'] }))).toEqual({ chargeDischarge: [2, 4] });
  // Here the solar power is 500 - (-1000) = 1500 W, so L1 has 100 - 500 = -0.4 kW.
  expect(valuesByName(draw(essChart, TWO, true))).toMatchObject({ chargeDischarge: [-1, null], 'phase L1': [-0.4, null] });
  // Unlike in singleChart, unknown production leaves the sum as it is: 4, not null.
  expect(valuesByName(draw(totalChart, ONE))).toEqual({ TOTAL: [-1, 4], 'My ess0': [0.5, 0.5] });
  expect(valuesByName(draw(totalChart, TWO))).toEqual({
    TOTAL: [-1, 4],
    'My ess0': [0.5, 0.5],
    'My ess1': [0, 0],
    'My charger0': [-1.5, 0],
  });
});

// 0.004 and 0.006 lie on either side of the idle limit.
test.each([
  { power: -1.5, single: ['CHARGE', 'phase L1 CHARGE'], total: 'TOTAL CHARGE' },
  { power: 0.004, single: ['chargeDischarge', 'phase L1'], total: 'TOTAL' },
  { power: 0.006, single: ['DISCHARGE', 'phase L1 DISCHARGE'], total: 'TOTAL DISCHARGE' },
])('$power kW is told as $total', ({ power, single, total }) => {
  expect(
    draw(singleChart, ONE, true)
      .slice(0, 2)
      .map(({ tooltipName }) => tooltipName!(power)),
  ).toEqual(single);
  expect(draw(totalChart, ONE)[0].tooltipName!(power)).toBe(total);
});

test.each<{ components: Components; names: string[] }>([
  { components: ONE, names: ['soc'] },
  { components: { ...ONE, ctrl0: RESERVE }, names: ['TOTAL', 'EMERGENCY_RESERVE'] },
  { components: { ...TWO, ctrl0: RESERVE, ctrl1: RESERVE }, names: ['TOTAL', 'My ctrl0', 'My ctrl1', 'My ess0', 'My ess1'] },
])('the state of charge has the lines $names, and a gap where it is impossible', ({ components, names }) => {
  const datasets = draw(socChart, components);
  expect(datasets.map(({ name }) => name)).toEqual(names);
  expect(datasets[0].data).toEqual([null, 50]);
});
