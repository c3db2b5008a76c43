import { Component, inject } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { GeneratedForm } from '@shared/components/form/form';
import { Panel } from '@shared/components/panel/panel';
import { messageOf } from '@shared/jsonrpc/base';
import { HOST, SetNetworkConfigRequest } from '@shared/jsonrpc/host';
import { ownEdge } from '@shared/service/own-edge';
import { Service } from '@shared/service/service';
import { SettingsPage } from '../settings-page';
import { plainInterfaceFields } from './interface-fields';
import { addressToText, type GivenInterface, toPlainSettings } from './interface-model';
import { readInterfaces } from './read-interfaces';

function toCard(name: string, given: GivenInterface) {
  const model = { ...given, addresses: given.addresses?.map(addressToText) };
  return { name, given, model, form: new FormGroup({}), fields: plainInterfaceFields() };
}

/** The network settings as the site keeps them, for older Edges. No menu leads here. */
@Component({
  selector: 'ax-network-old',
  imports: [GeneratedForm, IonButton, Panel, ReactiveFormsModule, SettingsPage],
  template: `
    <ax-settings-page [loading]="cards">
      @for (card of cards.value(); track card) {
        <ax-panel [heading]="'Schnittstelle ' + card.name">
          <form [formGroup]="card.form" (ngSubmit)="submit(card)">
            <ax-form [form]="card.form" [fields]="card.fields" [model]="card.model" />
            <div class="buttons"><ion-button type="submit" [disabled]="card.form.pristine">Anwenden</ion-button></div>
          </form>
        </ax-panel>
      }
    </ax-settings-page>
  `,
})
export class NetworkOldComponent {
  private readonly service = inject(Service);
  private readonly edge = ownEdge();
  protected readonly cards = readInterfaces(toCard, () => 'Error reading current network configuration:');

  protected async submit({ name, given, model }: ReturnType<typeof toCard>): Promise<void> {
    const request = new SetNetworkConfigRequest({ interfaces: { [name]: toPlainSettings(model, given) } });
    await this.edge.askComponent(this.service.websocket, HOST, request).then(
      () => this.service.toast(`Successfully updated network configuration for [${name}].`, 'success'),
      failure => this.service.toast(`Error updating [${name}]:${messageOf(failure)}`, 'danger'),
    );
  }
}
