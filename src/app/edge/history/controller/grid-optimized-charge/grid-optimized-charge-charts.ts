/*
 * Two chart components for the grid-optimized charge page, which differ in the definition that
 * they hand to their base class. Both read the component id when getChartData is called.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { chargeLimits, sellLimits } from './charge-limits';

@Component({ selector: 'ax-grid-optimized-charge-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class GridOptimizedChargeChartComponent extends AbstractHistoryChart {
  protected override getChartData(): ChartDefinition {
    return chargeLimits(this.componentId() ?? '', this.translate);
  }
}

@Component({ selector: 'ax-sell-to-grid-limit-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class SellToGridLimitChartComponent extends AbstractHistoryChart {
  protected override getChartData(): ChartDefinition {
    // The component may still be undefined here; sellLimits accepts that and passes it on to
    // meterChannels, which takes the meter's channels from it.
    return sellLimits(this.componentId() ?? '', this.component(), this.translate);
  }
}
