/*
 * Places room heating and charging controller cards, one for each matching component in the site's
 * configuration, and a single card for digital inputs. The configuration arrives as a signal, and
 * the two loops follow it. DataService is provided here as LiveDataService, so the cards inside
 * get the live one by injection.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { addIcons } from '@shared/components/icon/icon';
import { ICONS } from '@shared/components/icon/icons';
import { DataService } from '@shared/open-site/data-service';
import { LiveDataService } from '@shared/open-site/live-data-service';
import { PageChannels } from '@shared/open-site/page-channels';
import { ownEdge } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { Io_Api_DigitalInputComponent } from './common/digital-input/digital-input-card';
import { EvseCard } from './controller/evse/evse-card';
import { RoomHeatingCard } from './controller/room-heating/room-heating-card';

/** Shows those who build cards the ones that the live screen doesn't place, for the components of a site. */
@Component({
  selector: 'ax-card-gallery',
  imports: [Io_Api_DigitalInputComponent, EvseCard, IonContent, RoomHeatingCard],
  providers: [{ provide: DataService, useClass: LiveDataService }, PageChannels],
  template: `
    <ion-content>
      <main class="page cards">
        @for (component of config()?.getComponentsByFactory('Evse.Controller.Single'); track component.id) {
          <ax-controller-evse-single [componentId]="component.id" />
        }
        @for (component of config()?.getComponentsByFactory('Controller.IO.Heating.Room'); track component.id) {
          <ax-controller-io-heating-room [componentId]="component.id" />
        }
        <ax-digital-input-card />
      </main>
    </ion-content>
  `,
})
export class CardGallery {
  /**
   * Undefined until the first configuration arrives: both loops are then empty, while the digital
   * input card already stands there. toSignal and inject need an injection context, which a field
   * initializer has.
   */
  protected readonly config = toSignal(ownEdge().getConfig(inject(Websocket)));

  constructor() {
    addIcons(ICONS);
  }
}
