/*
 * Shows the storage systems of a site with their power, the mark of their reserve and a message
 * about a battery extension. The configuration decides which systems appear, and the channel
 * values decide what is said about each. Both are signals, so a change in either leads to new
 * entries for the template.
 */
import { Component, computed, signal } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { ChannelAddress } from '@shared/type/channel-address';
import { getStorageSocSegment } from '@shared/utils/storage-segment';
import {
  convertChargePower,
  convertDischargePower,
  getBatteryCapacityExtensionStatus,
  getChannels,
  getReserveMark,
  getStoragesOnCard,
  type StorageOnCard,
  UNKNOWN_STORAGE,
} from './storage-state';

const STATE_OF_CHARGE = '_sum/EssSoc';

@Component({
  selector: 'ax-storage-card',
  imports: [CARD_COMPONENTS],
  templateUrl: './storage-card.html',
  styleUrl: './storage-card.css',
})
export class StorageComponent extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./storage-popup'));
  protected readonly icon = { name: 'ax-storage', color: 'success' };
  protected readonly convertChargePower = convertChargePower;
  protected readonly convertDischargePower = convertDischargePower;

  /**
   * Begins with one placeholder, so the card has an entry to draw until afterIsInitialized
   * replaces it.
   */
  private readonly storages = signal<readonly StorageOnCard[]>([UNKNOWN_STORAGE]);

  /** Fills the icon in steps. Until the site has spoken, the icon keeps its own look. */
  protected readonly storageIconStyle = computed(() =>
    STATE_OF_CHARGE in this.values() ? `storage-${getStorageSocSegment(this.numberAt(STATE_OF_CHARGE))}` : '',
  );
  /**
   * Keeps all fields of the storage and adds the two that depend on live values.
   */
  protected readonly essComponents = computed(() =>
    this.storages().map(storage => ({
      ...storage,
      reserveMark: getReserveMark(storage, this.values()),
      message: getBatteryCapacityExtensionStatus(storage, this.values(), this.service.translate),
    })),
  );

  protected override afterIsInitialized(): void {
    this.storages.set(getStoragesOnCard(this.config));
  }

  /**
   * Works from the configuration and not from the storages signal, so it doesn't matter whether
   * afterIsInitialized has already run.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return getChannels(this.config).map(ChannelAddress.fromString);
  }
}
