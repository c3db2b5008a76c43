/*
 * Draws a bar for each larger battery with the energy that it would have saved. Two sources meet
 * here: the bars come from the simulation handed in, while the site is asked only whether it has
 * recorded its purchases in that period. loadChart passes on just that answer as hasHistory, and
 * toPlot leaves the bars out if it is false. The recorded values themselves are not drawn.
 */
import { Component, input } from '@angular/core';
import { AbstractChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-chart';
import { Colors } from '@shared/components/chart/colors';
import { DEFAULT_NUMBER_CHART_OPTIONS, type Plot } from '@shared/components/chart/plot';
import { calculateResolution } from '@shared/components/chart/resolution';
import { JsonrpcResponseError } from '@shared/jsonrpc/base';
import { QueryHistoricTimeseriesEnergyPerPeriodRequest } from '@shared/jsonrpc/history';
import type { SimulationResult } from '@shared/jsonrpc/simulation';
import { ChannelAddress } from '@shared/type/channel-address';
import { isDataEmpty } from '@shared/utils/array-utils';
import { maxDate } from '@shared/utils/date-utils';
import { compareExtensions } from './extensions';

const GRID_BUY = new ChannelAddress('_sum', 'GridBuyActiveEnergy');

/** How much less each extension would have bought from the grid. Only for a site whose purchases of that year are recorded. */
@Component({ selector: 'ax-grid-buy-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class GridBuyChartComponent extends AbstractChart<{ hasHistory: boolean }> {
  /** None while the site is still at it. */
  readonly simulatedData = input.required<SimulationResult | undefined>();
  readonly fromDate = input.required<Date>();
  readonly toDate = input.required<Date>();

  protected override isCurrent(): boolean {
    return true;
  }

  protected override async loadChart(): Promise<{ hasHistory: boolean }> {
    if (!this.simulatedData()) {
      // The chart goes on loading: the simulation's result brings the next load.
      return new Promise(() => undefined);
    }
    const [from, to] = [this.fromDate(), this.toDate()];
    const { resolution } = calculateResolution(this.service, from, to);
    // The period begins no earlier than the site's first setup: for a year from February and a
    // setup in June, the history is asked for from June on.
    const request = new QueryHistoricTimeseriesEnergyPerPeriodRequest(
      maxDate(from, this.edge.firstSetupProtocol)!,
      to,
      [GRID_BUY],
      resolution,
    );
    const answer = await this.edge.sendRequest(this.service.websocket, request);
    // An answer without data ends the load normally instead of throwing: the error is noted in
    // errorResponse, and the chart gets no bars.
    if (!answer.result.data) {
      this.errorResponse.set(new JsonrpcResponseError(request.id, { code: 1, message: 'Empty Result' }));
      return { hasHistory: false };
    }
    // Data may be there and yet hold no values, which counts as no history too.
    return { hasHistory: !isDataEmpty(answer) };
  }

  protected override toPlot({ hasHistory }: { hasHistory: boolean }): Plot {
    // The input can be undefined again by now, for instance after a change of price. There are no
    // extensions then.
    const extensions = compareExtensions(this.simulatedData()?.simulationData ?? []);
    // One module takes the singular, more take the plural. A missing difference gives an empty
    // label rather than none, so that the labels after it stay beneath their own bars.
    const labelOf = (modules: number | null) =>
      modules ? `+ ${modules} ${this.translate.instant(modules === 1 ? 'SETTINGS.MOVARA.MODULE' : 'SETTINGS.MOVARA.MODULES')}` : '';
    const bars = {
      name: this.translate.instant('SETTINGS.MOVARA.BATTERY_MODULE_EXTENSION'),
      color: Colors.BLUE,
      data: extensions.map(({ savedKilowattHours }) => savedKilowattHours),
      dataLabelUnit: 'kWh',
    };
    // Labels and bars are made from the same list in the same order, which is what pairs them. An
    // empty chart is accepted only with history, where it means that no extension exists; without
    // history it means that the purchases are unknown.
    return {
      ...DEFAULT_NUMBER_CHART_OPTIONS(extensions.map(({ modules }) => labelOf(modules))),
      datasets: hasHistory ? [bars] : [],
      // A battery that can't grow any further has no bars.
      mayBeEmpty: hasHistory,
      tooltip: { formatNumber: '1.0-0', enabled: false },
    };
  }
}
