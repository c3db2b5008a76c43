/*
 * Connects the combined energy definition to the shared history chart, handing over the site's
 * widget classes, the requested chart type and the translations.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { getEnergyChartData } from './energy-chart-data';

/** All flows of the site in one chart. */
@Component({ selector: 'ax-energy-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class EnergyChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    return getEnergyChartData(this.config.widgets.classes, chartType, this.translate);
  }

  /**
   * Half of the device height that the service reports, so the chart follows the size of the
   * screen.
   */
  protected override getChartHeight(): number {
    return this.service.deviceHeight() / 2;
  }
}
