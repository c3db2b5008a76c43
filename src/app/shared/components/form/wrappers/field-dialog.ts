/*
 * Draws a heading, a close button and the cancel and OK buttons around projected content, and
 * closes the open modal through Ionic's `ModalController`. Cancel and the close button dismiss
 * without data, while OK passes on what `result()` holds at the click. Whoever opened the modal
 * tells the two apart by whether data came back.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** The frame of a dialog that a field opens. It closes with its result, or with nothing. */
@Component({
  selector: 'ax-field-dialog',
  imports: [Icon, IonButton, TranslatePipe],
  template: `
    <header class="popup-head">
      <h1>{{ heading() }}</h1>
      <button type="button" class="icon-button" [attr.aria-label]="'General.CLOSE' | translate" (click)="modals.dismiss()">
        <ax-icon name="close-outline" />
      </button>
    </header>
    <div class="popup-body"><ng-content /></div>
    <footer class="buttons">
      <ion-button fill="outline" (click)="modals.dismiss()">
        <span class="answer">{{ 'General.cancel' | translate }}</span>
      </ion-button>
      <ion-button [disabled]="!isValid()" (click)="modals.dismiss(result())">
        <span class="answer">{{ 'General.ok' | translate }}</span>
      </ion-button>
    </footer>
  `,
  styles: `
    :host {
      display: contents;
    }
    .popup-body {
      padding-bottom: var(--ax-space-3);
    }
    footer {
      padding: var(--ax-space-2) var(--ax-space-4);
      border-top: 1px solid var(--ax-line);
    }
  `,
})
export class FieldDialog {
  readonly heading = input.required<string>();
  /**
   * An object rather than a bare value, so that an answer is truthy even if what it carries is 0,
   * false or empty.
   */
  readonly result = input.required<object>();
  /**
   * Disables only OK; the two ways to cancel stay open. Unbound, it leaves OK enabled.
   */
  readonly isValid = input(true);

  protected readonly modals = inject(ModalController);

  constructor() {
    addIcons({ closeOutline });
  }
}
