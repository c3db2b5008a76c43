/*
 * Adds to the lines of a battery's lowest and highest cell a third one, for the distance between
 * them.
 */
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { subtractSafely } from '@shared/utils/arithmetic';
import { cellVoltageChart, extremeCells } from '../cell-voltages';

const LIMITS = [4.109, 3.338];

export function gravorChart(batteryId: string): ChartDefinition {
  const { input, output } = extremeCells(batteryId);
  return cellVoltageChart(
    {
      input,
      output: data => {
        const { MinCellVoltage: lowest, MaxCellVoltage: highest } = data;
        // Needs both series and pairs them by position: 3.35 above 3.30 gives 0.05. If either is
        // absent there is no line.
        const converter = () => lowest && highest?.map((volts, index) => subtractSafely(volts, lowest[index]));
        return [...output(data), { name: 'Spannungsdifferenz', color: 'rgb(0,255,255)', converter }];
      },
    },
    LIMITS,
  );
}
