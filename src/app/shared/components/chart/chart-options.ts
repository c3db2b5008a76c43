/*
 * Offers up to two toggles in a popover behind a button. The click is stored in a signal that both
 * opens the popover and places it. A toggle writes its value through the model to the parent, then
 * clears the signal, which closes the popover. Dismissing it otherwise clears the signal too, so
 * the next click opens it again.
 */
import { Component, model, signal } from '@angular/core';
import { IonPopover } from '@ionic/angular/ion-popover';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import optionsOutline from 'ionicons-svg/options-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** The button in the head of a chart page that switches phases and total. Only what is bound gets a switch. */
@Component({
  selector: 'ax-chart-options',
  imports: [Icon, IonPopover, IonToggle, TranslatePipe],
  template: `
    <button
      type="button"
      class="icon-button"
      aria-haspopup="true"
      [attr.aria-label]="'Edge.History.OPTIONS' | translate"
      (click)="opening.set($event)"
    >
      <ax-icon name="options-outline" aria-hidden="true" />
    </button>
    <ion-popover
      role="dialog"
      [attr.aria-label]="'Edge.History.OPTIONS' | translate"
      [isOpen]="!!opening()"
      [event]="opening()"
      (didDismiss)="opening.set(null)"
    >
      <ng-template>
        @for (option of options; track option.name) {
          @if (option.isOn() !== undefined) {
            <ion-toggle
              justify="space-between"
              [class.on]="option.isOn()"
              [checked]="option.isOn()"
              (ionChange)="option.isOn.set($event.detail.checked); opening.set(null)"
              >{{ option.name | translate }}</ion-toggle
            >
          }
        }
      </ng-template>
    </ion-popover>
  `,
  styles: `
    ion-toggle {
      padding: var(--ax-space-3) var(--ax-space-4);
    }
    .on {
      background: var(--ax-card-header);
    }
  `,
})
export class ChartOptionsComponent {
  /**
   * Undefined while the parent binds nothing, which leaves the toggle out. False is different: the
   * toggle is shown, switched off.
   */
  readonly showPhases = model<boolean>();
  readonly showTotal = model<boolean>();

  /**
   * Holds the model signals themselves, so setting one here informs the parent. The list has to
   * stand below the two fields, as initializers run from top to bottom.
   */
  protected readonly options = [
    { name: 'General.phases', isOn: this.showPhases },
    { name: 'General.TOTAL', isOn: this.showTotal },
  ];
  /** The tap that opened the popover, which tells it where to stand. */
  protected readonly opening = signal<Event | null>(null);

  constructor() {
    addIcons({ optionsOutline });
  }
}
