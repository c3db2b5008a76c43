/*
 * Asks the site for an app's form, shows it, and sends what was filled in as a request for a new
 * instance. The request goes through the shared Installations, which outlives this page, so an
 * installation begun elsewhere blocks the button here as well. Leaving for the list hangs on the
 * `ended` event and not on the answer to `submit()`. The form's dirty flag decides whether that
 * event may close the page.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { GeneratedForm } from '@shared/components/form/form';
import { setInitialModel } from '@shared/components/form/prepare';
import { Panel } from '@shared/components/panel/panel';
import { AddAppInstance, GetAppAssistant } from '@shared/jsonrpc/app-manager';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { AppCenter } from './app-center';
import { postprocess, toSettings } from './app-form';
import { Installations } from './installations';
import { ownInstallation } from './own-installation';

/** Installs an app with the form that the site describes for it. */
@Component({
  selector: 'ax-install-app',
  imports: [GeneratedForm, IonButton, Panel, ReactiveFormsModule, SettingsPage, TranslatePipe, Waiting],
  providers: [AppCenter],
  template: `
    <ax-settings-page [loading]="assistant">
      @if (assistant.value(); as assistant) {
        <ax-panel [heading]="assistant.name">
          <form [formGroup]="form" (ngSubmit)="submit()">
            <ax-form [form]="form" [fields]="assistant.fields" [model]="model" />
            <div class="buttons">
              @if (installation.isWaiting()) {
                <ax-waiting place="button" />
              }
              <ion-button type="submit" [disabled]="form.invalid || isBusy()">{{ installation.buttonKey() | translate }}</ion-button>
            </div>
          </form>
        </ax-panel>
      }
    </ax-settings-page>
  `,
})
export class InstallAppComponent {
  private readonly center = inject(AppCenter);
  private readonly appId = this.center.appId;

  protected readonly assistant = new Loading(() => this.center.worded(this.loadAssistant(), `App Assistant for [${this.appId}]`));
  protected readonly form = new FormGroup({});
  /**
   * The generated form works on this very object and `submit()` reads the settings from it, so it
   * has to stay the same object for the life of the page.
   */
  protected readonly model = {};
  private readonly installations = inject(Installations);
  /**
   * Has to be called while the component is being constructed, because it injects services. It
   * also takes up an installation of this app that a reload has cut off.
   */
  protected readonly installation = ownInstallation(this.center);

  /** Until the page has gone, a further tap would install a second instance. */
  protected readonly isBusy = computed(() => this.installation.isRunning() || this.center.isDone());

  /**
   * Serves two cases: a lost answer, after which `install()` goes on searching for the end, and a
   * final failure caught in `submit()`.
   */
  private readonly tellFailure = (failure: unknown) => this.center.tellFailure('Edge.Config.App.failInstall', failure);

  constructor() {
    const { edge } = this.center;
    // Also one that was begun on a former page. What has been typed since is for a further instance.
    this.installations.ended
      .pipe(
        filter(ended => ended.edge === edge && ended.appId === this.appId && !this.form.dirty),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.center.returnToList());
  }

  protected async submit(): Promise<void> {
    const assistant = this.assistant.value();
    // The enter key submits too.
    if (!assistant || this.form.invalid || this.isBusy()) {
      return;
    }
    const request = new AddAppInstance.Request({ appId: this.appId, ...toSettings(assistant.fields, this.model) });
    // Has to come before `install()`, which sends `ended` before it returns: a form still dirty
    // would hold the page open. Whatever is typed from here on makes it dirty again.
    this.form.markAsPristine();
    try {
      const outcome = await this.installations.install(this.center.edge, request, this.tellFailure);
      // An object is the stored instance from the site's answer. The words 'found' and 'missing'
      // come from a search after a lost answer, which `onLost` has already told of.
      if (typeof outcome === 'object') {
        this.center.tellSuccess('Edge.Config.App.successInstall', outcome);
      }
    } catch (failure) {
      // The input is still unsent, so it has to count as typed again; otherwise the end of another
      // installation of this app would close the page over it.
      this.form.markAsDirty();
      this.tellFailure(failure);
    }
  }

  private async loadAssistant() {
    const { name, fields } = postprocess(await this.center.ask(new GetAppAssistant.Request({ appId: this.appId })));
    return { name, fields: setInitialModel(fields, {}) };
  }
}
