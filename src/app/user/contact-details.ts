/*
 * Loads the user's details over the websocket, shows them in a form and saves what was changed. An
 * effect starts the loading whenever a user is there, the connection is online and `isOutdated` is
 * set; the answer fills the draft, the field lists and the name. Leaving the edit mode only sets
 * `isOutdated` again, so discarding and first loading take the same path. Saving closes the edit
 * mode first and opens it again if the change is reported as failed.
 */
import { afterNextRender, Component, computed, effect, ElementRef, inject, Injector, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import businessOutline from 'ionicons-svg/business-outline.svg' with { loader: 'text' };
import idCardOutline from 'ionicons-svg/id-card-outline.svg' with { loader: 'text' };
import pencilOutline from 'ionicons-svg/pencil-outline.svg' with { loader: 'text' };
import saveOutline from 'ionicons-svg/save-outline.svg' with { loader: 'text' };
import { settings } from '@environments/settings';
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { Draft } from '@shared/components/form/draft';
import { FormlyFieldWithLoadingAnimationComponent } from '@shared/components/form/form-skeleton';
import { type PersonField, personFields } from '@shared/components/form/person-fields';
import { GetUserInformationRequest, SetUserInformationRequest } from '@shared/jsonrpc/backend';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import { ChangeReporter } from '@shared/service/change-reporter';
import { UserService } from '@shared/service/user.service';
import { Websocket } from '@shared/connection/websocket';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { COMPANY_FIELD, CONTACT_FIELDS, type ContactModel, NAME_FIELDS, toModel, toUser, UNKNOWN } from './contact-model';
import { addIcons, Icon } from '@shared/components/icon/icon';

/**
 * Compared with the user's id as exact text.
 */
const HIDDEN_CONTACT_DETAILS_LOGINS = [settings.demoUsername, ...settings.hiddenContactDetailsLogins];

/** What the Backend knows of the user. Private users may correct everything but their name, users of a company their name alone. */
@Component({
  selector: 'ax-contact-details',
  imports: [FlatWidgetComponent, FormlyFieldWithLoadingAnimationComponent, IonButton, Icon, TranslatePipe],
  templateUrl: './contact-details.html',
  styleUrl: './contact-details.css',
})
export class ContactDetails {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateService);
  private readonly websocket = inject(Websocket);
  private readonly user = inject(UserService).currentUser;
  private readonly changes = inject(ChangeReporter);

  /** First and last name, once they are known. */
  readonly name = signal('');

  /**
   * True as well while there is no user, since a missing id counts as allowed.
   */
  protected readonly isAllowedToSeeUserDetails = computed(() => this.isUserAllowedToSeeContactDetails(this.user()?.id));
  protected readonly showInformation = signal(false);
  /**
   * Null before the first answer and when the Backend doesn't tell the details; `model` then falls
   * back to the very object `UNKNOWN`.
   */
  private readonly draft = signal<Draft<ContactModel> | null>(null);
  protected readonly model = computed(() => this.draft()?.model() ?? UNKNOWN);
  protected readonly form = signal(new FormGroup({}));
  /**
   * Starts as true, which triggers the first loading.
   */
  protected readonly isOutdated = signal(true);
  protected readonly isDirty = signal(false);
  protected readonly isEditModeDisabled = signal(true);
  /**
   * `fieldsOf` uses `translate` during initialization, so that field has to stand further up.
   */
  protected readonly userInformationFields = signal(this.fieldsOf(CONTACT_FIELDS));
  protected readonly companyInformationFields = signal(this.fieldsOf([]));
  /**
   * One group for all loads, unlike `form`. Its changes don't count for `isDirty`.
   */
  protected readonly companyForm = new FormGroup({});

  constructor() {
    addIcons({ businessOutline, idCardOutline, pencilOutline, saveOutline });
    effect(() => {
      if (this.user() && this.websocket.status === 'online' && this.isOutdated()) {
        void this.updateUserInformation();
      }
    });
  }

  /** The Backend doesn't tell the details. Saving would replace them with empty texts. */
  protected isUnknown(): boolean {
    // Compares by identity: details that are all empty but were told by the Backend are not
    // unknown.
    return this.showInformation() && this.model() === UNKNOWN;
  }

  protected enableAndDisableEditMode({ detail: clicks }: MouseEvent): void {
    // Leaving the edit mode discards the changes: the entries come anew.
    this.isOutdated.set(!this.isEditModeDisabled());
    // Has to follow the line above, which needs the mode from before the switch. On entering, that
    // line clears `isOutdated`, so no reload replaces the form during the edit.
    this.setEditMode(this.isEditModeDisabled());
    // A click by key has a `detail` of 0. The mode is read anew here and is already the switched
    // one.
    if (clicks === 0 && !this.isEditModeDisabled()) {
      // The button is switched off. The keyboard goes on in the first field, once that can be edited.
      afterNextRender(() => setTimeout(() => this.element.querySelector('input')?.focus()), { injector: this.injector });
    }
  }

  /**
   * Needs a draft, so it must not run while the details are unknown.
   */
  protected readonly applyChanges = oneAtATime(async () => {
    // Not awaited yet: the form closes below while the request is still under way.
    const change = this.draft()!.save(
      () => this.readModel(),
      async wanted => {
        await this.websocket.sendRequest(new SetUserInformationRequest({ user: toUser(wanted) }));
        return wanted;
      },
    );
    // Held in a constant, so that both marks reach the same group even if the signal gets another
    // one during the wait.
    const form = this.form();
    this.setEditMode(false);
    form.markAsPristine();
    if (await this.changes.report(change)) {
      this.showName();
    } else {
      // Opens the fields for another attempt. Marking the form as dirty sets `isDirty` too,
      // through the subscription to its events.
      this.setEditMode(true);
      form.markAsDirty();
    }
  });

  private async updateUserInformation(): Promise<void> {
    // On null everything stays as it is, `isOutdated` included, so the effect can ask again.
    const model = await this.getUserInformation();
    if (!model) {
      return;
    }
    // A new group for each load carries over neither controls nor marks of the last one. The
    // subscription comes before the group is shown, so no event is missed.
    const form = new FormGroup({});
    form.events.subscribe(() => this.isDirty.set(form.dirty));
    // Cleared only after an answer. Details that stay unknown clear it too, else the effect would
    // ask without end.
    this.isOutdated.set(false);
    this.isDirty.set(false);
    this.form.set(form);
    this.draft.set(model === UNKNOWN ? null : new Draft(model));
    // With a company, the name goes into the first list and everything else into the second.
    // Without one, the contact fields fill the first list and the second is empty.
    this.userInformationFields.set(this.fieldsOf(model.companyName ? NAME_FIELDS : CONTACT_FIELDS));
    this.companyInformationFields.set(this.fieldsOf(model.companyName ? [COMPANY_FIELD, ...CONTACT_FIELDS] : []));
    this.showInformation.set(true);
    this.showName();
  }

  /** None if the connection breaks: the next one asks again. */
  private async getUserInformation(): Promise<ContactModel | null> {
    try {
      // The `await` is needed: without it, a rejection would pass by the catch below.
      return await this.readModel();
    } catch (failure) {
      return failure instanceof ConnectionLostError ? null : UNKNOWN;
    }
  }

  /**
   * Serves both the loading and the draft's save. An answer without an address makes `toModel`
   * throw, which counts as unknown when loading.
   */
  private async readModel(): Promise<ContactModel> {
    return toModel((await this.websocket.sendRequest(new GetUserInformationRequest())).result.user);
  }

  private setEditMode(isEnabled: boolean): void {
    this.isEditModeDisabled.set(!isEnabled);
    // Only the first list is switched, so company and contact fields of company users stay locked.
    // The props are changed in place; the array in the signal remains the same.
    this.userInformationFields().forEach(({ props }) => (props!.disabled = !isEnabled));
  }

  private showName(): void {
    // An empty part is dropped, so a lone last name gets no space in front, and unknown details
    // give an empty name.
    const { firstname, lastname } = this.model();
    this.name.set([firstname, lastname].filter(Boolean).join(' '));
  }

  /**
   * Makes new objects with new props, so that switching the edit mode never touches the shared
   * field constants.
   */
  private fieldsOf(fields: readonly PersonField[]) {
    return personFields(
      this.translate,
      fields.map(field => ({ ...field, props: { disabled: true } })),
    );
  }

  private isUserAllowedToSeeContactDetails(id: string | undefined): boolean {
    return !id || !HIDDEN_CONTACT_DETAILS_LOGINS.includes(id);
  }
}
