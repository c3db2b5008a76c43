/*
 * Offers the stores of the phone app as cards. Which ones remain is settled once, when the
 * component is built, from the addresses in the environment and the system that the device
 * reports.
 */
import { Component, inject } from '@angular/core';
import phonePortraitOutline from 'ionicons-svg/phone-portrait-outline.svg' with { loader: 'text' };
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { Overlays } from '@shared/service/overlays';
import { PlatFormService } from '../../platform.service';
import { QrCode } from './qr-code';
import { addIcons, Icon } from '@shared/components/icon/icon';

const { IOS, ANDROID } = environment.links.APP;
/**
 * otherSystem names the system on which a card is useless, not the one it is meant for.
 */
const STORES = [
  { id: 'ios', name: 'App Store', icon: 'phone-portrait-outline', address: IOS, otherSystem: 'Android' },
  { id: 'android', name: 'Google Play', icon: 'play-outline', address: ANDROID, otherSystem: 'iOS' },
];

/** Where to get the phone app: a phone opens its store, everywhere else a picture takes the address over to the phone. */
@Component({
  selector: 'ax-store-cards',
  imports: [Icon, QrCode],
  templateUrl: './store-cards.html',
  styleUrl: './store-cards.css',
})
export class StoreCards {
  protected readonly overlays = inject(Overlays);
  protected readonly link = PlatFormService.getAppStoreLink();
  /**
   * Android drops the App Store and iOS drops Google Play. Any other system matches neither, so
   * both cards stay as long as they have an address.
   */
  protected readonly stores = STORES.filter(({ address, otherSystem }) => address && otherSystem !== PlatFormService.deviceInfo.os);

  constructor() {
    addIcons({ phonePortraitOutline, playOutline });
  }
}
