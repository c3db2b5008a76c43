/*
 * Draws the measured state of charge and the expected way to the target as two lines. loadChart
 * asks the site for the history in steps of SLOT_MINUTES and has predict join it with the moments
 * of start and target. toPlot then turns the prediction into axes and datasets.
 */
import { Component, input } from '@angular/core';
import { AbstractChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-chart';
import { Colors } from '@shared/components/chart/colors';
import { type Plot, RIGHT_PERCENT_AXIS, toTimes } from '@shared/components/chart/plot';
import { popupTimeAxis } from '@shared/components/chart/schedule-plot';
import { QueryHistoricTimeseriesDataRequest } from '@shared/jsonrpc/history';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Value } from '@shared/type/value';
import { multiplySafely } from '@shared/utils/arithmetic';
import { maxDate } from '@shared/utils/date-utils';
import { predict, type Prediction, SLOT_MINUTES } from './prediction';

const SOC = '_sum/EssSoc';

/** The state of charge of the last hour, and the way on which the controller wants to fill the storage. */
@Component({ selector: 'ax-prediction-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class PredictionChartComponent extends AbstractChart<Prediction> {
  readonly targetEpochSeconds = input.required<Value>();
  /** Older sites don't tell it. */
  readonly chargeStartEpochSeconds = input.required<Value>();

  protected override async loadChart(): Promise<Prediction | null> {
    const today = new Date();
    // The later of today and the first setup.
    const from = maxDate(today, this.edge.firstSetupProtocol)!;
    const request = new QueryHistoricTimeseriesDataRequest(from, today, [ChannelAddress.fromString(SOC)], {
      value: SLOT_MINUTES,
      unit: 'Minutes',
    });
    const { timestamps, data } = (await this.edge.sendRequest(this.service.websocket, request)).result;
    // Milliseconds throughout: the channels tell seconds, so 1700000000 becomes 1700000000000 to
    // be comparable with now. Either input may hold no value, which is why the multiplication goes
    // through the helper.
    const moments = {
      now: Date.now(),
      target: multiplySafely(this.targetEpochSeconds(), 1000),
      chargeStart: multiplySafely(this.chargeStartEpochSeconds(), 1000),
    };
    // An answer without this channel leaves nothing to predict from, and null stands for no chart
    // data.
    return data?.[SOC] ? predict(toTimes(timestamps), data[SOC], moments) : null;
  }

  /**
   * Both lines are drawn over the same times, so measured and expected must keep in step with
   * them.
   */
  protected override toPlot({ times, measured, expected }: Prediction): Plot {
    const expectedName = this.translate.instant('Edge.Index.Widgets.GridOptimizedCharge.expectedSoc');
    return {
      chartType: 'line',
      xAxis: popupTimeAxis(times),
      yAxes: [{ ...RIGHT_PERCENT_AXIS, displayGrid: true }],
      datasets: [
        { name: this.translate.instant('General.soc'), ...Colors.STATE_OF_CHARGE, data: measured },
        { name: expectedName, color: 'rgb(0,223,0)', hideShadow: true, data: expected },
      ],
      tooltip: { formatNumber: '1.0-0' },
    };
  }

  /**
   * A quarter of the device's height: 800 gives 200.
   */
  protected override getChartHeight(): number {
    return this.service.deviceHeight() / 4;
  }
}
