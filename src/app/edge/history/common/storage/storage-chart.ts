/*
 * Draws one of several storage charts: `kind` picks a function from CHARTS, and what it returns
 * goes to the base class.
 */
import { Component, input } from '@angular/core';
import { CHART_TEMPLATE, ChartView, LegacyHistoryChart, type LineChart } from '@shared/components/chart/legacy-history-chart';
import { chargerChart, essChart, singleChart, socChart, totalChart } from './storage-chart-data';

/**
 * The keys are the values that `kind` accepts.
 */
const CHARTS = { soc: socChart, total: totalChart, single: singleChart, ess: essChart, charger: chargerChart };

@Component({ selector: 'ax-storage-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class StorageChart extends LegacyHistoryChart {
  readonly kind = input.required<keyof typeof CHARTS>();
  readonly showPhases = input(false);

  protected override getChartData(): LineChart {
    const { config, translate } = this;
    // The charts about all storage systems don't read componentId, so it may be missing there.
    return CHARTS[this.kind()]({ config, translate, showPhases: this.showPhases(), componentId: this.componentId() ?? '' });
  }
}
