/*
 * Draws the chart of whichever ratio its required input holds. The base class asks for the
 * definition with a chart type, and the ratio and the translator are added here.
 */
import { Component, input } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { getRatioChartData, type Ratio } from './ratios';

@Component({ selector: 'ax-ratio-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class RatioChart extends AbstractHistoryChart {
  readonly ratio = input.required<Ratio>();

  protected override getChartData(chartType: ChartType): ChartDefinition {
    return getRatioChartData(this.ratio(), chartType, this.translate);
  }
}
