import { Component, inject } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import globeOutline from 'ionicons-svg/globe-outline.svg' with { loader: 'text' };
import { Draft } from '@shared/components/form/draft';
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons } from '@shared/components/icon/icon';
import { HelpButtonComponent } from '@shared/components/modal/help-button';
import { Panel } from '@shared/components/panel/panel';
import { HOST, SetNetworkConfigRequest } from '@shared/jsonrpc/host';
import { ChangeReporter } from '@shared/service/change-reporter';
import { ownEdge } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { SettingsPage } from '../settings-page';
import { Waiting } from '../waiting';
import { interfaceFields } from './interface-fields';
import { type GivenInterface, MAIN_ADDRESS, toModel, toSettings } from './interface-model';
import { askForInterfaces, ETH_0, readInterfaces } from './read-interfaces';

const NO_ADDRESS = 'Edge.Network.validAddressWarning';

function generateInterface(name: string, given: GivenInterface) {
  const title = name === ETH_0 ? 'LAN' : `${name} (INTERNAL)`;
  return { name, title, given, fields: interfaceFields(), formGroup: new FormGroup({}), draft: new Draft(toModel(given), MAIN_ADDRESS) };
}

type InterfaceForm = ReturnType<typeof generateInterface>;

/** The addresses of a site's network interfaces. Each is saved by itself. */
@Component({
  selector: 'ax-network',
  imports: [GeneratedForm, HelpButtonComponent, IonButton, IonToggle, Panel, ReactiveFormsModule, SettingsPage, TranslatePipe, Waiting],
  templateUrl: './network.html',
  styles: `
    ion-toggle {
      display: flex;
      min-height: var(--ax-touch);
      margin-bottom: var(--ax-space-2);
      padding-inline: var(--ax-space-4);
      color: var(--ion-text-color);
    }
  `,
})
export class NetworkComponent {
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly edge = ownEdge();
  protected readonly forms = readInterfaces(generateInterface, 'Edge.Network.errorReading');

  constructor() {
    addIcons({ globeOutline });
  }

  protected hideOrShowFields(form: InterfaceForm, isAdvanced: boolean): void {
    form.draft.model().advancedMode = isAdvanced;
    // The form generator looks at the model by itself only when a field has changed it.
    const { options, parent } = form.fields[0];
    options?.detectChanges?.(parent!);
  }

  protected readonly submit = oneAtATime(async ({ name, given, formGroup, draft }: InterfaceForm) => {
    const { translate, websocket } = this.service;
    if (formGroup.invalid || !toSettings(draft.model(), given)) {
      formGroup.markAllAsTouched();
      this.service.refuse(formGroup.invalid ? 'Edge.Network.mandatoryFields' : NO_ADDRESS);
      return;
    }
    let present = given;
    const read = async () => {
      present = (await askForInterfaces(this.edge, websocket))[name] ?? given;
      // What is shown of the form, the site doesn't know.
      return { ...toModel(present), advancedMode: draft.model().advancedMode };
    };
    const change = draft.save(read, async wanted => {
      const settings = toSettings(wanted, present);
      if (!settings) {
        // Somebody else has given the interface what can't be told here.
        throw new Error(translate.instant(NO_ADDRESS));
      }
      await this.edge.askComponent(websocket, HOST, new SetNetworkConfigRequest({ interfaces: { [name]: settings } }));
      return toModel(settings);
    });
    await this.changes.report(change, {
      accepted: `${translate.instant('Edge.Network.successUpdate')}[${name}].`,
      failed: reason => `${translate.instant('Edge.Network.errorUpdating')}[${name}].${reason}`,
    });
  });
}
