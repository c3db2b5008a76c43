import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { setInitialModel } from '@shared/components/form/prepare';
import { type AppInstance, GetAppAssistant, GetAppInstances } from '@shared/jsonrpc/app-manager';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { AppCenter } from './app-center';
import { postprocess, toModel } from './app-form';
import { AppInstanceCard } from './app-instance';

/** The installed instances of one app, each with a form of its own. */
@Component({
  selector: 'ax-update-app',
  imports: [AppInstanceCard, SettingsPage, TranslatePipe],
  providers: [AppCenter],
  template: `
    <ax-settings-page [loading]="instances">
      @for (entry of instances.value(); track entry) {
        <ax-app-instance [appName]="entry.appName" [instance]="entry.instance" [fields]="entry.fields" />
      } @empty {
        @if (instances.value()) {
          <p class="state" role="status">{{ 'General.NOTHING_FOUND' | translate }}</p>
        }
      }
    </ax-settings-page>
  `,
})
export class UpdateAppComponent {
  private readonly center = inject(AppCenter);
  private readonly appId = this.center.appId;

  protected readonly instances = new Loading(async () => {
    const { center, appId } = this;
    const { instances } = await center.worded(center.ask(new GetAppInstances.Request({ appId })), `App-Instances for [${appId}]`);
    return center.worded(this.withForms(instances), `App Assistant for [${appId}]`);
  });

  private async withForms(instances: AppInstance[]) {
    const assistant = await this.center.ask(new GetAppAssistant.Request({ appId: this.appId }));
    return instances.map(instance => {
      const { name, fields } = postprocess(assistant);
      return { appName: name, instance, fields: setInitialModel(fields, toModel(instance)) };
    });
  }
}
