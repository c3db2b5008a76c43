import { Component, input } from '@angular/core';
import { StateComponent } from '@shared/components/line/state';
import { AbstractFlatWidgetLine } from './abstract-flat-widget-line';

@Component({
  selector: 'ax-flat-widget-line',
  imports: [StateComponent],
  template: `
    @if (show()) {
      <div class="line">
        <span [style.width.%]="leftColumnWidth()">{{ displayName() }}</span>
        @if (state(); as state) {
          <ax-state [state]="state" />
        } @else {
          <span class="value" [class.idle]="isIdle()" [class.flows]="flows()">{{ displayValue() }}<ng-content /></span>
        }
      </div>
    }
  `,
})
export class FlatWidgetLineComponent extends AbstractFlatWidgetLine {
  readonly leftColumnWidth = input<number>();
  /** Marks the power that the card is about with a dot in the colour of its source. */
  readonly flows = input(false);
}
