/*
 * Shows a form for each installed instance of an app, filled with the settings that instance has.
 * A load asks for the instances first and then for the app's assistant, and combines the two into
 * entries. Loads are repeated, and each one looks at the entries of the former to carry their
 * forms over, so that input isn't lost.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type PreparedField, setInitialModel } from '@shared/components/form/prepare';
import { type AppInstance, GetAppAssistant, GetAppInstances } from '@shared/jsonrpc/app-manager';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { AppCenter } from './app-center';
import { postprocess, toModel } from './app-form';
import { AppInstanceCard } from './app-instance';

interface InstanceEntry {
  readonly appName: string;
  readonly instance: AppInstance;
  readonly fields: PreparedField[];
}

/** The installed instances of one app, each with a form of its own. */
@Component({
  selector: 'ax-update-app',
  imports: [AppInstanceCard, SettingsPage, TranslatePipe],
  providers: [AppCenter],
  template: `
    <ax-settings-page [loading]="instances">
      @for (entry of instances.value(); track entry.instance.instanceId) {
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

  protected readonly instances: Loading<InstanceEntry[]> = new Loading(() => this.load(), { isRenewed: true });

  private async load(): Promise<InstanceEntry[]> {
    const { center, appId } = this;
    const { instances } = await center.worded(center.ask(new GetAppInstances.Request({ appId })), `App-Instances for [${appId}]`);
    return center.worded(this.withForms(instances), `App Assistant for [${appId}]`);
  }

  /** The user may be typing in a form that is there already. */
  private async withForms(instances: AppInstance[]): Promise<InstanceEntry[]> {
    const assistant = await this.center.ask(new GetAppAssistant.Request({ appId: this.appId }));
    // On the first load there is no former value, and `new Map(undefined)` is simply empty.
    const known = new Map(this.instances.value()?.map(({ instance, fields }) => [instance.instanceId, fields]));
    return instances.map(instance => {
      // Called anew for each instance, so that no two forms are built from the result of one call.
      const { name, fields } = postprocess(assistant);
      // With a form for instance a on the page and b newly installed, a keeps its fields and b
      // gets new ones filled from its settings. The `instance` is the new record in both cases, so
      // a kept form may stand beside newer data.
      return { appName: name, instance, fields: known.get(instance.instanceId) ?? setInitialModel(fields, toModel(instance)) };
    });
  }
}
