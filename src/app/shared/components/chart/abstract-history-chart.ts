/*
 * Loads and draws a chart for the period that is chosen in the service. Each period that arrives
 * asks for a load through `updateChart`. `loadChart` then settles the resolution and the choice
 * between lines and bars, and fetches series and totals side by side. `toPlot` makes a plot of
 * that answer and can run again without a new load. Both take the channels or datasets from
 * `getChartData`, so its definitions have to fit together for the same type and resolution.
 */
import { computed, Directive } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type JsonrpcRequest, JsonrpcResponseError } from '@shared/jsonrpc/base';
import {
  QueryHistoricTimeseriesDataRequest,
  QueryHistoricTimeseriesEnergyPerPeriodRequest,
  QueryHistoricTimeseriesEnergyRequest,
  type Resolution,
  type Timeseries,
} from '@shared/jsonrpc/history';
import { REQUEST_TIMEOUT } from '@shared/open-site/energy-queries';
import type { Beat } from '@shared/open-site/beat';
import { ChannelAddress } from '@shared/type/channel-address';
import { type HistoryPeriod, PeriodString } from '@shared/type/period';
import { isDataEmpty, sanitize } from '@shared/utils/array-utils';
import { normalizeTimestamps } from '@shared/utils/date-time-utils';
import { maxDate } from '@shared/utils/date-utils';
import { AbstractChart } from './abstract-chart';
import { type ChartDefinition, fillChart, type Totals } from './chart-definition';
import { drawInSteps } from './draw-in-steps';
import { type ChartType, type Plot, toTimes } from './plot';
import { calculateResolution, ChronoUnit, type TimeScale, toFineSteps } from './resolution';

export { CHART_TEMPLATE, ChartView } from './abstract-chart';

/**
 * Type and scale travel with the data, so that a later redraw fits what was loaded and not a
 * period chosen since.
 */
export interface HistoryAnswer {
  readonly chartType: ChartType;
  readonly timeScale: TimeScale;
  readonly series: Timeseries;
  readonly totals?: Totals;
}

/**
 * Unlike null this still counts as an answer, so `toPlot` runs and gives the axes.
 */
const NO_SERIES: Timeseries = { timestamps: [], data: {} };

/** The share of its room that a bar takes on a wide and on a narrow screen. */
const BAR_SHARES: Partial<Record<PeriodString, readonly [number, number]>> = {
  [PeriodString.CUSTOM]: [0.7, 0.7],
  [PeriodString.MONTH]: [0.9, 1],
  [PeriodString.YEAR]: [0.8, 1],
};

/** A chart that is its definition alone. It follows the chosen period: with lines of power for short ones, else with bars of energy. */
@Directive()
export abstract class AbstractHistoryChart extends AbstractChart<HistoryAnswer> {
  /** Of what is shown now. */
  readonly chartType = computed(() => this.plot()?.chartType);

  constructor() {
    super();
    // Without an argument `takeUntilDestroyed` needs the injection context, so the subscription
    // belongs in the constructor.
    this.service.historyPeriod.pipe(takeUntilDestroyed()).subscribe(() => this.updateChart());
  }

  /** What failed for the chart may have failed for all that shows the period: they load it once more, too. */
  protected override retry(): void {
    // Sending the same value again reaches every subscriber. This chart is one of them, so it
    // needs no `updateChart` of its own here.
    this.service.historyPeriod.next(this.service.historyPeriod.value);
  }

  protected override isCurrent(loadedAt: Date, { isRestart }: Beat): boolean {
    // On a restart the data counts as current whatever its age. Otherwise the period judges by the
    // time of the load.
    return isRestart || this.service.historyPeriod.value.isCurrent(loadedAt);
  }

  /** Asked before each load for the channels, and after it for the datasets. */
  protected abstract getChartData(chartType: ChartType, resolution: Resolution): ChartDefinition;

  protected override async loadChart(load: AbortSignal): Promise<HistoryAnswer | null> {
    const period = this.service.historyPeriod.value;
    const timeScale = calculateResolution(this.service, period.from, period.to);
    const { resolution } = timeScale;
    // The type is not settled yet: the definition for lines is asked only for whether it has
    // states.
    const longestLines = this.getChartData('line', resolution).hasStates ? 'Minutes' : 'Hours';
    // With the unit 'Hours' a chart without states gets lines, as 'Hours' is at least 'Hours'. One
    // with states gets bars, as 'Minutes' is less.
    const chartType = ChronoUnit.isAtLeast(longestLines, resolution.unit) ? 'line' : 'bar';
    // If either query fails, the whole load fails. Lines are asked for in the steps of
    // `toFineSteps`, while `timeScale` keeps the resolution that `toPlot` hands to `drawInSteps`.
    const [series, totals] = await Promise.all([
      chartType === 'bar'
        ? this.queryHistoricTimeseriesEnergyPerPeriod(period, resolution, load)
        : this.queryHistoricTimeseriesData(period, toFineSteps(resolution), load),
      this.queryHistoricTimeseriesEnergy(period, chartType, resolution, load),
    ]);
    // The series is null only for bars without an energy channel. The whole answer is null then,
    // and the chart shows "no data".
    return series && { chartType, timeScale, series, totals };
  }

  protected override toPlot({ chartType, timeScale, series, totals }: HistoryAnswer): Plot {
    const { timeFormat, resolution } = timeScale;
    const definition = this.getChartData(chartType, resolution);
    const times = toTimes(series.timestamps);
    // The flag serves as index: false is 0, the wide screen, and true is 1, the narrow one. A
    // month thus gets 0.9 or 1, and a period without an entry gets undefined.
    const barShare = BAR_SHARES[this.service.periodString()]?.[Number(this.service.isSmartphoneResolution())];
    const plot = {
      chartType,
      xAxis: { times, timeFormat, unit: resolution.unit, barShare },
      yAxes: definition.yAxes,
      datasets: isDataEmpty({ result: series }) ? [] : fillChart(chartType, definition, series.data, times, totals),
      tooltip: definition.tooltip,
    };
    return chartType === 'line' ? drawInSteps(plot, resolution) : plot;
  }

  /** The definition's power channels. */
  protected async queryHistoricTimeseriesData(period: Period, resolution: Resolution, load: AbortSignal): Promise<Timeseries> {
    const channels = this.getChannels('line', 'powerChannel', resolution);
    // Whoever steps quickly through the days spares the site the series of those in between.
    await new Promise(resolve => setTimeout(resolve, REQUEST_TIMEOUT));
    // If the load was aborted during the wait, it ends here, before anything is sent.
    load.throwIfAborted();
    const result = await this.ask(new QueryHistoricTimeseriesDataRequest(this.startOf(period), period.to, channels, resolution), load);
    return result?.timestamps?.length ? result : NO_SERIES;
  }

  /** The definition's energy channels. Null if it has none. */
  protected async queryHistoricTimeseriesEnergyPerPeriod(
    period: Period,
    resolution: Resolution,
    load: AbortSignal,
  ): Promise<Timeseries | null> {
    const channels = this.getChannels('bar', 'energyChannel', resolution);
    if (channels.length === 0) {
      return null;
    }
    const result = await this.ask(
      new QueryHistoricTimeseriesEnergyPerPeriodRequest(this.startOf(period), period.to, channels, resolution),
      load,
    );
    return result?.timestamps?.length ? normalizeTimestamps(resolution.unit, { result }).result : NO_SERIES;
  }

  private async queryHistoricTimeseriesEnergy(
    period: Period,
    chartType: ChartType,
    resolution: Resolution,
    load: AbortSignal,
  ): Promise<Totals | undefined> {
    // Lines draw power, but their totals come from the energy channels of the same definition.
    const channels = this.getChannels(chartType, 'energyChannel', resolution);
    return channels.length > 0
      ? (await this.ask(new QueryHistoricTimeseriesEnergyRequest(this.startOf(period), period.to, channels), load))?.data
      : undefined;
  }

  private getChannels(chartType: ChartType, kind: 'powerChannel' | 'energyChannel', resolution: Resolution): ChannelAddress[] {
    return sanitize(this.getChartData(chartType, resolution).input.map(input => input[kind])).map(ChannelAddress.fromString);
  }

  private startOf({ from }: Period): Date {
    // The later of the two: for a period from 1 March and a first setup on 10 March the query
    // starts on 10 March. The `!` relies on `from` being there.
    return maxDate(from, this.edge.firstSetupProtocol)!;
  }

  /** A result without anything in it brings the banner, but the load goes on. */
  private async ask<Result extends object>(request: JsonrpcRequest<object, Result>, load: AbortSignal): Promise<Result | null> {
    // The request does not know of `load`, so its answer is awaited even after an abort. The check
    // that follows keeps such a late answer from setting the banner.
    const { result } = await this.edge.sendRequest(this.service.websocket, request);
    load.throwIfAborted();
    if (Object.keys(result).length > 0) {
      return result;
    }
    // Has to be a new object each time. After the load the base removes the banner if it is still
    // the one from before, so a shared object would vanish at the second empty result in a row.
    this.errorResponse.set(new JsonrpcResponseError(request.id, { code: 1, message: 'Empty Result' }));
    return null;
  }
}

type Period = Pick<HistoryPeriod, 'from' | 'to'>;
