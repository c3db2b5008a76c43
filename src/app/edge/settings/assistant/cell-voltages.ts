/*
 * Puts together chart definitions for cell voltages. A caller brings the channels to load and a
 * function that makes lines from their data; `cellVoltageChart` takes over both and adds a dashed
 * line for each limit.
 */
import type { ChannelData, ChartDefinition, ChartInput, DisplayValue } from '@shared/components/chart/chart-definition';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';

export const CELL_COLOR = 'rgb(127,255,0)';

/** From the upper limit down to the lowest one. */
const LIMITS = [
  { name: 'Obergrenze', color: 'rgb(237, 28, 35)' },
  { name: 'Untergrenze 1', color: 'rgb(178, 27, 69)', darkColor: 'rgb(240, 98, 140)' },
  { name: 'Untergrenze 2', color: 'rgb(119, 26, 102)', darkColor: 'rgb(214, 116, 200)' },
  { name: 'Untergrenze 3', color: 'rgb(59, 25, 136)', darkColor: 'rgb(168, 136, 240)' },
  { name: 'Untergrenze 4', color: 'rgb(0, 24, 169)', darkColor: 'rgb(130, 156, 255)' },
];

export interface CellLines {
  readonly input: readonly ChartInput[];
  /**
   * Finds its data by the names given in `input`, so the two must agree.
   */
  readonly output: (data: ChannelData) => readonly DisplayValue[];
}

/** The lowest and the highest cell of a battery. */
export function extremeCells(batteryId: string): CellLines {
  // The channels count in millivolts, the limits in volts. The scale brings both onto one axis:
  // 3300 becomes 3.3.
  return {
    input: ['MinCellVoltage', 'MaxCellVoltage'].map(name => ({ name, scale: 1000, powerChannel: `${batteryId}/${name}` })),
    output: data => [
      { name: 'Minimale Zellspannung', color: CELL_COLOR, converter: () => data['MinCellVoltage'] },
      { name: 'Maximale Zellspannung', color: 'rgb(0,0,255)', darkColor: 'rgb(84,160,255)', converter: () => data['MaxCellVoltage'] },
    ],
  };
}

/** `limits`: in volts, the upper one first. */
export function cellVoltageChart({ input, output }: CellLines, limits: readonly number[]): ChartDefinition {
  // Name and color of a limit come from its position, so a sixth one would have neither.
  return {
    input,
    output: (data, times) => [
      ...output(data),
      ...limits.map((volts, index) => ({
        ...LIMITS[index],
        borderDash: [10, 10],
        hideShadow: true,
        // The same value for each time makes the line level: three times at 3.65 give [3.65, 3.65,
        // 3.65].
        converter: () => times.map(() => volts),
      })),
    ],
    tooltip: { formatNumber: '1.0-2' },
    yAxes: [{ unit: YAxisType.VOLTAGE, yAxisId: ChartAxis.LEFT }],
  };
}
