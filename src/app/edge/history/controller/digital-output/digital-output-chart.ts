/*
 * Builds the history chart of relay controllers. When config finds no controller for the component
 * id, the chart covers the relays from getDigitalOutputs, otherwise that controller alone. For a
 * single-threshold controller in a line chart, the relay's definition is spread into a new one
 * that adds the followed input, its line and a right axis, while the relay's own inputs, lines and
 * axes are kept.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { RIGHT_PERCENT_AXIS } from '@shared/components/chart/plot';
import { inputOf } from '@shared/edge/outputs';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { relayChart } from '../relay-chart';
import { getDigitalOutputs, SINGLE_THRESHOLD } from './digital-outputs';

const INPUT_NAMES = new Map([
  ['GridActivePower', 'General.grid'],
  ['ProductionActivePower', 'General.production'],
  ['EssSoc', 'General.soc'],
]);

/** The relays of all controllers; for a single one also, beside its line, the input that it follows. */
export function digitalOutputChart(context: ChartContext): ChartDefinition {
  const { config, componentId, chartType, translate } = context;
  const controller = config.getComponent(componentId);
  if (!controller) {
    return relayChart(getDigitalOutputs(config), METER_ALIAS_OR_ID, context);
  }
  const relay = relayChart([controller], METER_ALIAS_OR_ID, context);
  // False for bar charts and other controllers, and empty where inputOf finds nothing; in each
  // case the plain relay chart is returned.
  const input = controller.factoryId === SINGLE_THRESHOLD && chartType === 'line' && inputOf(controller);
  if (!input) {
    return relay;
  }
  // The address serves as the input's name too, so output finds the series again as data[address].
  const address = input.toString();
  // Decides scale, colour and right axis together, so the three must change together.
  const isSoc = input.channelId === 'EssSoc';
  return {
    ...relay,
    input: [{ name: address, scale: isSoc ? 1 : 1000, powerChannel: address }, ...relay.input],
    output: (data, times) => [
      ...relay.output(data, times),
      {
        name: translate.instant(INPUT_NAMES.get(input.channelId) ?? 'Edge.Index.Widgets.Singlethreshold.other'),
        converter: () => data[address],
        ...Colors.STATE_OF_CHARGE,
        ...(!isSoc && { color: 'rgb(0,0,0)' }),
        yAxisId: ChartAxis.RIGHT,
        stack: 1,
      },
    ],
    yAxes: [...relay.yAxes, isSoc ? RIGHT_PERCENT_AXIS : { unit: YAxisType.ENERGY, yAxisId: ChartAxis.RIGHT, displayGrid: false }],
  };
}
