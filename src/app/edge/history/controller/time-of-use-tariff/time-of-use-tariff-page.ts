/*
 * Puts the tariff chart on a page titled with the component's alias. The chart is created only
 * once the component is known, so it has an id to query from the start.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { TimeOfUseTariffChart } from './time-of-use-tariff-chart';

@Component({
  selector: 'ax-time-of-use-tariff-page',
  imports: [CHART_PAGE_COMPONENTS, TimeOfUseTariffChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-time-of-use-tariff-chart [componentId]="componentId" isOnlyChart />
      }
    </ax-chart>
  `,
})
export class TimeOfUseTariffPage extends AbstractHistoryChartOverview {}
