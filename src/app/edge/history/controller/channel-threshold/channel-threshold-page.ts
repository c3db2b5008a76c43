/*
 * Shows the relays of all threshold controllers in one history chart. The chart is a function of
 * its context, so the controllers are looked up in the config whenever the definition is made.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { type DefineChart, HistoryChart } from '@shared/components/chart/history-chart';
import { relayChart } from '../relay-chart';
import { getThresholdControllers, relayName } from './threshold-controllers';

@Component({
  selector: 'ax-channel-threshold-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="'Edge.Index.Widgets.Channeltreshold.TITLE' | translate">
      <ax-history-chart [define]="chart" isOnlyChart />
    </ax-chart>
  `,
})
export class ChannelThresholdPage extends AbstractHistoryChartOverview {
  protected readonly chart: DefineChart = context => {
    const { byFactory, byNature } = getThresholdControllers(context.config);
    // The two lists share no controller, so none is drawn twice.
    return relayChart([...byNature, ...byFactory], relayName, context);
  };
}
