import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import { FlatWidgetPercentagebarComponent } from '../../../../shared/components/flat/flat-widget-percentagebar';
import type { CurrentValues } from '../../../../shared/components/shared/dataservice';
import { HorizontalLineComponent } from '../../../../shared/components/shared/horizontal-line';
import { popup } from '../../../../shared/components/shared/popup';
import { ChannelAddress } from '../../../../shared/type/channel-address';
import type { Value } from '../../../../shared/type/value';
import { getStorageSocSegment } from '../../../../shared/utils/value-texts';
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
  selector: 'ax-storage',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, FlatWidgetPercentagebarComponent, HorizontalLineComponent, TranslatePipe],
  templateUrl: './storage-card.html',
  styleUrl: './storage-card.css',
})
export class StorageComponent extends AbstractFlatWidget {
  protected readonly openPopup = popup(() => import('./storage-popup'));
  protected readonly icon = { name: 'ax-storage', color: 'success' };
  protected readonly convertChargePower = convertChargePower;
  protected readonly convertDischargePower = convertDischargePower;

  private readonly storages = signal<readonly StorageOnCard[]>([UNKNOWN_STORAGE]);
  private readonly values = signal<CurrentValues['allComponents']>({});

  /** Fills the icon in steps. Until the site has spoken, the icon keeps its own look. */
  protected readonly storageIconStyle = computed(() =>
    STATE_OF_CHARGE in this.values() ? `storage-${getStorageSocSegment(this.values()[STATE_OF_CHARGE] as Value)}` : '',
  );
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

  protected override getChannelAddresses(): ChannelAddress[] {
    return getChannels(this.config).map(ChannelAddress.fromString);
  }

  protected override onCurrentData({ allComponents }: CurrentValues): void {
    this.values.set(allComponents);
  }
}
