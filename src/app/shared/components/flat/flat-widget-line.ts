import { Component, input } from '@angular/core';
import { AbstractFlatWidgetLine } from './abstract-flat-widget-line';

@Component({
  selector: 'ax-flat-widget-line',
  template: `
    @if (show()) {
      <div class="line">
        <span [style.width.%]="leftColumnWidth()">{{ displayName() }}</span>
        <span class="value" [class.idle]="isIdle()" [class.flows]="flows()" [class.pill]="isState()" [class.off]="isOff()"
          >{{ displayValue() }}<ng-content
        /></span>
      </div>
    }
  `,
})
export class FlatWidgetLineComponent extends AbstractFlatWidgetLine {
  readonly leftColumnWidth = input<number>();
  /** Marks the power that the card is about with a dot in the colour of its source. */
  readonly flows = input(false);
}
