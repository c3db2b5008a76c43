import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { relayChart } from '../relay-chart';
import { getDetailChartData } from './digital-output-chart-data';
import { getDigitalOutputs } from './digital-outputs';

/** The relay of one controller, or without a component those of all. */
@Component({ selector: 'ax-digital-output-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class DigitalOutputChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    const controller = this.component();
    return controller
      ? getDetailChartData(controller, chartType, this.translate)
      : relayChart(getDigitalOutputs(this.config), METER_ALIAS_OR_ID, chartType);
  }
}
