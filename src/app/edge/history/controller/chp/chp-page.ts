/*
 * Shows the chart of a single controller under its alias. The chart is created only once the
 * component is there; until then the card stands without it.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { ChpSocChartComponent } from './chp-chart';

@Component({
  selector: 'ax-chp-page',
  imports: [CHART_PAGE_COMPONENTS, ChpSocChartComponent],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-chp-chart [componentId]="componentId" [period]="period()" isOnlyChart />
      }
    </ax-chart>
  `,
})
export class ChpPage extends AbstractHistoryChartOverview {}
