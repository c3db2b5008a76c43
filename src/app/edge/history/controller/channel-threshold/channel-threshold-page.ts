import { Component } from '@angular/core';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import type { ChartType } from '@shared/components/chart/plot';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { relayChart } from '../relay-chart';
import { getThresholdControllers, relayName } from './threshold-controllers';

@Component({ selector: 'ax-channel-threshold-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ChannelThresholdChart extends AbstractHistoryChart {
  protected override getChartData(chartType: ChartType): ChartDefinition {
    const { byFactory, byNature } = getThresholdControllers(this.config);
    return relayChart([...byNature, ...byFactory], relayName, chartType);
  }
}

@Component({
  selector: 'ax-channel-threshold-page',
  imports: [CHART_PAGE_COMPONENTS, ChannelThresholdChart],
  template: `
    <ax-chart [title]="'Edge.Index.Widgets.Channeltreshold.TITLE' | translate">
      <ax-channel-threshold-chart isOnlyChart />
    </ax-chart>
  `,
})
export class ChannelThresholdPage extends AbstractHistoryChartOverview {}
