/*
 * Draws the history chart of one controller whose factoryId is a key of a fixed table. The entry
 * found there is a describing function, which goes to the limit chart together with the
 * component's id and the period. A factory without an entry gets no chart, and once the page is
 * initialized it counts as unknown.
 */
import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { DELAYED_SELLING } from './delayed-sell-to-grid/delayed-sell-to-grid-limits';
import { ASYMMETRIC, SYMMETRIC, TIME_SLOT } from './peak-shaving/peak-shaving-limits';
import { LimitChart } from './limit-chart';

const LIMITS = new Map([
  ['Controller.Symmetric.PeakShaving', SYMMETRIC],
  ['Controller.Asymmetric.PeakShaving', ASYMMETRIC],
  ['Controller.TimeslotPeakshaving', TIME_SLOT],
  ['Controller.Ess.DelayedSellToGrid', DELAYED_SELLING],
]);

/** The page of every controller that keeps a meter between two limits. */
@Component({
  selector: 'ax-limit-page',
  imports: [CHART_PAGE_COMPONENTS, LimitChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isInitialized() && !limits()">
      @if (limits(); as limits) {
        <ax-limit-chart [componentId]="componentId" [period]="period()" [describe]="limits" isOnlyChart />
      }
    </ax-chart>
  `,
})
export class LimitPage extends AbstractHistoryChartOverview {
  /**
   * Undefined as long as the component isn't known, because '' is no key of the map. That is why
   * the template also asks isInitialized() before it calls the component unknown.
   */
  protected readonly limits = computed(() => LIMITS.get(this.component()?.factoryId ?? ''));
}
