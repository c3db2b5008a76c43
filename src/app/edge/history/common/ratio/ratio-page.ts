import { Component } from '@angular/core';
import { CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { RatioChart } from './ratio-chart';
import { AUTARCHY, SELF_CONSUMPTION } from './ratios';

const TEMPLATE = '<ax-chart [title]="ratio.title | translate"><ax-ratio-chart [ratio]="ratio" isOnlyChart /></ax-chart>';

@Component({ selector: 'ax-autarchy-page', imports: [CHART_PAGE_COMPONENTS, RatioChart], template: TEMPLATE })
export class AutarchyPage {
  protected readonly ratio = AUTARCHY;
}

@Component({ selector: 'ax-selfconsumption-page', imports: [CHART_PAGE_COMPONENTS, RatioChart], template: TEMPLATE })
export class SelfconsumptionPage {
  protected readonly ratio = SELF_CONSUMPTION;
}
