/*
 * Shows the set-point chart of one controller on a page of its own. The chart is created only once
 * the component is known, and the read-write factory also gets a note with two texts about charge
 * and discharge.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { ChartNote } from '../../chart-note';
import { modbusTcpApiChart } from './modbus-tcp-api-chart';

@Component({
  selector: 'ax-modbus-tcp-api-page',
  imports: [CHART_PAGE_COMPONENTS, ChartNote, HistoryChart],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component(); as component) {
        <ax-history-chart [define]="chart" [componentId]="componentId" isOnlyChart />
        @if (component.factoryId === 'Controller.Api.ModbusTcp.ReadWrite') {
          <ax-chart-note [texts]="['Edge.Index.Widgets.InfoStorageForCharge', 'Edge.Index.Widgets.InfoStorageForDischarge']" />
        }
      }
    </ax-chart>
  `,
})
export class ModbusTcpApiPage extends AbstractHistoryChartOverview {
  /**
   * The function itself, not its result: it needs the chart's context for the configuration, the
   * component's id and the translation.
   */
  protected readonly chart = modbusTcpApiChart;
}
