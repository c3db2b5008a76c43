/*
 * Checks which consumers are listed and which are drawn, and then what the chart leaves over as
 * other consumption. Both parts use one small site with old and new charging stations, a plain
 * meter and a cluster.
 */
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { contextOf, draw, valuesByName } from '../../chart.fixture';
import { getDrawnConsumers, getListedConsumers } from './consumers';
import { consumptionChart } from './consumption-chart';

const config = createConfig({
  meter0: ['Meter.Socomec.Threephase', { type: 'CONSUMPTION_METERED' }],
  older: ['Evcs.Old'],
  disabled: ['Evcs.Old', { enabled: false }],
  newer: ['Evcs.Metered'],
  cluster: ['Evcs.Cluster.PeakShaving'],
});

// The lists differ in two ways: the disabled station is drawn but not listed, and the newer
// station counts as a station in the one and as a meter in the other.
test.each([
  { list: getListedConsumers, stations: 'newer,older', meters: 'meter0' },
  { list: getDrawnConsumers, stations: 'disabled,older', meters: 'meter0,newer' },
])('$list.name: each consumer once, and no cluster', ({ list, stations, meters }) => {
  const ids = Object.values(list(config)).map((components: { id: string }[]) =>
    components
      .map(({ id }) => id)
      .sort()
      .join(),
  );
  expect(ids).toEqual([stations, meters]);
});

test('other consumption is what no consumer accounts for', () => {
  const datasets = draw(
    consumptionChart(contextOf(config)),
    'line',
    { '_sum/ConsumptionActivePower': [5000, 1200, null], 'older/ChargePower': [1000, 800, 0], 'newer/ActivePower': [2000, 700, 0] },
    { '_sum/ConsumptionActiveEnergy': 10_000, 'older/ActiveConsumptionEnergy': 4000, 'newer/ActiveProductionEnergy': 3000 },
  );
  // At the first time 5000 - 1000 - 2000 leaves 2000, shown as 2. At the second, 1200 - 800 - 700
  // would be -300 and is held at 0. A missing total stays null.
  expect(valuesByName(datasets)['otherConsumption']).toEqual([2, 0, null]);
  // `disabled` and `meter0` have no series in the answer and get no dataset. The last total is
  // 10000 - 4000 - 3000.
  expect(datasets.map(({ total }) => total)).toEqual([10_000, 4000, 3000, 3000]);
});
