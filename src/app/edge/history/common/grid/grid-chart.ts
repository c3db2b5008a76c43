import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { getGridChartData } from './grid-chart-data';

@Component({ selector: 'ax-grid-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class GridChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    return getGridChartData(this.config, chartType, this.translate);
  }
}
