import { Component, inject } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import globeOutline from 'ionicons-svg/globe-outline.svg' with { loader: 'text' };
import { Draft } from '@shared/components/form/draft';
import { GeneratedForm } from '@shared/components/form/form';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { HOST, SetNetworkConfigRequest } from '@shared/jsonrpc/host';
import { ChangeReporter } from '@shared/service/change-reporter';
import { ownEdge } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { oneAtATime } from '@shared/utils/one-at-a-time';
import { SettingsPage } from '../settings-page';
import { plainInterfaceFields } from './interface-fields';
import { addressToText, type GivenInterface, toPlainSettings } from './interface-model';
import { askForInterfaces, readInterfaces } from './read-interfaces';

const toModel = (given: GivenInterface) => ({ ...given, addresses: (given.addresses ?? []).map(addressToText) });

function toCard(name: string, given: GivenInterface) {
  const draft = new Draft(toModel(given), ['dhcp', 'gateway', 'dns', 'addresses']);
  return { name, given, draft, form: new FormGroup({}), fields: plainInterfaceFields() };
}

/** The network settings as the site keeps them, for older Edges. No menu leads here. */
@Component({
  selector: 'ax-network-old',
  imports: [GeneratedForm, IonButton, Panel, ReactiveFormsModule, SettingsPage],
  template: `
    <ax-settings-page [loading]="cards">
      @for (card of cards.value(); track card) {
        <ax-panel icon="globe-outline" [heading]="'Schnittstelle ' + card.name">
          <form [formGroup]="card.form" (ngSubmit)="submit(card)">
            <ax-form [form]="card.form" [fields]="card.fields" [model]="card.draft.model()" />
            <div class="buttons"><ion-button type="submit" [disabled]="card.form.pristine">Anwenden</ion-button></div>
          </form>
        </ax-panel>
      }
    </ax-settings-page>
  `,
})
export class NetworkOldComponent {
  private readonly websocket = inject(Websocket);
  private readonly changes = inject(ChangeReporter);
  private readonly edge = ownEdge();
  protected readonly cards = readInterfaces(toCard, 'Error reading current network configuration:');

  constructor() {
    addIcons({ globeOutline });
  }

  protected readonly submit = oneAtATime(async ({ name, given, draft }: ReturnType<typeof toCard>) => {
    let present = given;
    const read = async () => toModel((present = (await askForInterfaces(this.edge, this.websocket))[name] ?? given));
    const change = draft.save(read, async wanted => {
      const settings = toPlainSettings(wanted, present);
      await this.edge.askComponent(this.websocket, HOST, new SetNetworkConfigRequest({ interfaces: { [name]: settings } }));
      return toModel(settings);
    });
    await this.changes.report(change, {
      accepted: `Successfully updated network configuration for [${name}].`,
      failed: reason => `Error updating [${name}]:${reason}`,
    });
  });
}
