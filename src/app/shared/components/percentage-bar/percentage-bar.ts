import { Component, input } from '@angular/core';
import { UnitvaluePipe } from '../../pipe/unitvalue.pipe';
import type { Value } from '../../type/value';

/** A bar filled to a percentage, with the figure across it. */
@Component({
  selector: 'ax-percentagebar',
  imports: [UnitvaluePipe],
  template: `
    <svg class="percent">
      <rect class="track" />
      @if (value()) {
        <rect class="fill" [attr.width]="value() + '%'" />
      }
      <text x="50%" y="11">{{ value() | unitvalue: '%' }}</text>
    </svg>
  `,
})
export class PercentageBarComponent {
  readonly value = input.required<Value>();
}
