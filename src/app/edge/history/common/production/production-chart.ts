import { Component, input } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { getProductionChartData } from './production-chart-data';

@Component({ selector: 'ax-production-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ProductionChart extends AbstractHistoryChart {
  readonly showPhases = input(false);

  protected override getChartData(): ChartDefinition {
    return getProductionChartData(this.config, this.showPhases(), this.translate);
  }
}
