import { Component } from '@angular/core';
import { CHART_TEMPLATE, ChartView, LegacyHistoryChart, type LineChart } from '@shared/components/chart/legacy-history-chart';
import { PERCENT_AXIS } from '@shared/components/chart/plot';
import { inputOf, outputOf } from '@shared/edge/outputs';
import type { Value } from '@shared/type/value';

const BLUE = 'rgb(0,191,255)';

/** At the bottom or at the top. A step in which the unit was switched holds a mean. */
const asSwitch = (isOn: Value) => (isOn == null ? null : Math.round(isOn) * 100);
const asPercent = (value: Value) => (value == null || value < 0 || value > 100 ? null : value);

/** When the unit ran, beside the state of charge and the two thresholds that made it. */
@Component({ selector: 'ax-chp-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ChpSocChartComponent extends LegacyHistoryChart {
  protected override getChartData(): LineChart {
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
      datasets: data =>
        lines.flatMap(({ channel, convert, ...look }) => (data[channel] ? [{ ...look, data: data[channel].map(convert) }] : [])),
      yAxes: [PERCENT_AXIS],
      tooltip: { formatNumber: '1.0-0' },
    };
  }
}
