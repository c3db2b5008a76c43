/*
 * Lets one installed instance be edited in a generated form, saved or deleted. The site's data
 * flows from the `instance` input through `told` into a `Draft`, which holds the user's edits and
 * follows later news. Saving hands the draft two callbacks, `read` for the present state and
 * `write` for the update. Both saving and deleting run through `change`, which shares one busy
 * flag between them and reports failures.
 */
import { afterNextRender, Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Draft } from '@shared/components/form/draft';
import { GeneratedForm } from '@shared/components/form/form';
import { getSiteName } from '@shared/components/footer/display-values';
import { Panel } from '@shared/components/panel/panel';
import { type AppInstance, type AppProperties, DeleteAppInstance, GetAppInstances, UpdateAppInstance } from '@shared/jsonrpc/app-manager';
import { ownEdge } from '@shared/open-site/own-edge';
import { presentAlert } from '@shared/service/present-alert';
import { Waiting } from '../waiting';
import { AppCenter } from './app-center';
import { toModel, toSettings } from './app-form';

/** One instance of an app, to change or to remove. */
@Component({
  selector: 'ax-app-instance',
  imports: [GeneratedForm, IonButton, Panel, ReactiveFormsModule, TranslatePipe, Waiting],
  template: `
    <ax-panel [heading]="appName()" [note]="stored().alias === appName() ? null : stored().alias">
      <form [formGroup]="form" (ngSubmit)="submit()">
        <ax-form [form]="form" [fields]="fields()" [model]="draft().model()" />
        <div class="buttons">
          @if (isBusy()) {
            <ax-waiting place="button" />
          }
          <ion-button class="danger" fill="outline" [disabled]="isBusy()" (click)="submitDelete()">{{
            'Edge.Config.App.deleteApp' | translate
          }}</ion-button>
          <ion-button type="submit" [disabled]="!canUpdate">{{ 'Edge.Config.App.updateApp' | translate }}</ion-button>
        </div>
      </form>
    </ax-panel>
  `,
})
export class AppInstanceCard {
  readonly appName = input.required<string>();
  readonly instance = input.required<AppInstance>();
  readonly fields = input.required<FormlyFieldConfig[]>();

  private readonly center = inject(AppCenter);
  private readonly alerts = inject(AlertController);
  private readonly edge = ownEdge();
  private readonly translate = inject(TranslateService);

  /** What the site has told last. */
  private readonly told = computed(() => this.instance(), { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) });
  /**
   * Runs ahead of `told` after a save, when `write` sets it to the answer, and goes back to
   * following `told` once that changes.
   */
  protected readonly stored = linkedSignal(() => this.told());
  /**
   * `untracked` makes this one draft for the life of the card. Were `told` tracked, each piece of
   * news would build a new draft and drop what the user has typed.
   */
  protected readonly draft = computed(() => new Draft(toModel(untracked(this.told))));
  protected readonly form = new FormGroup({});
  protected readonly isBusy = signal(false);

  constructor() {
    afterNextRender(() => this.draft().begin());
    effect(() => {
      // Read outside `untracked`, so that news from the site is what triggers this effect. What
      // `follow` reads is not.
      const present = toModel(this.told());
      untracked(() => this.draft().follow(present));
    });
  }

  protected get canUpdate(): boolean {
    // The busy check also keeps a second submit from starting while a save or a deletion runs.
    return this.form.dirty && !this.form.invalid && !this.isBusy();
  }

  protected async submit(): Promise<void> {
    if (!this.canUpdate) {
      return;
    }
    // Done before anything is awaited, so that typing during the save marks the form dirty anew.
    this.form.markAsPristine();
    await this.change('Edge.Config.App.failUpdate', async () => {
      const change = this.draft().save(
        () => this.read(),
        wanted => this.write(wanted),
      );
      await change.catch((failure: unknown) => {
        // What the site hasn't taken can be sent again as it stands.
        this.form.markAsDirty();
        // Thrown on so that `change` reports it and the tidying up below is skipped.
        throw failure;
      });
      // What was typed before it was sent went along.
      if (!Object.keys(this.draft().model()).some(name => this.draft().isChanged(name))) {
        // If the draft still holds a change, made too late to be sent, the form stays dirty and
        // the button usable.
        this.form.markAsPristine();
      }
    });
  }

  protected submitDelete(): Promise<void> {
    return presentAlert(this.alerts, this.translate, {
      header: `${this.stored().alias || this.appName()} | ${getSiteName(this.edge)}`,
      subHeader: this.translate.instant('Edge.Config.App.DELETE_CONFIRM_HEADLINE'),
      message: this.translate.instant('Edge.Config.App.DELETE_CONFIRM_DESCRIPTION'),
      buttons: [{ text: this.translate.instant('Edge.Config.App.DELETE_CONFIRM'), handler: () => void this.delete() }],
    });
  }

  private async read(): Promise<AppProperties> {
    // What the site leaves open, the form has filled in. That goes along.
    const [draft, known] = [this.draft(), toModel(this.stored())];
    // Picks what the site's data lacks and the user hasn't touched. If the site stores just IP and
    // the form has put 502 into PORT, PORT is picked.
    const filledIn = Object.entries(draft.model()).filter(([name]) => !(name in known) && !draft.isChanged(name));
    const { instances } = await this.center.ask(new GetAppInstances.Request({ appId: this.center.appId }));
    // An instance missing from the answer is replaced by what was last known of it.
    const present = toModel(instances.find(({ instanceId }) => instanceId === this.instance().instanceId) ?? this.stored());
    // The site's values are spread last and win: should it have a PORT of 503 by now, that
    // replaces the 502 filled in.
    return { ...Object.fromEntries(filledIn), ...present };
  }

  private async write(wanted: AppProperties): Promise<AppProperties> {
    const { instanceId } = this.instance();
    // `toSettings` takes the alias out of the properties again and drops what the form's rules
    // hide for these wanted values.
    const stored = await this.center.ask(new UpdateAppInstance.Request({ instanceId, ...toSettings(this.fields(), wanted) }));
    this.center.tellSuccess('Edge.Config.App.successUpdate', stored);
    // Updates the panel's note and the base for the next `read` at once, without waiting for the
    // `instance` input. A failed request throws before this point and leaves `stored` as it was.
    this.stored.set(stored.instance);
    return toModel(stored.instance);
  }

  private delete(): Promise<void> {
    return this.change('Edge.Config.App.failDelete', async () => {
      await this.center.ask(new DeleteAppInstance.Request({ instanceId: this.instance().instanceId }));
      this.center.tellSuccess('Edge.Config.App.successDelete');
      // Reached just after a successful deletion. A failure leaves the user on the page with the
      // form intact.
      this.center.returnToList();
    });
  }

  private async change(failureKey: string, run: () => Promise<void>): Promise<void> {
    // The question whether to delete takes a double tap for two answers.
    if (this.isBusy()) {
      return;
    }
    // Set with no await since the check above, so two calls can't both get past it.
    this.isBusy.set(true);
    // The failure ends here as a message, so the flag is cleared after success and failure alike,
    // and callers don't see the rejection.
    await run().catch(failure => this.center.tellFailure(failureKey, failure));
    this.isBusy.set(false);
  }
}
