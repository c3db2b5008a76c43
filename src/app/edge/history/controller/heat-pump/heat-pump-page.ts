import { Component, computed } from '@angular/core';
import { ChartLegendComponent } from '@shared/components/chart/chart-legend';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HeatPumpChart } from './heat-pump-chart';
import { STATES } from './heat-pump-states';

@Component({
  selector: 'ax-heat-pump-page',
  imports: [CHART_PAGE_COMPONENTS, ChartLegendComponent, HeatPumpChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-heat-pump-chart #chart [componentId]="componentId" isOnlyChart />
        @if (chart.chartType() === 'line') {
          <ax-chart-legend [header]="'LEGEND_DESCRIPTION' | translate" [description]="states()" />
        }
      }
    </ax-chart>
  `,
})
export class HeatPumpPage extends AbstractHistoryChartOverview {
  protected readonly states = computed(() =>
    Object.values(STATES)
      .map(({ text }, index) => `${index + 1}.${this.translate.instant(text)}`)
      .join('\n'),
  );
}
