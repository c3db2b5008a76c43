/*
 * Turns a state value into a coloured icon, with its meaning as text in an `unseen` element.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { STATES } from './states';
import { Icon } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-state-badge',
  imports: [Icon, TranslatePipe],
  template: `
    @if (look(); as look) {
      <span class="badge {{ look.look }}">
        <ax-icon [name]="look.icon" aria-hidden="true" />
        <span class="unseen">{{ look.text | translate }}</span>
      </span>
    }
  `,
})
export class StateBadge {
  readonly state = input.required<unknown>();
  /**
   * The value is the index: 2 gives the warning. Null or 4 finds no entry, and no badge appears.
   */
  protected readonly look = computed(() => STATES[this.state() as number]);
}
