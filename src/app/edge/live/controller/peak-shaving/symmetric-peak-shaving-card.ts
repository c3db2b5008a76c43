/*
 * Shows on a card what the watched meter measures and offers a dialog for the controller's
 * settings. The meter is named in the controller's properties, so the displayed value finds its
 * key through getChannelAddresses. The dialog is an input, which lets the same card open the one
 * for time slots instead.
 */
import { Component, computed, input } from '@angular/core';
import trendingDownOutline from 'ionicons-svg/trending-down-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import type { PopupContent } from '@shared/components/modal/popup';
import { meterChannels } from '@shared/edge/watched-meter';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';

type Dialog = () => Promise<{ default: PopupContent }>;

export const TIME_SLOT_DIALOG: Dialog = () => import('./time-slot-peak-shaving-popup');

/** Keeps what a meter measures between two limits, always or within a time slot. */
@Component({
  selector: 'ax-symmetric-peak-shaving-card',
  imports: [CARD_COMPONENTS],
  templateUrl: './peak-shaving-card.html',
})
export class Controller_Symmetric_PeakShavingComponent extends AbstractFlatWidget {
  readonly dialog = input<Dialog>(() => import('./symmetric-peak-shaving-popup'));

  /**
   * The first call reads the input, the second starts the import.
   */
  protected readonly openPopup = this.popup(() => this.dialog()());
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly measured = computed(() => {
    const [power] = this.getChannelAddresses();
    // The default replaces undefined, but not null. Without a meter the key is the text
    // 'undefined', and the next line gives null instead of this 0.
    const { [String(power)]: value = 0 } = this.values();
    return { name: this.service.translate.instant('General.measuredValue'), value: power ? value : null };
  });

  constructor() {
    super();
    addIcons({ trendingDownOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return meterChannels(this.component(), ['ActivePower']);
  }

  protected override getChannelIds(): string[] {
    return ['_PropertyPeakShavingPower', '_PropertyRechargePower'];
  }
}
