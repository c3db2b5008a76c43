/*
 * Shows the chart of one heating element. The definition is passed on as a function, and the chart
 * is created only once component() is there; until then the page has just its title and its
 * unknown flag.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { heatingElementChart } from './heating-element-chart';

@Component({
  selector: 'ax-heating-element-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-history-chart [define]="chart" [componentId]="componentId" isOnlyChart />
      }
    </ax-chart>
  `,
})
export class HeatingElementPage extends AbstractHistoryChartOverview {
  protected readonly chart = heatingElementChart;
}
