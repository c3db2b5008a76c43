/*
 * Supplies the grid card with its values: power in both directions, the grid mode, an icon and,
 * where it applies, the state of a restriction. The computed signals derive from the channels that
 * getChannelAddresses asks for, so a channel that is read here has to be listed there as well.
 */
import { Component, computed } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { THREE_PHASE } from '@shared/edge/phase';
import { ChannelAddress } from '@shared/type/channel-address';
import { multiplySafely } from '@shared/utils/arithmetic';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { getCurrentGridIcon, GRID_MODE, GridMode, gridState, hasRestriction, RESTRICTION_MODE } from '@shared/edge/grid-state';

const POWER = '_sum/GridActivePower';

@Component({
  selector: 'ax-grid-card',
  imports: [CARD_COMPONENTS],
  templateUrl: './grid-card.html',
})
export class GridCard extends AbstractFlatWidget {
  /**
   * The import sits inside a function, so the popup's module is loaded when that function runs,
   * not together with the card.
   */
  protected readonly openPopup = this.popup(() => import('./grid-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;

  protected readonly gridBuyPower = computed(() => this.numberAt(POWER));
  /**
   * The sign is turned, not clipped: -3000 W becomes 3000 W sold, while buying 2000 W gives -2000
   * here.
   */
  protected readonly gridSellPower = computed(() => multiplySafely(this.gridBuyPower(), -1));
  protected readonly isOffGrid = computed(() => this.values()[GRID_MODE] === GridMode.OFF_GRID);
  protected readonly icon = computed(() => getCurrentGridIcon(this.values()));
  /** Only where the grid operator can restrict the site. */
  protected readonly gridState = computed(() => (this.isInitialized() && hasRestriction(this.config) ? gridState(this.values()) : null));

  protected override getChannelAddresses(): ChannelAddress[] {
    // Appends the phase to the name of the sum's channel, as in _sum/GridActivePowerL1.
    const phases = THREE_PHASE.map(phase => POWER + phase);
    return [POWER, GRID_MODE, ...phases, ...(hasRestriction(this.config) ? [RESTRICTION_MODE] : [])].map(ChannelAddress.fromString);
  }
}
