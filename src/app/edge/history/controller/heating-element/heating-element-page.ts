import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HeatingElementChart } from './heating-element-chart';

@Component({
  selector: 'ax-heating-element-page',
  imports: [CHART_PAGE_COMPONENTS, HeatingElementChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-heating-element-chart [componentId]="componentId" isOnlyChart />
      }
    </ax-chart>
  `,
})
export class HeatingElementPage extends AbstractHistoryChartOverview {}
