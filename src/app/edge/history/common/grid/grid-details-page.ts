/*
 * Shows the details of the component it is given, with the content supplied by getGridDetails.
 */
import { Component } from '@angular/core';
import { CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { type Details, DETAILS_TEMPLATE, DetailsPage } from '../../details-page';
import { DAY_OR_WEEK } from '../../phase-accurate';
import { getGridDetails } from './grid-chart';

@Component({ selector: 'ax-grid-details-page', imports: [CHART_PAGE_COMPONENTS, HistoryChart], template: DETAILS_TEMPLATE })
export class GridDetailsPage extends DetailsPage {
  /**
   * Matches the overview, which offers its buttons to this kind of page only for a day or a week.
   */
  protected override readonly periods = DAY_OR_WEEK;

  protected override getDetails(component: EdgeComponent): Details | null {
    return getGridDetails(this.config, component, this.translate);
  }
}
