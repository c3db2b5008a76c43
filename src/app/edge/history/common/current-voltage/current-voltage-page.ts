/*
 * Shows current and voltage of the one component that the page is for. The chart is built only
 * once that component is found, as its definition needs the id to choose its lines and channels.
 */
import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { DAY_OR_WEEK, phaseAccurateTitle } from '../../phase-accurate';
import { currentVoltageChart } from './current-voltage-chart';

@Component({
  selector: 'ax-current-voltage-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="title()" [historyPeriods]="periods" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-history-chart [define]="chart" [componentId]="componentId" isOnlyChart />
      }
      <ax-footer-subnavigation backButton />
    </ax-chart>
  `,
})
export class CurrentAndVoltageOverviewComponent extends AbstractHistoryChartOverview {
  protected readonly chart = currentVoltageChart;
  /**
   * Limits the choice of periods to those in this list.
   */
  protected readonly periods = DAY_OR_WEEK;
  /**
   * Stays without a value until the component is found, because the title needs its alias.
   */
  protected readonly title = computed(() => {
    const meter = this.component();
    return meter && phaseAccurateTitle(this.translate, meter.alias, this.translate.instant('Edge.History.CURRENT_AND_VOLTAGE'));
  });
}
