/*
 * Asks the site for its routes and shows an item for each. Loading them also notes in the user's
 * settings that the tool has been opened, which is the flag that JsonrpcTestPermission looks for.
 * That note goes its own way: the list neither waits for it nor depends on its outcome.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import eyeOutline from 'ionicons-svg/eye-outline.svg' with { loader: 'text' };
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { UpdateUserSettingsRequest } from '@shared/jsonrpc/backend';
import { JsonrpcRequest } from '@shared/jsonrpc/base';
import { ChangeReporter } from '@shared/service/change-reporter';
import { UserService } from '@shared/service/user.service';
import { Websocket } from '@shared/connection/websocket';
import { recordsIn } from '@shared/utils/records';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import type { Endpoint } from './endpoint';
import { EndpointItem } from './endpoint-item';

/** Every method that the site offers, to read about and to try. */
@Component({
  selector: 'ax-jsonrpc-test',
  imports: [EndpointItem, Panel, RouterLink, SettingsPage],
  template: `
    <ax-settings-page width="normal" [loading]="endpoints">
      <ax-panel heading="Endpoints" icon="eye-outline">
        <a head routerLink="../app/oauth">To OAuth</a>
        @for (endpoint of endpoints.value(); track endpoint) {
          <ax-endpoint-item [endpoint]="endpoint" />
        }
      </ax-panel>
    </ax-settings-page>
  `,
})
export class JsonrpcTestComponent {
  private readonly edge = ownEdge();
  private readonly websocket = inject(Websocket);
  private readonly user = inject(UserService).currentUser;
  private readonly changes = inject(ChangeReporter);

  protected readonly endpoints = new Loading(async () => {
    // Comes before the request, so the flag is set even if the site then fails to list its routes.
    this.addToMenu();
    const request = new JsonrpcRequest<object, { endpoints: Endpoint[] }>('routes', {});
    return recordsIn<Endpoint>((await this.edge.sendRequest(this.websocket, request)).result.endpoints);
  });

  constructor() {
    addIcons({ eyeOutline });
  }

  private addToMenu(): void {
    const user = this.user();
    // Sends nothing when no user is there or the flag is already set, so a repeated load doesn't
    // report the same change again.
    if (user && user.settings['jsonrpcTest'] !== true) {
      // Set ahead of the answer, which keeps a second load from sending it once more meanwhile.
      // The other settings are copied along, because the request carries the settings as a whole.
      user.settings = { ...user.settings, jsonrpcTest: true };
      // Not awaited on purpose: the routes are fetched at the same time, and the reporter tells
      // the user how it went.
      void this.changes.report(this.websocket.sendRequest(new UpdateUserSettingsRequest({ settings: user.settings })), {
        accepted: "Added 'jsonrpcTest' permanently.",
        failed: () => "Failed adding 'jsonrpcTest' permanently.",
      });
    }
  }
}
