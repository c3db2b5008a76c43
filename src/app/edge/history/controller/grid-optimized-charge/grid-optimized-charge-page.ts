/*
 * Shows the two charts of a grid-optimized charge controller, one for the charge and one for the
 * sale to the grid, each followed by a note with its description. The class adds nothing to its
 * base, so the template holds all that is special here. Charts and notes wait for component(), and
 * both charts get the page's component id.
 */
import { Component } from '@angular/core';
import { AbstractHistoryChartOverview, CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { ChartNote } from '../../chart-note';
import { GridOptimizedChargeChartComponent, SellToGridLimitChartComponent } from './grid-optimized-charge-charts';

@Component({
  selector: 'ax-grid-optimized-charge-page',
  imports: [CHART_PAGE_COMPONENTS, ChartNote, GridOptimizedChargeChartComponent, SellToGridLimitChartComponent],
  template: `
    <ax-chart [title]="component()?.alias" [isUnknown]="isUnknown()">
      @if (component()) {
        <ax-grid-optimized-charge-chart [componentId]="componentId" [chartTitle]="'General.CHARGE' | translate" />
        <ax-chart-note [texts]="['Edge.Index.Widgets.GridOptimizedCharge.History.priorityDescription']" />
        <ax-sell-to-grid-limit-chart [componentId]="componentId" [chartTitle]="'General.gridSell' | translate" />
        <ax-chart-note [texts]="['Edge.Index.Widgets.GridOptimizedCharge.History.batteryChargeGridLimitDescription']" />
      }
    </ax-chart>
  `,
})
export class GridOptimizedChargePage extends AbstractHistoryChartOverview {}
