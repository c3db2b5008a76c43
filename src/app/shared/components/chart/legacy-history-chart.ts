import { Directive, input } from '@angular/core';
import type { JsonrpcRequest } from '@shared/jsonrpc/base';
import {
  QueryHistoricTimeseriesDataRequest,
  QueryHistoricTimeseriesEnergyPerPeriodRequest,
  type Resolution,
  type Timeseries,
} from '@shared/jsonrpc/history';
import type { Beat } from '@shared/open-site/beat';
import { REQUEST_TIMEOUT } from '@shared/open-site/energy-queries';
import { ChannelAddress } from '@shared/type/channel-address';
import type { HistoryPeriod } from '@shared/type/period';
import { normalizeTimestamps } from '@shared/utils/date-time-utils';
import { AbstractChart } from './abstract-chart';
import { drawInSteps } from './draw-in-steps';
import { type Dataset, type Plot, toTimes, type TooltipOptions, type YAxis } from './plot';
import { calculateResolution, type TimeScale } from './resolution';

export { CHART_TEMPLATE, ChartView } from './abstract-chart';

/** By address, as the site has sent them: W, not kW. */
export type SeriesByAddress = Readonly<Partial<Timeseries['data']>>;

export interface LineChart {
  readonly channels: readonly string[];
  /** None at all show "no data". */
  readonly datasets: (data: SeriesByAddress, resolution: Resolution) => readonly Dataset[];
  readonly yAxes: readonly YAxis[];
  readonly tooltip: TooltipOptions;
}

interface LineAnswer {
  /** Of what is drawn. */
  readonly timeScale: TimeScale;
  readonly series: Timeseries;
}

/** Lines for every period, however long, without totals. It forgets with each load what the user has hidden. */
@Directive()
export abstract class LegacyHistoryChart extends AbstractChart<LineAnswer> {
  readonly period = input.required<HistoryPeriod>();

  /** Asked before each load for the channels, and after it for the datasets. */
  protected abstract getChartData(): LineChart;

  protected override isCurrent(loadedAt: Date, { isRestart }: Beat): boolean {
    return isRestart || this.period().isCurrent(loadedAt);
  }

  protected override loadChart(load: AbortSignal): Promise<LineAnswer | null> {
    const { from, to } = this.period();
    return this.queryHistoricTimeseriesData(from, to, load);
  }

  /** The chart's own channels, in the steps that are drawn or in finer ones. */
  protected async queryHistoricTimeseriesData(
    from: Date,
    to: Date,
    load: AbortSignal,
    toSteps = (drawn: Resolution) => drawn,
  ): Promise<LineAnswer | null> {
    // Whoever steps quickly through the months spares the site the series of those in between.
    await new Promise(resolve => setTimeout(resolve, REQUEST_TIMEOUT));
    load.throwIfAborted();
    const channels = this.getChartData().channels.map(ChannelAddress.fromString);
    const timeScale = calculateResolution(this.service, from, to);
    return this.ask(timeScale, new QueryHistoricTimeseriesDataRequest(from, to, channels, toSteps(timeScale.resolution)));
  }

  /** For a chart whose `loadChart` asks for the energy of each step instead. */
  protected queryHistoricTimeseriesEnergyPerPeriod(from: Date, to: Date, channels: readonly ChannelAddress[]): Promise<LineAnswer | null> {
    const timeScale = calculateResolution(this.service, from, to);
    return this.ask(timeScale, new QueryHistoricTimeseriesEnergyPerPeriodRequest(from, to, channels, timeScale.resolution));
  }

  private async ask(timeScale: TimeScale, request: JsonrpcRequest<object, Timeseries>): Promise<LineAnswer | null> {
    const answer = await this.edge.sendRequest(this.service.websocket, request);
    return answer.result.timestamps?.length ? { timeScale, series: normalizeTimestamps(timeScale.resolution.unit, answer).result } : null;
  }

  protected override toPlot({ timeScale: { timeFormat, resolution }, series }: LineAnswer): Plot {
    const { datasets, yAxes, tooltip } = this.getChartData();
    const times = toTimes(series.timestamps);
    const plot = {
      chartType: 'line',
      xAxis: { times, timeFormat, unit: resolution.unit },
      yAxes,
      datasets: datasets(series.data, resolution),
      tooltip,
    } as const;
    return drawInSteps(plot, resolution);
  }
}
