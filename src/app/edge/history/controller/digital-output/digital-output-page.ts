/*
 * Two pages that draw the same digitalOutputChart: one for all relays, with footer buttons that
 * lead to the single controllers, and one for a single relay, with a back button. The first binds
 * no component id to its chart, while the detail page passes its own and draws the chart only once
 * component() is there.
 */
import { Component, computed } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { digitalOutputChart } from './digital-output-chart';
import { getDigitalOutputs } from './digital-outputs';

@Component({
  selector: 'ax-digital-output-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="'Edge.Index.Widgets.FIX_DIGITAL_OUTPUT' | translate">
      <ax-history-chart [define]="chart" isOnlyChart />
      <ax-footer-subnavigation [navigationOptions]="navigationButtons()" />
    </ax-chart>
  `,
})
export class DigitalOutputPage extends AbstractHistoryChartOverview {
  protected readonly chart = digitalOutputChart;
  /**
   * Gives no buttons until the page is initialized, because config is read only after that; the
   * computed runs again when isInitialized() changes.
   */
  protected readonly navigationButtons = computed(() =>
    (this.isInitialized() ? getDigitalOutputs(this.config) : []).map(controller =>
      this.buttonTo(controller.id, METER_ALIAS_OR_ID(controller)),
    ),
  );
}

@Component({
  selector: 'ax-digital-output-detail-page',
  imports: [CHART_PAGE_COMPONENTS, HistoryChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-history-chart [define]="chart" [componentId]="componentId" isOnlyChart />
      }
      <ax-footer-subnavigation backButton />
    </ax-chart>
  `,
})
export class DigitalOutputDetailPage extends AbstractHistoryChartOverview {
  protected readonly chart = digitalOutputChart;
}
