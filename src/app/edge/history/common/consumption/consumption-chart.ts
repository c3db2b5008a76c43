/*
 * Defines the chart of all consumption and the details for a single consumer. The chart asks for
 * the total and for each drawn consumer, then sets the total in one stack and the consumers, with
 * the rest that none accounts for, in another beside it. The details start from the listed
 * consumers instead, where newer charging stations count as stations rather than meters.
 */
import type { ChartDefinition, DisplayValue } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ENERGY_AXIS } from '@shared/components/chart/plot';
import { meterPower, stationPower, TOTAL_POWER } from '@shared/edge/consumers';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { getEvcsPowerChannelId } from '@shared/edge/widgets';
import type { Translate } from '@shared/type/translate';
import { calculateOtherConsumption, calculateOtherConsumptionTotal } from '@shared/utils/energy';
import type { Details } from '../../details-page';
import { getDrawnConsumers, getListedConsumers, meterEnergy, stationEnergy, TOTAL_ENERGY } from './consumers';

/** The darkest shade of each colour is left out. */
const SHADES = 4;

/**
 * Works with power and energy alike: each input names a channel for both, and the totals behind
 * the names are looked up by the energy channel.
 */
export function consumptionChart({ config, translate }: ChartContext): ChartDefinition {
  const { stations, meters } = getDrawnConsumers(config);
  // Stations come first, in shades of green, then meters in shades of yellow. The index starts
  // again for each kind and wraps after four, so the fifth station has the colour of the first.
  const consumers = [
    ...stations.map((station, index) => ({
      name: station.alias,
      power: stationPower(station),
      energy: stationEnergy(station),
      color: Colors.SHADES_OF_GREEN[index % SHADES],
    })),
    ...meters.map((meter, index) => ({
      name: meter.alias,
      power: meterPower(meter),
      energy: meterEnergy(meter),
      color: Colors.SHADES_OF_YELLOW[index % SHADES],
    })),
  ];
  return {
    input: [
      { name: 'ConsumptionActivePower', scale: 1000, powerChannel: TOTAL_POWER, energyChannel: TOTAL_ENERGY },
      ...consumers.map(({ power, energy }) => ({ name: power, scale: 1000, powerChannel: power, energyChannel: energy })),
    ],
    // `data` is keyed by the `name` of each input, which for a consumer is its power channel, also
    // when the values are energy.
    output: data => [
      {
        name: translate.instant('General.TOTAL'),
        nameSuffix: totals => totals[TOTAL_ENERGY],
        converter: () => data['ConsumptionActivePower'],
        color: Colors.YELLOW,
        stack: 0,
      },
      ...consumers.map(({ name, power, energy, color }): DisplayValue => ({
        name,
        nameSuffix: totals => totals[energy],
        converter: () => data[power],
        color,
        stack: 1,
      })),
      consumers.length > 0 && {
        name: translate.instant('General.otherConsumption'),
        // The helper expects the shape of a whole answer, so the bare totals are wrapped in one.
        nameSuffix: totals => calculateOtherConsumptionTotal({ result: { data: totals } }, stations, meters),
        // With a total of 5, a station at 1 and a meter at 2, the rest is 2. Without consumers
        // this entry is left out, as it would only repeat the total.
        converter: () => calculateOtherConsumption(data, stations, meters),
        color: Colors.GREY,
        stack: 1,
      },
    ],
    yAxes: [ENERGY_AXIS],
    tooltip: { formatNumber: '1.0-2' },
  };
}

/**
 * Gives null for a component that is neither a listed consumer nor `_sum`, such as a cluster or a
 * disabled station.
 */
export function getConsumptionDetails(config: EdgeConfig, component: EdgeComponent, edge: Edge, translate: Translate): Details | null {
  const { stations, meters } = getListedConsumers(config);
  const { id, alias } = component;
  // `includes` compares by identity, so the component has to be the very object that `config`
  // holds. A copy with the same id would fall through to null.
  if (stations.includes(component)) {
    // The power channel depends on the station and the site, so it is looked up rather than built
    // by a fixed rule.
    const power = `${id}/${getEvcsPowerChannelId(component, config, edge)}`;
    return {
      name: alias,
      chart: { name: alias, color: Colors.GREEN, power, energy: stationEnergy(component) },
      hasCurrentAndVoltage: false,
    };
  }
  if (meters.includes(component)) {
    // The same pair serves the line of the meter and its phases.
    const channels = { power: meterPower(component), energy: meterEnergy(component) };
    return { name: alias, chart: { name: alias, color: Colors.YELLOW, ...channels, phases: channels }, hasCurrentAndVoltage: true };
  }
  const name = translate.instant('General.TOTAL');
  const chart = { name, color: 'rgb(0,152,204)', power: TOTAL_POWER, energy: TOTAL_ENERGY, phases: { power: TOTAL_POWER } };
  // The sum is matched by its id, since it is in neither list.
  return id === '_sum' ? { name, chart, hasCurrentAndVoltage: false } : null;
}
