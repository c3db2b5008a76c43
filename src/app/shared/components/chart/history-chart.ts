import { Component, input } from '@angular/core';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { Resolution } from '@shared/jsonrpc/history';
import type { Translate } from '@shared/type/translate';
import { AbstractHistoryChart, CHART_TEMPLATE, ChartView } from './abstract-history-chart';
import type { ChartDefinition } from './chart-definition';
import type { ChartType } from './plot';

export interface ChartContext {
  readonly config: EdgeConfig;
  readonly translate: Translate;
  /** Lines for short periods, bars for long ones. */
  readonly chartType: ChartType;
  /** Of the steps that are drawn. */
  readonly resolution: Resolution;
  /** Empty for a chart about the whole site. */
  readonly componentId: string;
}

export type DefineChart = (context: ChartContext) => ChartDefinition;

/** A chart that is its definition alone. */
@Component({ selector: 'ax-history-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class HistoryChart extends AbstractHistoryChart {
  readonly define = input.required<DefineChart>();

  protected override getChartData(chartType: ChartType, resolution: Resolution): ChartDefinition {
    const { config, translate } = this;
    return this.define()({ config, translate, chartType, resolution, componentId: this.componentId() ?? '' });
  }
}
