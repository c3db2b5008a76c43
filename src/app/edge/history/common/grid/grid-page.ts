/*
 * Shows the grid chart with buttons below it that lead to the single meters. The chart definition
 * and the buttons are computed signals. The buttons appear only once the page is initialized, for
 * a day or a week, and if there is a meter to go to.
 */
import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { type DefineChart, HistoryChart } from '@shared/components/chart/history-chart';
import { getGridMeters, gridChart } from './grid-chart';

@Component({
  selector: 'ax-grid-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="'General.grid' | translate">
      <ax-history-chart [define]="chart()" isOnlyChart />
      @if (isInitialized() && period().isWeekOrDay() && navigationButtons().length > 0) {
        <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
      }
    </ax-chart>
  `,
})
export class GridPage extends AbstractHistoryChartOverview {
  protected readonly chart = computed((): DefineChart => {
    // Read here and not inside the returned function, so that switching the phases yields a new
    // function and thereby a new chart.
    const showPhases = this.showPhases();
    return context => gridChart(context, showPhases);
  });
  protected readonly navigationButtons = computed(() => {
    // The template checks isInitialized first, so the configuration is not read for the buttons
    // before that.
    const meters = getGridMeters(this.config);
    return meters.map(({ id, alias }) =>
      this.buttonTo(id, meters.length === 1 ? this.translate.instant('Edge.History.PHASE_ACCURATE') : alias),
    );
  });
}
