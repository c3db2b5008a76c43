/*
 * Shows a charge point by its alias, without lines of its own.
 */
import { Component } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';

/** Opens the page of a charge point as a popup. */
@Component({
  selector: 'ax-controller-evse-single',
  imports: [CARD_COMPONENTS],
  template: `<ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'ax-evcs', color: 'warning' }" [popup]="openPopup" />`,
})
export class EvseCard extends AbstractFlatWidget {
  /**
   * The page is imported only on demand, and isPopup tells it that it stands in a popup.
   */
  protected readonly openPopup = this.popup(
    () => import('./evse-page'),
    () => ({ isPopup: true }),
  );
}
