/*
 * Shows the chart of one heat pump and, while it is a line chart, a legend of the numbered states.
 * The template reads chartType from the chart itself through #chart, so the legend goes when the
 * chart turns to bars.
 */
import { Component, computed } from '@angular/core';
import { ChartLegendComponent } from '@shared/components/chart/chart-legend';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { HEAT_PUMP } from '@shared/edge/heat-pump';
import { heatPumpChart } from './heat-pump-chart';

@Component({
  selector: 'ax-heat-pump-page',
  imports: [CHART_PAGE_COMPONENTS, ChartLegendComponent, HistoryChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-history-chart #chart [define]="define" [componentId]="componentId" isOnlyChart />
        @if (chart.chartType() === 'line') {
          <ax-chart-legend [header]="'LEGEND_DESCRIPTION' | translate" [description]="states()" />
        }
      }
    </ax-chart>
  `,
})
export class HeatPumpPage extends AbstractHistoryChartOverview {
  protected readonly define = heatPumpChart;
  /**
   * Numbered from 1 to match heatPumpChart, which adds 1 to Status: a Status of 1 is drawn at 2.
   * The order of HEAT_PUMP therefore must not change.
   */
  protected readonly states = computed(() =>
    Object.values(HEAT_PUMP)
      .map(({ text }, index) => `${index + 1}.${this.translate.instant(text)}`)
      .join('\n'),
  );
}
