/*
 * Draws a card with the room's alias and fetches the full page through a dynamic import, which
 * keeps it out of the card's own code.
 */
import { Component } from '@angular/core';
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';

/** Opens the page of a heated room as a popup. */
@Component({
  selector: 'ax-controller-io-heating-room',
  imports: [CARD_COMPONENTS],
  template: `<ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'flame', color: 'warning' }" [popup]="openPopup" />`,
})
export class RoomHeatingCard extends AbstractFlatWidget {
  /**
   * The second function tells the page that it is a popup, which the page passes on to its frame.
   */
  protected readonly openPopup = this.popup(
    () => import('./room-heating-page'),
    () => ({ isPopup: true }),
  );

  constructor() {
    super();
    addIcons({ flame });
  }
}
