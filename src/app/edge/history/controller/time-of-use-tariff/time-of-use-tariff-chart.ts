/*
 * Draws tariff prices as bars of a quarter of an hour, however long the period is. loadChart
 * queries the series at that fixed resolution, getChartData gives the definition that turns them
 * into datasets, and toPlot then fits the price axis to the finished bars.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView, type HistoryAnswer } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { Plot } from '@shared/components/chart/plot';
import { calculateResolution, QUARTER_HOUR } from '@shared/components/chart/resolution';
import { getMinimumAxisValue, pricesByState } from './prices-by-state';

@Component({ selector: 'ax-time-of-use-tariff-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class TimeOfUseTariffChart extends AbstractHistoryChart {
  protected override getChartData(): ChartDefinition {
    return pricesByState(this.componentId() ?? '', this.config.currency, this.translate);
  }

  /** Prices change every quarter of an hour: the mean of a longer time would have no state. */
  protected override async loadChart(load: AbortSignal): Promise<HistoryAnswer> {
    // Read once, before the wait, so that the query and the time format belong to the same period
    // even if another is chosen meanwhile.
    const period = this.service.historyPeriod.value;
    const series = await this.queryHistoricTimeseriesData(period, QUARTER_HOUR, load);
    // Only the time format follows the length of the period; the resolution that comes with it is
    // left out.
    const { timeFormat } = calculateResolution(this.service, period.from, period.to);
    return { chartType: 'bar', timeScale: { timeFormat, resolution: QUARTER_HOUR }, series };
  }

  /**
   * Relies on the price axis being the first of the definition's yAxes, as that one alone gets a
   * new scale.
   */
  protected override toPlot(answer: HistoryAnswer): Plot {
    const plot = super.toPlot(answer);
    const [price, ...others] = plot.yAxes;
    // Only the bars hold prices. A line such as grid power at 0 would pull the minimum down.
    const min = getMinimumAxisValue(plot.datasets.filter(({ type }) => type === 'bar').map(({ data }) => data));
    return { ...plot, hasSlots: true, yAxes: [{ ...price, scale: { min } }, ...others] };
  }
}
