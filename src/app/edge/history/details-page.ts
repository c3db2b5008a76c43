/*
 * Forms the base of pages about a single component, as a chain of computed values: the component
 * leads to its Details, and these to the chart, the title and the buttons. A subclass supplies
 * getDetails; where that returns null, no chart is drawn and the page counts as unknown.
 */
import { computed } from '@angular/core';
import { AbstractHistoryChartOverview } from '@shared/components/chart/chart-page';
import type { EdgeComponent } from '@shared/edge/edge-config';
import type { PeriodString } from '@shared/type/period';
import { Role } from '@shared/type/role';
import { type Detail, detailChart, phaseAccurateTitle } from './phase-accurate';

export interface Details {
  /** In the title. */
  readonly name: string;
  readonly chart: Detail;
  /**
   * Not enough for the button on its own, as the user's role counts too.
   */
  readonly hasCurrentAndVoltage: boolean;
}

/** With `imports: [CHART_PAGE_COMPONENTS, HistoryChart]`. */
export const DETAILS_TEMPLATE = `
  <ax-chart [title]="title()" [historyPeriods]="periods" [isUnknown]="!details()">
    @if (chart(); as chart) {
      <ax-history-chart [define]="chart" isOnlyChart />
    }
    <ax-footer-subnavigation backButton [navigationOptions]="navigationButtons()" />
  </ax-chart>
`;

/** The page about one producer, consumer or grid meter. */
export abstract class DetailsPage extends AbstractHistoryChartOverview {
  protected readonly periods: PeriodString[] = [];

  /**
   * Without a component getDetails isn't called, so subclasses needn't handle a missing one.
   */
  protected readonly details = computed(() => {
    const component = this.component();
    return component && this.getDetails(component);
  });
  /**
   * detailChart returns a new function at each call. Being computed, the chart's input keeps the
   * same one until the details change.
   */
  protected readonly chart = computed(() => {
    const details = this.details();
    return details && detailChart(details.chart);
  });
  protected readonly title = computed(() => {
    const details = this.details();
    return details ? phaseAccurateTitle(this.translate, details.name) : '';
  });
  /**
   * Without details the first condition is undefined, which gives an empty list as well.
   */
  protected readonly navigationButtons = computed(() =>
    this.details()?.hasCurrentAndVoltage && this.edge.roleIsAtLeast(Role.INSTALLER)
      ? [this.buttonTo('currentVoltage', this.translate.instant('Edge.History.CURRENT_AND_VOLTAGE'))]
      : [],
  );

  /** Null for a component of another kind. */
  protected abstract getDetails(component: EdgeComponent): Details | null;
}
