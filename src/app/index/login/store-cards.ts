import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { phonePortraitOutline, playOutline } from 'ionicons/icons';
import { environment } from '../../../environments/environment';
import { PlatFormService } from '../../platform.service';
import { QrCode } from './qr-code';

const { IOS, ANDROID } = environment.links.APP;
const STORES = [
  { id: 'ios', name: 'App Store', icon: 'phone-portrait-outline', address: IOS, otherSystem: 'Android' },
  { id: 'android', name: 'Google Play', icon: 'play-outline', address: ANDROID, otherSystem: 'iOS' },
];

/** Where to get the phone app: a phone opens its store, everywhere else a picture takes the address over to the phone. */
@Component({
  selector: 'ax-store-cards',
  imports: [IonIcon, QrCode],
  templateUrl: './store-cards.html',
  styleUrl: './store-cards.css',
})
export class StoreCards {
  protected readonly link = PlatFormService.getAppStoreLink();
  protected readonly stores = STORES.filter(({ address, otherSystem }) => address && otherSystem !== PlatFormService.deviceInfo.os);

  constructor() {
    addIcons({ phonePortraitOutline, playOutline });
  }
}
