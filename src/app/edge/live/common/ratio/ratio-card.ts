/*
 * Shows a percentage that compares the power at the grid with a second power. What differs between
 * the two kinds of card, such as title, second channel, formula and popup, lies in a Ratio object
 * handed in as an input. The card subscribes to both channels and calculates again when a value or
 * the ratio changes.
 */
import { Component, computed, input } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import type { PopupContent } from '@shared/components/modal/popup';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Value } from '@shared/type/value';
import { multiplySafely } from '@shared/utils/arithmetic';
import { calculateAutarchy, calculateSelfConsumption } from '@shared/utils/energy';

const GRID = '_sum/GridActivePower';

interface Ratio {
  readonly title: string;
  readonly icon: string;
  /** What the grid's power is compared with. */
  readonly channel: string;
  /**
   * Gets the grid's power as the channel tells it. A formula that needs the other sign has to turn
   * it itself.
   */
  readonly calculate: (grid: Value, power: Value) => number | null;
  readonly popup: () => Promise<{ default: PopupContent }>;
}

/** Share of the consumption that is covered without buying. */
export const AUTARCHY: Ratio = {
  title: 'General.autarchy',
  icon: 'ax-grid',
  channel: '_sum/ConsumptionActivePower',
  calculate: calculateAutarchy,
  popup: () => import('./autarchy-popup'),
};

/** Share of the production that is not sold. */
export const SELF_CONSUMPTION: Ratio = {
  title: 'General.selfConsumption',
  icon: 'ax-consumption',
  channel: '_sum/ProductionActivePower',
  // The sign is turned first: a grid power of -2000 reaches the formula as 2000.
  calculate: (grid, production) => calculateSelfConsumption(multiplySafely(grid, -1), production),
  popup: () => import('./selfconsumption-popup'),
};

@Component({
  selector: 'ax-ratio-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="ratio().title | translate" [icon]="icon()" [popup]="openPopup">
      <ax-flat-widget-percentagebar [value]="percentageValue()" />
    </ax-flat-widget>
  `,
})
export class RatioCard extends AbstractFlatWidget {
  readonly ratio = input.required<Ratio>();

  protected readonly icon = computed(() => ({ name: this.ratio().icon, color: 'normal' }));
  /**
   * A required input has no value while the fields are being set up, and reading it then throws.
   * The function puts that off until the popup is asked for.
   */
  protected readonly openPopup = this.popup(() => this.ratio().popup());
  protected readonly percentageValue = computed(() => this.ratio().calculate(this.numberAt(GRID), this.numberAt(this.ratio().channel)));

  /**
   * Has to name both channels that percentageValue reads, and can run only once the ratio is
   * bound.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return [GRID, this.ratio().channel].map(ChannelAddress.fromString);
  }
}
