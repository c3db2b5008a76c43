/*
 * Provides the charts that the choice of tower and module switches between: one of the extreme
 * cells of the whole battery, one of the fourteen cells of a single module, both between the same
 * limits.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { getArrayOfLength } from '@shared/utils/array-utils';
import { CELL_COLOR, cellVoltageChart, extremeCells } from '../cell-voltages';

/**
 * In volts, from the top down, since `cellVoltageChart` gives them their names by position.
 */
const LIMITS = [3.65, 3.0, 2.7, 2.5, 2.3];
const CELLS = getArrayOfLength(14).map(cell => `Cell${String(cell).padStart(3, '0')}Voltage`);

export const BATTERY_CHART = cellVoltageChart(extremeCells('battery0'), LIMITS);

export function moduleChart(tower: string, module: string): ChartDefinition {
  return cellVoltageChart(
    {
      input: CELLS.map(name => ({ name, scale: 1000, powerChannel: `battery0/Tower${tower}Module${module}${name}` })),
      // Fourteen fillings on top of each other would hide the one line that strays.
      output: data => CELLS.map(name => ({ name, color: CELL_COLOR, isOneOfMany: true, opacity: 0.005, converter: () => data[name] })),
    },
    LIMITS,
  );
}
