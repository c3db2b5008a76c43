import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { getListedConsumers } from './consumers';
import { ConsumptionChart } from './consumption-chart';

@Component({
  selector: 'ax-consumption-page',
  imports: [CHART_PAGE_COMPONENTS, ConsumptionChart],
  template: `
    <ax-chart [title]="'General.consumption' | translate">
      <ax-consumption-chart isOnlyChart />
      @if (isInitialized()) {
        <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
      }
    </ax-chart>
  `,
})
export class ConsumptionPage extends AbstractHistoryChartOverview {
  protected readonly navigationButtons = computed(() => {
    const { stations, meters } = getListedConsumers(this.config);
    return [
      this.buttonTo('_sum', this.translate.instant('Edge.History.PHASE_ACCURATE')),
      ...[...stations, ...meters].map(({ id, alias }) => this.buttonTo(id, alias)),
    ];
  });
}
