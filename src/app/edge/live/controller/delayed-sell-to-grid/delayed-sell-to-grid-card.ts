/*
 * Shows the two power limits of a controller on a flat card, read from the component's properties
 * and told in kilowatts. The card itself changes nothing; a click opens the popup in which the
 * limits are edited.
 */
import { Component } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';

/** Keeps what is sold between two limits: the storage takes the peaks, and sells them later. */
@Component({
  selector: 'ax-delayed-sell-to-grid-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'ax-grid-storage', color: 'dark' }" [popup]="openPopup">
      @for (limit of ['sellToGridPowerLimit', 'continuousSellToGridPower']; track limit) {
        <ax-flat-widget-line
          [name]="'Edge.Index.Widgets.DelayedSellToGrid.' + limit | translate"
          [value]="component()?.properties?.[limit]"
          [converter]="toKilowatt"
        />
      }
    </ax-flat-widget>
  `,
})
export class DelayedSellToGridComponent extends AbstractFlatWidget {
  /**
   * A dynamic import keeps the popup's code, with its form, out of the chunk that the card is in.
   */
  protected readonly openPopup = this.popup(() => import('./delayed-sell-to-grid-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
}
