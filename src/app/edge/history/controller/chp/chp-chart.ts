/*
 * Draws a controller's relay as a stepped line beside its input and two thresholds, all on one
 * percent axis. getChartData first lists the lines, each with its channel, look and conversion.
 * The base class gets the channels to query, and the answer then runs through each line's own
 * conversion.
 */
import { Component } from '@angular/core';
import { CHART_TEMPLATE, ChartView, LegacyHistoryChart, type LineChart } from '@shared/components/chart/legacy-history-chart';
import { PERCENT_AXIS } from '@shared/components/chart/plot';
import { ChronoUnit } from '@shared/components/chart/resolution';
import { inputOf, outputOf } from '@shared/edge/outputs';
import type { Resolution } from '@shared/jsonrpc/history';
import type { Value } from '@shared/type/value';

const BLUE = 'rgb(0,191,255)';

/**
 * The resolution matters for the relay: a share of 0.4 becomes 40 in steps of an hour or longer,
 * but 0 in shorter ones, where 0.5 already rounds up to 100.
 */
type Convert = (value: Value, resolution: Resolution) => Value;

/** A step holds the share of it in which the unit ran. In a short one it ran or it didn't. */
const asSwitch: Convert = (share, { unit }) =>
  share == null ? null : 100 * (ChronoUnit.isAtLeast(unit, 'Hours') ? share : Math.round(share));
const asPercent: Convert = value => (value == null || value < 0 || value > 100 ? null : value);

/** When the unit ran, beside the state of charge and the two thresholds that made it. */
@Component({ selector: 'ax-chp-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ChpSocChartComponent extends LegacyHistoryChart {
  protected override getChartData(): LineChart {
    // Either can be missing. Its entry in the list is then falsy and is filtered out, while the
    // thresholds stay.
    const [output, input] = [outputOf(this.component()), inputOf(this.component())];
    const percent = { convert: asPercent, hideShadow: true };
    const threshold = { ...percent, color: BLUE, borderDash: [3, 3] };
    const lines = [
      output && { channel: output.toString(), name: output.channelId, color: BLUE, isStepped: true, convert: asSwitch },
      input && { ...percent, channel: input.toString(), name: this.translate.instant('General.soc'), color: 'rgb(0,223,0)' },
      { ...threshold, channel: this.own('_PropertyHighThreshold'), name: this.translate.instant('Edge.Index.Widgets.CHP.highThreshold') },
      { ...threshold, channel: this.own('_PropertyLowThreshold'), name: this.translate.instant('Edge.Index.Widgets.CHP.lowThreshold') },
    ].filter(line => !!line);
    return {
      channels: lines.map(({ channel }) => channel),
      // channel and convert are split off, so only the look reaches the dataset. A channel without
      // data gives no line.
      datasets: (data, resolution) =>
        lines.flatMap(({ channel, convert, ...look }) =>
          data[channel] ? [{ ...look, data: data[channel].map(value => convert(value, resolution)) }] : [],
        ),
      yAxes: [PERCENT_AXIS],
      tooltip: { formatNumber: '1.0-0' },
    };
  }
}
