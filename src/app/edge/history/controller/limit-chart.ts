import { Component, input } from '@angular/core';
import { CHART_TEMPLATE, ChartView, LegacyHistoryChart, type LineChart } from '@shared/components/chart/legacy-history-chart';
import { ENERGY_AXIS } from '@shared/components/chart/plot';
import { toFineSteps } from '@shared/components/chart/resolution';
import { type DescribeLimits, limitLines, STORAGE_CHANNELS } from './limit-lines';

/** What a meter has measured, the two limits as they stood, and what the storage did about it. */
@Component({ selector: 'ax-limit-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class LimitChart extends LegacyHistoryChart {
  readonly describe = input.required<DescribeLimits>();

  /** In a longer step, charging and discharging would cancel out, and no state would be left. */
  protected override loadChart(load: AbortSignal) {
    const { from, to } = this.period();
    return this.queryHistoricTimeseriesData(from, to, load, toFineSteps);
  }

  protected override getChartData(): LineChart {
    const controller = this.component();
    const limits = controller ? this.describe()(controller, this.translate) : { channels: [], lines: [] };
    return {
      channels: [...limits.channels, ...STORAGE_CHANNELS],
      datasets: data => limitLines(limits, data, this.translate),
      yAxes: [ENERGY_AXIS],
      tooltip: { formatNumber: '1.0-2' },
    };
  }
}
