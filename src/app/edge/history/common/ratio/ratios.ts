/*
 * Describes autarchy and self-consumption as data of one shape and turns either into a history
 * chart. ratioChart asks for two inputs, the whole and the grid, and makes one percentage line of
 * them, step by step, with the ratio's own calculate.
 */
import { Colors } from '@shared/components/chart/colors';
import type { DefineChart } from '@shared/components/chart/history-chart';
import { PERCENT_AXIS } from '@shared/components/chart/plot';
import type { Value } from '@shared/type/value';
import { calculateAutarchy, calculateSelfConsumption } from '@shared/utils/energy';
import { ValueConverter } from '@shared/utils/history-utils';

/** How much of a whole has not passed through the grid. */
export interface Ratio {
  readonly title: string;
  readonly icon: string;
  readonly color: string;
  readonly page: string;
  readonly gridEnergy: string;
  /** Takes the direction that counts out of the grid's power. */
  readonly gridPower: (power: number) => Value;
  readonly whole: { readonly powerChannel: string; readonly energyChannel: string };
  readonly calculate: (grid: Value, whole: Value) => number | null;
}

export const AUTARCHY: Ratio = {
  title: 'General.autarchy',
  icon: 'ax-grid',
  color: 'rgb(0,152,204)',
  page: 'autarchychart',
  gridEnergy: '_sum/GridBuyActiveEnergy',
  gridPower: ValueConverter.NEGATIVE_AS_ZERO,
  whole: { powerChannel: '_sum/ConsumptionActivePower', energyChannel: '_sum/ConsumptionActiveEnergy' },
  calculate: calculateAutarchy,
};

/**
 * Selling is the negative side of the grid's power, so the converter drops the positive side and
 * turns the sign: -2000 becomes 2000, 500 becomes 0.
 */
export const SELF_CONSUMPTION: Ratio = {
  title: 'General.selfConsumption',
  icon: 'ax-consumption',
  color: Colors.YELLOW,
  page: 'selfconsumptionchart',
  gridEnergy: '_sum/GridSellActiveEnergy',
  gridPower: ValueConverter.POSITIVE_AS_ZERO_AND_INVERT_NEGATIVE,
  whole: { powerChannel: '_sum/ProductionActivePower', energyChannel: '_sum/ProductionActiveEnergy' },
  calculate: calculateSelfConsumption,
};

export function ratioChart({ title, color, gridEnergy, gridPower, whole, calculate }: Ratio): DefineChart {
  // The one grid power channel tells buying from selling by its sign, so a line chart has to pick
  // a direction. The energy channels are separate for each direction and need no converter.
  return ({ chartType, translate }) => ({
    input: [
      { name: 'Whole', scale: 1000, ...whole },
      {
        name: 'Grid',
        scale: 1000,
        powerChannel: '_sum/GridActivePower',
        energyChannel: gridEnergy,
        converter: chartType === 'line' ? gridPower : undefined,
      },
    ],
    output: data => [
      {
        name: translate.instant(title),
        // Comes from the total energies and is no average of the line's points, which would count
        // a step with little energy as much as one with a lot.
        nameSuffix: totals => calculate(totals[gridEnergy], totals[whole.energyChannel]),
        converter: () => data['Whole']?.map((value, index) => calculate(data['Grid']?.[index], value)),
        color,
        weights: data['Whole'],
      },
    ],
    yAxes: [PERCENT_AXIS],
    tooltip: { formatNumber: '1.0-0' },
  });
}
