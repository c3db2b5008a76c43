import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import helpOutline from 'ionicons-svg/help-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { OFF_STATES } from '@shared/components/line/abstract-line';

/** What a load is doing, on its card or in its popup. */
@Component({
  selector: 'ax-state-line',
  imports: [Icon, TranslatePipe],
  template: `
    <div class="line">
      <span>{{ 'General.state' | translate }}</span>
      @if (state() === undefined) {
        <ax-icon name="help-outline" role="img" [attr.aria-label]="'General.noValue' | translate" />
      } @else if (state(); as state) {
        <span class="value pill" [class.off]="offStates.includes(state)">{{ state | translate }}</span>
      }
    </div>
  `,
  styles: `
    ax-icon {
      align-self: center;
      font-size: 20px;
    }
  `,
})
export class StateLineComponent {
  /** The key of its text. A question mark stands for a state that nobody knows. */
  readonly state = input.required<string | undefined>();

  protected readonly offStates = OFF_STATES;

  constructor() {
    addIcons({ helpOutline });
  }
}
