/*
 * Shows a ratio as a percentage bar on a card that links to the ratio's chart page. The two energy
 * channels that getChannelAddresses names for the base class are the ones that percent reads, so
 * the two have to change together.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Ratio } from './ratios';

@Component({
  selector: 'ax-ratio-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a axFlatWidget [title]="ratio().title | translate" [icon]="{ name: ratio().icon, color: 'normal' }" [routerLink]="ratio().page">
      <ax-flat-widget-percentagebar [value]="percent()" />
    </a>
  `,
})
export class RatioTile extends AbstractFlatWidget {
  readonly ratio = input.required<Ratio>();

  protected readonly percent = computed(() => {
    // calculate takes the grid's energy first and the whole second; swapped, the call would still
    // compile.
    const { calculate, gridEnergy, whole } = this.ratio();
    return calculate(this.numberAt(gridEnergy), this.numberAt(whole.energyChannel));
  });

  protected override getChannelAddresses(): ChannelAddress[] {
    return [this.ratio().gridEnergy, this.ratio().whole.energyChannel].map(ChannelAddress.fromString);
  }
}
