import { Component, computed } from '@angular/core';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import { AbstractFlatWidgetLine } from './abstract-flat-widget-line';

@Component({
  selector: 'ax-flat-widget-percentagebar',
  imports: [UnitvaluePipe],
  template: `
    <svg class="percent">
      <rect class="track" />
      @if (displayPercent()) {
        <rect class="fill" [attr.width]="displayPercent() + '%'" />
      }
      <text x="50%" y="11">{{ displayPercent() | unitvalue: '%' }}</text>
      <ng-content />
    </svg>
  `,
})
export class FlatWidgetPercentagebarComponent extends AbstractFlatWidgetLine {
  protected readonly displayPercent = computed(() => {
    const value = Math.round(parseFloat(String(this.displayValue())));
    return Number.isNaN(value) ? null : value;
  });
}
