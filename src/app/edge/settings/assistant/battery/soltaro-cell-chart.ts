/*
 * Draws the channels given in `lines` as one history chart with a single axis in millivolts. The
 * same tuples name the channels to ask for and then pick each series out of the answer.
 */
import { Component, input } from '@angular/core';
import { CHART_TEMPLATE, ChartView, LegacyHistoryChart, type LineChart } from '@shared/components/chart/legacy-history-chart';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import type { CellChartChannelDescription } from './dashboard';

/** How close the cells of a battery came to their thresholds. */
@Component({ selector: 'ax-soltaro-cell-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class SoltaroCellChartComponent extends LegacyHistoryChart {
  readonly lines = input.required<readonly CellChartChannelDescription[]>();

  protected override getChartData(): LineChart {
    return {
      channels: this.lines().map(([channelName]) => this.own(channelName)),
      datasets: series =>
        this.lines().flatMap(([channelName, name, color]) => {
          // Looked up by the same `own` address that was requested. A channel without a series
          // gets no line, and the others stay.
          const data = series[this.own(channelName)];
          return data ? [{ name, color, data, tooltipName: () => `${name} [mV]` }] : [];
        }),
      yAxes: [{ unit: YAxisType.NONE, customTitle: 'mV', yAxisId: ChartAxis.LEFT, scale: { dynamicScale: true } }],
      tooltip: { formatNumber: '1.0-0' },
    };
  }

  protected override getChartHeight(): number {
    return this.service.deviceHeight() / 3;
  }
}
