import { Component, input } from '@angular/core';
import { UnitvaluePipe } from '@shared/pipe/unitvalue.pipe';
import type { Value } from '@shared/type/value';

/** A bar filled to a percentage, with the figure across it, for any place outside the cards. */
@Component({
  selector: 'ax-percentagebar',
  imports: [UnitvaluePipe],
  template: `
    <svg>
      <rect width="100%" height="20" rx="5" />
      @if (value()) {
        <rect class="fill" x="1" y="2" height="16" rx="5" [attr.width]="value() + '%'" />
      }
      <text x="50%" y="58%">{{ value() | unitvalue: '%' }}</text>
    </svg>
  `,
  styles: `
    svg {
      display: block;
      width: 100%;
      height: 20px;
    }
    /* the same in both themes: the figure needs a light ground */
    rect {
      fill: #f4f4f4;
    }
    .fill {
      fill: var(--ion-color-primary);
    }
    text {
      fill: var(--ion-color-secondary);
      font-weight: 500;
      text-anchor: middle;
      dominant-baseline: middle;
    }
  `,
})
export class PercentageBarComponent {
  readonly value = input.required<Value>();
}
