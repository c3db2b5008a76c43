/*
 * Shows the registration form for the chosen role and sends the finished account to the Backend.
 * The role decides which fields and boxes are drawn and which role is sent. Submitting goes
 * through the browser's own validation, then the comparison of the repeated entries, then the
 * request. Each of these steps can end it early and leaves the popup open with what was typed.
 * Success alone closes it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IonModalToken } from 'ionic-common/providers/angular-delegate';
import caretDownOutline from 'ionicons-svg/caret-down-outline.svg' with { loader: 'text' };
import logInOutline from 'ionicons-svg/log-in-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { ModalComponent } from '@shared/components/modal/modal';
import { RegisterUserRequest } from '@shared/jsonrpc/backend';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { COUNTRY_OPTIONS } from '@shared/type/country';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { type Entries, findContradiction, newUser, REGISTRATION_FORMS, type RegistrationRole } from './new-user';

/** Creates an account at the Backend. Whether and when it can be used is the Backend's business. */
@Component({
  selector: 'ax-registration-modal',
  imports: [Icon, IonButton, IonLabel, IonSegment, IonSegmentButton, MarkedText, ModalComponent, TranslatePipe],
  templateUrl: './registration-modal.html',
  styleUrl: './registration-modal.css',
})
export default class RegistrationModalComponent {
  protected readonly activeSegment = signal<RegistrationRole>('installer');
  protected readonly fields = computed(() => REGISTRATION_FORMS[this.activeSegment()]);
  protected readonly countries = COUNTRY_OPTIONS(inject(TranslateService));
  protected readonly addresses = { termsUrl: settings.termsUrl, privacyUrl: settings.privacyUrl };

  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly popup = inject(IonModalToken);

  constructor() {
    addIcons({ caretDownOutline, logInOutline });
    // Whoever taps beside it wants to close the keyboard, and keep what he has typed.
    this.popup.backdropDismiss = false;
  }

  /** What was entered for one role is not taken for the other. */
  protected updateRegistrationForm(role: unknown, form: HTMLFormElement): void {
    // The signal redraws the form later, so the reset still meets the fields of the former role.
    // Fields common to both roles are thereby emptied as well.
    this.activeSegment.set(role as RegistrationRole);
    form.reset();
  }

  protected readonly register = oneAtATime(async (form: HTMLFormElement) => {
    // Has to come first: findContradiction would accept two empty passwords as equal, and newUser
    // expects the fields to be there.
    if (!form.checkValidity()) {
      this.service.refuse('Register.errors.requiredFields');
      // Takes the user to the first field that the browser objects to, which may be out of view in
      // a long form.
      form.querySelector<HTMLElement>(':invalid')?.focus();
      return;
    }
    // FormData takes in named controls only and omits unticked boxes, which newUser relies on for
    // the newsletter.
    const entries = Object.fromEntries(new FormData(form)) as Entries;
    const contradiction = findContradiction(entries);
    if (contradiction) {
      this.service.refuse(contradiction);
      return;
    }
    try {
      const user = newUser(entries, this.activeSegment());
      await this.service.websocket.sendRequest(new RegisterUserRequest({ user, oem: environment.theme }));
    } catch (failure) {
      // Returning here skips the success message and the closing, so the user can correct the
      // entries and try again.
      this.changes.tellFailedChange(failure, reason => reason);
      return;
    }
    // Not awaited, so the popup closes without waiting for the message.
    void this.service.toast(this.service.translate.instant('Register.success'), 'success');
    await this.popup.dismiss();
  });
}
