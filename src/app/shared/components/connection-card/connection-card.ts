import { Component, computed, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircleOutline, wifiOutline } from 'ionicons/icons';
import { environment } from '../../../../environments/environment';
import { Websocket } from '../../service/websocket';

const CONTENT = {
  connecting: { icon: 'wifi-outline', text: 'Index.connectionInProgress', address: '' },
  failed: { icon: 'close-circle-outline', text: 'Index.connectionFailed', address: environment.url },
};

/** Tells above every screen that the peer can't be reached. */
@Component({
  selector: 'ax-connection-card',
  imports: [IonIcon, TranslatePipe],
  template: `
    @if (content(); as content) {
      <div class="card" role="status">
        <ion-icon [name]="content.icon" aria-hidden="true" />
        <p>{{ content.text | translate: { value: 'Ardenix' } }}</p>
        <p>{{ content.address }}</p>
      </div>
    }
  `,
})
export class ConnectionCard {
  private readonly websocket = inject(Websocket);

  protected readonly content = computed(() => {
    const { status } = this.websocket;
    return status === 'connecting' || status === 'failed' ? CONTENT[status] : null;
  });

  constructor() {
    addIcons({ closeCircleOutline, wifiOutline });
  }
}
