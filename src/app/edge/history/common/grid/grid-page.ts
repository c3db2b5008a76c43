import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { GridChart } from './grid-chart';
import { getGridMeters } from './grid-chart-data';

@Component({
  selector: 'ax-grid-page',
  imports: [CHART_PAGE_COMPONENTS, GridChart],
  template: `
    <ax-chart [title]="'General.grid' | translate">
      <ax-grid-chart isOnlyChart />
      @if (isInitialized() && period().isWeekOrDay() && navigationButtons().length > 0) {
        <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
      }
    </ax-chart>
  `,
})
export class GridPage extends AbstractHistoryChartOverview {
  protected readonly navigationButtons = computed(() => {
    const meters = getGridMeters(this.config);
    return meters.map(({ id, alias }) =>
      this.buttonTo(id, meters.length === 1 ? this.translate.instant('Edge.History.PHASE_ACCURATE') : alias),
    );
  });
}
