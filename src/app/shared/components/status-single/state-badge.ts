import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { STATES } from './states';

@Component({
  selector: 'ax-state-badge',
  imports: [IonIcon, TranslatePipe],
  template: `
    @if (look(); as look) {
      <span class="badge {{ look.look }}">
        <ion-icon [name]="look.icon" aria-hidden="true" />
        <span class="unseen">{{ look.text | translate }}</span>
      </span>
    }
  `,
})
export class StateBadge {
  readonly state = input.required<unknown>();
  protected readonly look = computed(() => STATES[this.state() as number]);
}
