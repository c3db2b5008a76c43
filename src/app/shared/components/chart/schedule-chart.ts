/*
 * Asks a controller for its schedule and turns the entries into a plot. The caller's `draw`
 * supplies the chart type, y axes and datasets, while the time axis, slots and tooltip format are
 * the same for every schedule.
 */
import { Component, input } from '@angular/core';
import { GetScheduleRequest } from '@shared/jsonrpc/component';
import type { Translate } from '@shared/type/translate';
import { getChartHeight } from '@shared/utils/time-of-use-tariff-utils';
import { AbstractChart, CHART_TEMPLATE, ChartView } from './abstract-chart';
import { type Plot, toTimes } from './plot';
import { popupTimeAxis } from './schedule-plot';

export interface ScheduleContext {
  readonly translate: Translate;
  readonly currency: string | null;
  /** Those of the controller. */
  readonly properties: Readonly<Record<string, unknown>>;
}

/** What a chart shows of a schedule. */
export type DrawSchedule<Entry> = (schedule: readonly Entry[], context: ScheduleContext) => Pick<Plot, 'chartType' | 'yAxes' | 'datasets'>;

/** What a controller plans for the coming hours. */
@Component({ selector: 'ax-schedule-chart', imports: [ChartView], template: CHART_TEMPLATE })
export class ScheduleChart<Entry extends { readonly timestamp: string }> extends AbstractChart<readonly Entry[]> {
  /**
   * Its datasets need one value per entry, in the same order: the times are taken from the whole
   * schedule, so an entry left out would shift the later values to wrong hours.
   */
  readonly draw = input.required<DrawSchedule<Entry>>();

  protected override async loadChart(): Promise<readonly Entry[]> {
    return (await this.edge.askComponent(this.service.websocket, this.componentId() ?? '', new GetScheduleRequest<Entry>())).schedule;
  }

  /**
   * What `draw` returns is spread first, so the fields after it win. Properties are an empty
   * object while there is no component, so `draw` has to cope with absent ones.
   */
  protected override toPlot(schedule: readonly Entry[]): Plot {
    const context = { translate: this.translate, currency: this.config.currency, properties: this.component()?.properties ?? {} };
    return {
      ...this.draw()(schedule, context),
      hasSlots: true,
      xAxis: popupTimeAxis(toTimes(schedule.map(({ timestamp }) => timestamp))),
      tooltip: { formatNumber: '1.0-2' },
    };
  }

  protected override getChartHeight(): number {
    return getChartHeight(this.service.isSmartphoneResolution());
  }
}
