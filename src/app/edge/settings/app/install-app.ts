import { Component, effect, inject, signal, untracked } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { GeneratedForm } from '@shared/components/form/form';
import { Panel } from '@shared/components/panel/panel';
import { AddAppInstance, GetAppAssistant, GetAppInstances } from '@shared/jsonrpc/app-manager';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import { Websocket } from '@shared/connection/websocket';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { AppCenter } from './app-center';
import { fieldsOf, toSettings } from './app-form';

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
              @if (state() !== 'ready') {
                <ax-waiting place="button" />
              }
              <ion-button type="submit" [disabled]="form.invalid || state() !== 'ready'">
                {{ 'Edge.Config.App.createApp' | translate }}
              </ion-button>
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

  protected readonly assistant = new Loading(() => this.center.told(this.loadAssistant(), `App Assistant for [${this.appId}]`));
  protected readonly form = new FormGroup({});
  protected readonly model = {};
  /** Uncertain: the connection broke before the answer. */
  protected readonly state = signal<'ready' | 'installing' | 'uncertain'>('ready');

  constructor() {
    const websocket = inject(Websocket);
    effect(() => {
      if (this.state() === 'uncertain' && websocket.status === 'online') {
        untracked(() => void this.findOut());
      }
    });
  }

  protected async submit(): Promise<void> {
    // The enter key submits too.
    if (this.form.invalid || this.state() !== 'ready') {
      return;
    }
    this.state.set('installing');
    try {
      const stored = await this.center.ask(new AddAppInstance.Request({ appId: this.appId, ...toSettings(this.form.value) }));
      this.center.tellSuccess('Edge.Config.App.successInstall', stored);
      this.center.returnToList();
    } catch (failure) {
      this.center.tellFailure('Edge.Config.App.failInstall', failure);
      this.state.set(failure instanceof ConnectionLostError ? 'uncertain' : 'ready');
    }
  }

  private async loadAssistant() {
    const assistant = await this.center.ask(new GetAppAssistant.Request({ appId: this.appId }));
    return { name: assistant.name, fields: fieldsOf(assistant) };
  }

  /** A second try is safe only where there is no instance at all. Otherwise the list shows what the site has now. */
  private async findOut(): Promise<void> {
    const answer = await this.center.ask(new GetAppInstances.Request({ appId: this.appId })).catch(() => null);
    if (answer?.instances.length === 0) {
      this.state.set('ready');
    } else {
      this.center.returnToList();
    }
  }
}
