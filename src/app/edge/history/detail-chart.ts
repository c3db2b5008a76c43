/*
 * Draws the chart of one Detail that the parent passes in; loading and plotting are left to the
 * base class.
 */
import { Component, input } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { type Detail, getDetailChartData } from './phase-accurate';

/** One component, or one sum of the site, with its phases. */
@Component({ selector: 'ax-detail-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class DetailChart extends AbstractHistoryChart {
  /**
   * Reading it before the parent has bound it throws, so it can't be used in a constructor.
   */
  readonly detail = input.required<Detail>();

  protected override getChartData(): ChartDefinition {
    return getDetailChartData(this.detail());
  }
}
