import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { getConsumptionChartData } from './consumption-chart-data';

@Component({ selector: 'ax-consumption-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ConsumptionChart extends AbstractHistoryChart {
  protected override getChartData(): ChartDefinition {
    return getConsumptionChartData(this.config, this.translate);
  }
}
