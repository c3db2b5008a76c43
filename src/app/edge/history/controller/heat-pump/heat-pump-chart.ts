/*
 * Builds the chart of a heat pump: its state as a line, or stacked bars of the time spent in each
 * state. Status is declared as a power channel and the times as energy channels, and chartType
 * picks in output which of them is drawn. For bars, toBars adds up the four states of a step, so
 * that fillStep can tell how much of it is missing.
 */
import type { ChannelData, ChartDefinition, DisplayValue } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { HEAT_PUMP } from '@shared/edge/heat-pump';
import { fillStep } from './fill-step';

const BARS = [
  { ...HEAT_PUMP.lock, color: Colors.DARK_GREY },
  { ...HEAT_PUMP.regular, color: Colors.YELLOW },
  { ...HEAT_PUMP.recommendation, color: Colors.ORANGE },
  { ...HEAT_PUMP.forceOn, color: Colors.RED },
];
/**
 * map has made a new array, so sorting it leaves the order of BARS as it is.
 */
const TIMES = BARS.map(({ time }) => time).sort();

/** The state through the day; in longer periods, the time spent in each. */
export function heatPumpChart(context: ChartContext): ChartDefinition {
  const { chartType, componentId, translate } = context;
  return {
    input: [
      // The site counts the states from 0, and gives a mean for a step in which they changed.
      { name: 'Status', scale: 1, powerChannel: `${componentId}/Status`, converter: status => Math.round(status) + 1 },
      ...TIMES.map(name => ({ name, scale: 1, energyChannel: `${componentId}/${name}` })),
    ],
    output: (data, times) =>
      chartType === 'line'
        ? [{ name: translate.instant('General.state'), converter: () => data['Status'], color: Colors.RED, stack: 0 }]
        : toBars(data, times, context),
    yAxes: [{ unit: chartType === 'line' ? YAxisType.HEAT_PUMP : YAxisType.TIME, yAxisId: ChartAxis.LEFT }],
    tooltip: { formatNumber: '1.0-0' },
    hasStates: true,
  };
}

function toBars(data: ChannelData, times: readonly number[], { componentId, resolution, translate }: ChartContext): DisplayValue[] {
  // A state without a value counts as 0, which makes the total smaller and the gap that fillStep
  // sees larger.
  const totalAt = (index: number) => TIMES.reduce((total, time) => total + (data[time]?.[index] ?? 0), 0);
  return BARS.map(({ text, time, color }) => ({
    name: translate.instant(text),
    // totals is keyed by the full address, data by the bare input name.
    nameSuffix: totals => totals[`${componentId}/${time}`],
    // Only regular operation is filled: 82770 s beside 3600 s of other states become 82800 in a
    // day of 24 hours. The other states are drawn as counted.
    converter: () =>
      time === HEAT_PUMP.regular.time
        ? data[time]?.map((regular, index) => fillStep(regular, totalAt(index), times[index], resolution))
        : data[time],
    color,
    stack: 0,
  }));
}
