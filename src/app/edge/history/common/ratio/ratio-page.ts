/*
 * Two pages, one for autarchy and one for self-consumption, share a template and differ only in
 * their ratio: it gives the card its title, and ratioChart turns it into the definition that the
 * history chart draws.
 */
import { Component } from '@angular/core';
import { CHART_PAGE_COMPONENTS } from '@shared/components/chart/chart-page';
import { HistoryChart } from '@shared/components/chart/history-chart';
import { AUTARCHY, ratioChart, SELF_CONSUMPTION } from './ratios';

/**
 * Reads `ratio` and `chart`, so a page that uses it needs both.
 */
const TEMPLATE = '<ax-chart [title]="ratio.title | translate"><ax-history-chart [define]="chart" isOnlyChart /></ax-chart>';

@Component({ selector: 'ax-autarchy-page', imports: [CHART_PAGE_COMPONENTS, HistoryChart], template: TEMPLATE })
export class AutarchyPage {
  protected readonly ratio = AUTARCHY;
  protected readonly chart = ratioChart(AUTARCHY);
}

@Component({ selector: 'ax-selfconsumption-page', imports: [CHART_PAGE_COMPONENTS, HistoryChart], template: TEMPLATE })
export class SelfconsumptionPage {
  protected readonly ratio = SELF_CONSUMPTION;
  protected readonly chart = ratioChart(SELF_CONSUMPTION);
}
