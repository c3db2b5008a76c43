/*
 * The card shows a controller's mode, its state and the current price. State and price are
 * computed from the channels that getChannelIds names, whereas the line for the mode is handed its
 * channel's address and a converter. The popup's code is imported by a function, so it doesn't
 * load together with the card.
 */
import { Component, computed } from '@angular/core';
import cloudOutline from 'ionicons-svg/cloud-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC } from '@shared/format/value-texts';
import { tariffState } from '@shared/utils/time-of-use-tariff-utils';
import { priceWithCurrency } from './price';

/** Lets the storage follow the prices of the grid's energy. */
@Component({
  selector: 'ax-time-of-use-tariff-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'cloud-outline', color: 'normal' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.mode' | translate" [channelAddress]="own('_PropertyMode')" [converter]="toMode" />
      <ax-flat-widget-line [name]="'General.STATUS' | translate" [state]="state()" value="-" />
      <ax-flat-widget-line [name]="'Edge.Index.Widgets.TIME_OF_USE_TARIFF.PRICE' | translate" [value]="price()" />
    </ax-flat-widget>
  `,
})
export class TimeOfUseTariffCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./time-of-use-tariff-popup'));
  protected readonly toMode = CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC(this.service.translate);
  protected readonly state = computed(() => tariffState(this.numberAt(this.own('StateMachine'))));
  /**
   * The check for initialization comes first, so the configuration isn't read for its currency
   * before then. Until that time the line shows a dash.
   */
  protected readonly price = computed(() =>
    this.isInitialized() ? priceWithCurrency(this.numberAt(this.own('QuarterlyPrices')), this.config) : '-',
  );

  constructor() {
    super();
    addIcons({ cloudOutline });
  }

  /**
   * Both channels that the computed signals read have to be named here. The mode's is not among
   * them, as its line gets the address itself.
   */
  protected override getChannelIds(): string[] {
    return ['QuarterlyPrices', 'StateMachine'];
  }
}
