import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import { type ChartDefinition, undivided } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { Colors } from '@shared/components/chart/colors';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';

/** The level through the day; in longer periods, the time spent at each. */
@Component({ selector: 'ax-heating-element-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class HeatingElementChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    const levels = [1, 2, 3].map(level => ({
      name: `Level ${level}`,
      energyChannel: this.own(`Level${level}CumulatedTime`),
      color: Colors.PHASES[level % 3],
    }));
    const powerChannel = this.own('Level');
    return {
      input: [{ name: 'Level', powerChannel }, ...levels.map(level => ({ ...level, powerChannel }))],
      output: data =>
        chartType === 'line'
          ? [{ name: 'Level', converter: () => undivided(data['Level']), color: Colors.RED, stack: 0 }]
          : levels.map(({ name, energyChannel, color }) => ({
              name,
              nameSuffix: totals => totals[energyChannel],
              converter: () => undivided(data[name]),
              color,
              stack: 0,
            })),
      yAxes: [{ unit: chartType === 'line' ? YAxisType.HEATING_ELEMENT : YAxisType.TIME, yAxisId: ChartAxis.LEFT }],
      tooltip: { formatNumber: '1.0-0' },
    };
  }
}
