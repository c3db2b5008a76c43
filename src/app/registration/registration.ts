/*
 * Shows a link-like button that opens the registration form in a popup.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { popup } from '@shared/components/modal/popup';

/** The way to an account for whoever has none yet. */
@Component({
  selector: 'ax-registration',
  imports: [TranslatePipe],
  template: `<button type="button" class="link" (click)="presentModal()">{{ 'Register.createUser' | translate }}</button>`,
  styles: `
    button {
      min-height: var(--ax-touch);
    }
  `,
})
export class RegistrationComponent {
  /**
   * The import sits inside a function, so the form's code isn't loaded together with this button.
   */
  protected readonly presentModal = popup(() => import('./registration-modal'));
}
