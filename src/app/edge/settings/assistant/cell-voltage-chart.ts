/*
 * Draws whatever chart definition its parent passes in: the inherited history chart asks for it
 * through `getChartData`, and the template shows the resulting state below the date picker.
 */
import { Component, input } from '@angular/core';
import { AbstractHistoryChart, ChartView } from '@shared/components/chart/abstract-history-chart';
import type { ChartDefinition } from '@shared/components/chart/chart-definition';
import { PickDateComponent } from '@shared/components/pickdate/pickdate';
import { PeriodString } from '@shared/type/period';

/** The voltages of cells between their limits, below the choice of the day or the week. */
@Component({
  selector: 'ax-cell-voltage-chart',
  imports: [ChartView, PickDateComponent],
  template: '<ax-pickdate [historyPeriods]="periods" /><ax-chart-view [state]="state()" />',
  styles: 'ax-pickdate { margin: var(--ax-space-3) -12px; border-radius: var(--ax-radius-inner); }',
})
export class CellVoltageChart extends AbstractHistoryChart {
  readonly definition = input.required<ChartDefinition>();

  protected readonly periods = [PeriodString.DAY, PeriodString.WEEK];

  /**
   * Reads the input on each call instead of keeping a copy, so the answer is the definition that
   * the parent passes at that time.
   */
  protected override getChartData(): ChartDefinition {
    return this.definition();
  }
}
