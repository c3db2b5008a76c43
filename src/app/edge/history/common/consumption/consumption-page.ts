/*
 * Shows the consumption chart with buttons below it that lead to the details of the sum and of
 * each listed consumer.
 */
import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { getListedConsumers } from './consumers';
import { consumptionChart } from './consumption-chart';

@Component({
  selector: 'ax-consumption-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="'General.consumption' | translate">
      <ax-history-chart [define]="chart" isOnlyChart />
      @if (isInitialized()) {
        <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
      }
    </ax-chart>
  `,
})
export class ConsumptionPage extends AbstractHistoryChartOverview {
  /**
   * The function itself is handed over, not its result, so the chart can call it with its own
   * context.
   */
  protected readonly chart = consumptionChart;
  /**
   * Runs only when read, and the template reads it after `isInitialized()`. That keeps it from
   * asking for the configuration too early.
   */
  protected readonly navigationButtons = computed(() => {
    const { stations, meters } = getListedConsumers(this.config);
    return [
      this.buttonTo('_sum', this.translate.instant('Edge.History.PHASE_ACCURATE')),
      ...[...stations, ...meters].map(({ id, alias }) => this.buttonTo(id, alias)),
    ];
  });
}
