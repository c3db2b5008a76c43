/*
 * Shows the details of one producer or of the whole production, as getProductionDetails describes
 * them.
 */
import { Component } from '@angular/core';
import { CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { type Details, DETAILS_TEMPLATE, DetailsPage } from '../../details-page';
import { getProductionDetails } from './production-chart';

@Component({ selector: 'ax-production-details-page', imports: [CHART_PAGE_COMPONENTS, HistoryChart], template: DETAILS_TEMPLATE })
export class ProductionDetailsPage extends DetailsPage {
  /**
   * Null is passed on for a component without production details.
   */
  protected override getDetails(component: EdgeComponent): Details | null {
    return getProductionDetails(this.config, component, this.translate);
  }
}
