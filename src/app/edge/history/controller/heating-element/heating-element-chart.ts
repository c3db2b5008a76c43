/*
 * Builds the chart of a heating element: its level as a line, or stacked bars with the time spent
 * at each level. The three level objects serve both as inputs and as the source of the bars, which
 * keeps names, channels and colours in step.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { Colors } from '@shared/components/chart/colors';
import type { ChartContext } from '@shared/components/chart/history-chart';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';

/** The level through the day; in longer periods, the time spent at each. */
export function heatingElementChart({ chartType, componentId }: ChartContext): ChartDefinition {
  // The remainder picks the colours 1, 2 and 0 for levels 1, 2 and 3.
  const levels = [1, 2, 3].map(level => ({
    name: `Level ${level}`,
    scale: 1,
    energyChannel: `${componentId}/Level${level}CumulatedTime`,
    color: Colors.PHASES[level % 3],
  }));
  // Rounding keeps the line on whole levels: a mean of 1.6 is drawn at 2.
  const powerChannel = `${componentId}/Level`;
  return {
    input: [{ name: 'Level', scale: 1, powerChannel, converter: Math.round }, ...levels.map(level => ({ ...level, powerChannel }))],
    output: data =>
      chartType === 'line'
        ? [{ name: 'Level', converter: () => data['Level'], color: Colors.RED, stack: 0 }]
        : levels.map(({ name, energyChannel, color }) => ({
            name,
            // Looked up by address, while the bar's data is found by the input's name.
            nameSuffix: totals => totals[energyChannel],
            converter: () => data[name],
            color,
            stack: 0,
          })),
    yAxes: [{ unit: chartType === 'line' ? YAxisType.HEATING_ELEMENT : YAxisType.TIME, yAxisId: ChartAxis.LEFT }],
    tooltip: { formatNumber: '1.0-0' },
    hasStates: true,
  };
}
