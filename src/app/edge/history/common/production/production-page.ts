/*
 * Shows the production chart, an option for the phases and the buttons to the details. The period
 * determines the resolution, which in turn determines whether phases are available at all. Total,
 * phases and period are read as signals, so a change in any of them leads to a new chart
 * definition.
 */
import { Component, computed } from '@angular/core';
import { ChartOptionsComponent } from '@shared/components/chart/chart-options';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { type DefineChart, HistoryChart } from '@shared/components/chart/history-chart';
import { calculateResolution, ChronoUnit } from '@shared/components/chart/resolution';
import { getEnabledProducers } from './producers';
import { productionChart } from './production-chart';

@Component({
  selector: 'ax-production-page',
  imports: [CHART_PAGE_COMPONENTS, ChartOptionsComponent, HistoryChart],
  template: `
    <ax-chart [title]="'General.production' | translate">
      @if (hasPhases()) {
        <ax-chart-options [(showPhases)]="showPhases" />
      }
      <ax-history-chart [define]="chart()" [isOnlyChart]="showTotal()" />
      @if (isInitialized()) {
        <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
      }
    </ax-chart>
  `,
})
export class ProductionPage extends AbstractHistoryChartOverview {
  /** The phases count no energy, so there are no bars of them. */
  protected readonly hasPhases = computed(() => {
    const { from, to } = this.period();
    // With steps of a day or longer the chart shows energy, so the option disappears.
    return !ChronoUnit.isAtLeast(calculateResolution(this.service, from, to).resolution.unit, 'Days');
  });
  protected readonly chart = computed((): DefineChart => {
    // The user's choice is combined with the availability instead of being reset, so it applies
    // again when a shorter period is selected.
    const shown = { showTotal: this.showTotal(), showPhases: this.hasPhases() && this.showPhases() };
    return context => productionChart(context, shown);
  });
  /**
   * The buttons lead only to ids for which getProductionDetails has an answer: the enabled
   * producers and, at the end, the sum. The sum is offered even if there is no enabled producer.
   */
  protected readonly navigationButtons = computed(() => [
    ...getEnabledProducers(this.config).map(({ component }) => this.buttonTo(component.id, component.alias)),
    this.buttonTo('_sum', this.translate.instant('Edge.History.PHASE_ACCURATE')),
  ]);
}
