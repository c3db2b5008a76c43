/*
 * Builds the chart of one relay and adds the input that it follows. relayChart gives the
 * definition, and getDetailChartData wraps it with one more input, line and axis. This happens
 * only in a line chart, for a single-threshold controller whose input is known; otherwise the
 * relay's definition is returned unchanged.
 */
import { type ChartDefinition, undivided } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import { type ChartType, RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { inputOf } from '@shared/edge/outputs';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import type { Translate } from '@shared/type/translate';
import { relayChart } from '../relay-chart';
import { SINGLE_THRESHOLD } from './digital-outputs';

/**
 * Keyed by the channel without its component; an input that isn't listed is called "other".
 */
const INPUT_NAMES = new Map([
  ['GridActivePower', 'General.grid'],
  ['ProductionActivePower', 'General.production'],
  ['EssSoc', 'General.soc'],
]);

/** One relay and, beside its line, the input that it follows. */
export function getDetailChartData(controller: EdgeComponent, chartType: ChartType, translate: Translate): ChartDefinition {
  const relay = relayChart([controller], METER_ALIAS_OR_ID, chartType);
  const input = controller.factoryId === SINGLE_THRESHOLD && chartType === 'line' && inputOf(controller);
  if (!input) {
    return relay;
  }
  const address = input.toString();
  const isSoc = input.channelId === 'EssSoc';
  // The address is the input's name as well as its channel, so the line finds its series under
  // data[address]. The state of charge gets a percent axis, other inputs an energy axis.
  return {
    ...relay,
    input: [{ name: address, powerChannel: address }, ...relay.input],
    output: (data, times) => [
      ...relay.output(data, times),
      {
        name: translate.instant(INPUT_NAMES.get(input.channelId) ?? 'Edge.Index.Widgets.Singlethreshold.other'),
        converter: () => (isSoc ? undivided(data[address]) : data[address]),
        color: isSoc ? Colors.SILVER : 'rgb(0,0,0)',
        darkColor: Colors.SILVER,
        yAxisId: ChartAxis.RIGHT,
        stack: 1,
      },
    ],
    yAxes: [...relay.yAxes, isSoc ? RIGHT_PERCENT_AXIS : { unit: YAxisType.ENERGY, yAxisId: ChartAxis.RIGHT, displayGrid: false }],
  };
}
