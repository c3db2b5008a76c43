/*
 * Shows the most stressed phase of the watched meter on a card that opens a popup. The addresses
 * of the meter's channels are derived from the component, and the values found there are reduced
 * to one name and one power.
 */
import { Component, computed } from '@angular/core';
import trendingDownOutline from 'ionicons-svg/trending-down-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { meterChannels, PHASE_POWERS } from '@shared/edge/watched-meter';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import type { ChannelAddress } from '@shared/type/channel-address';
import { mostStressedPhase } from './most-stressed-phase';

/** Keeps the most stressed phase of a meter between two limits. */
@Component({
  selector: 'ax-asymmetric-peak-shaving-card',
  imports: [CARD_COMPONENTS],
  templateUrl: './peak-shaving-card.html',
})
export class Controller_Asymmetric_PeakShavingComponent extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./asymmetric-peak-shaving-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly measured = computed(() => {
    // Takes the phase powers without the total, which would otherwise be compared as if it were a
    // phase.
    const { name, value } = mostStressedPhase(meterChannels(this.component(), PHASE_POWERS).map(address => this.numberAt(String(address))));
    const label = this.service.translate.instant('Edge.Index.Widgets.Peakshaving.mostStressedPhase');
    // The non-breaking space keeps the phase's name on the same line as the label. While no phase
    // is known, the label stands alone.
    return { name: name ? `${label}\u00a0${name}` : label, value };
  });

  constructor() {
    super();
    addIcons({ trendingDownOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return meterChannels(this.component(), ['ActivePower', ...PHASE_POWERS]);
  }
}
