import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import helpOutline from 'ionicons-svg/help-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { StateComponent } from '@shared/components/line/state';
import type { ShownState } from '@shared/type/state';

/** What a load is doing, on its card or in its popup. */
@Component({
  selector: 'ax-state-line',
  imports: [Icon, StateComponent, TranslatePipe],
  template: `
    <div class="line">
      <span>{{ 'General.state' | translate }}</span>
      @if (state() === undefined) {
        <ax-icon name="help-outline" role="img" [attr.aria-label]="'General.noValue' | translate" />
      } @else if (state(); as state) {
        <ax-state [state]="state" />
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
  /** A question mark stands for a state that nobody knows, nothing for one that has no words. */
  readonly state = input.required<ShownState | null | undefined>();

  constructor() {
    addIcons({ helpOutline });
  }
}
