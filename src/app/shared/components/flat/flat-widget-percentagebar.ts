/*
 * Draws a line's value as a bar, by reading the number back out of its display text.
 */
import { Component, computed } from '@angular/core';
import { PercentageBarComponent } from '@shared/components/percentage-bar/percentage-bar';
import { AbstractFlatWidgetLine } from './abstract-flat-widget-line';

@Component({
  selector: 'ax-flat-widget-percentagebar',
  imports: [PercentageBarComponent],
  template: `<ax-percentage-bar [value]="displayPercent()"><ng-content /></ax-percentage-bar>`,
})
export class FlatWidgetPercentagebarComponent extends AbstractFlatWidgetLine {
  protected readonly displayPercent = computed(() => {
    // parseFloat stops at the first character that isn't part of a number: '56.7 %' becomes 57. A
    // null turns into the text 'null', then NaN, and ends as null.
    const value = Math.round(parseFloat(String(this.displayValue())));
    return Number.isNaN(value) ? null : value;
  });
}
