/*
 * Draws a bar chart of charging powers from a list of names and watts. The whole chart state is
 * computed from that one input, so a new list gives a new description and new datasets together.
 */
import { Component, computed, input } from '@angular/core';
import { type ChartState, ChartView } from '@shared/components/chart/chart-view';
import { Colors } from '@shared/components/chart/colors';
import { DEFAULT_NUMBER_CHART_OPTIONS } from '@shared/components/chart/plot';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import type { Value } from '@shared/type/value';
import { divideSafely } from '@shared/utils/arithmetic';

export interface Bar {
  readonly name: string;
  /** W */
  readonly power: Value;
}

/** Charging stations side by side, each a bar of its power. */
@Component({ selector: 'ax-evcs-chart', imports: [ChartView], template: '<ax-chart-view [state]="state()" />' })
export class EvcsChartComponent {
  readonly bars = input.required<readonly Bar[]>();

  /**
   * Each bar is a dataset with a single value, and its index as the stack keeps the bars beside
   * each other instead of piled up. Watts are divided for the plot: 11 000 becomes 11. The modulo
   * starts the shades again when there are more stations than colours.
   */
  protected readonly state = computed((): ChartState => ({
    height: 250,
    description: this.bars()
      .map(({ name, power }) => `${name}: ${CONVERT_WATT_TO_KILOWATT(power)}`)
      .join(', '),
    plot: {
      // Called so in every language.
      ...DEFAULT_NUMBER_CHART_OPTIONS(['Ladeleistung']),
      yAxes: [{ unit: YAxisType.POWER, yAxisId: ChartAxis.LEFT, scale: { max: 'auto' } }],
      datasets: this.bars().map(({ name, power }, index) => ({
        name,
        data: [divideSafely(power, 1000)],
        color: Colors.SHADES_OF_YELLOW[index % Colors.SHADES_OF_YELLOW.length],
        stack: String(index),
      })),
      tooltip: { formatNumber: '1.0-1' },
    },
  }));
}
