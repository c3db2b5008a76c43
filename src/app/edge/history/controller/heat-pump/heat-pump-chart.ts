import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import { type ChannelData, type ChartDefinition, type DisplayValue, undivided } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { Colors } from '@shared/components/chart/colors';
import { ChartAxis, YAxisType } from '@shared/type/chart-axis';
import { fillPeriod } from './fill-period';
import { STATES } from './heat-pump-states';

const BARS = [
  { ...STATES.lock, color: Colors.DARK_GREY },
  { ...STATES.regular, color: Colors.YELLOW },
  { ...STATES.recommendation, color: Colors.ORANGE },
  { ...STATES.forceOn, color: Colors.RED },
];

/** The state through the day; in longer periods, the time spent in each. */
@Component({ selector: 'ax-heat-pump-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class HeatPumpChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    const times = BARS.map(({ time }) => time).sort();
    return {
      input: [{ name: 'Status', powerChannel: this.own('Status') }, ...times.map(name => ({ name, energyChannel: this.own(name) }))],
      output: data => (chartType === 'line' ? [this.toLine(data)] : this.toBars(data)),
      yAxes: [{ unit: chartType === 'line' ? YAxisType.HEAT_PUMP : YAxisType.TIME, yAxisId: ChartAxis.LEFT }],
      tooltip: { formatNumber: '1.0-0' },
    };
  }

  private toLine(data: ChannelData): DisplayValue {
    return {
      name: this.translate.instant('General.state'),
      // The site counts the states from 0.
      converter: () => undivided(data['Status'])?.map(status => (status == null ? null : status + 1)),
      color: Colors.RED,
      stack: 0,
    };
  }

  private toBars(data: ChannelData): DisplayValue[] {
    const seconds = BARS.map(({ time }) => undivided(data[time]));
    const totalAt = (index: number) => seconds.reduce((total, series) => total + (series?.[index] ?? 0), 0);
    return BARS.map(({ text, time, color }, bar) => ({
      name: this.translate.instant(text),
      nameSuffix: totals => totals[this.own(time)],
      converter: () =>
        time === STATES.regular.time
          ? seconds[bar]?.map((regular, index) => fillPeriod(regular, totalAt(index), this.service.periodString()))
          : seconds[bar],
      color,
      stack: 0,
    }));
  }
}
