/*
 * Shows the current state of one output and opens the popup that switches it. The output isn't a
 * channel of the controller: outputOf finds its address through the component, and the same
 * address serves to request the value and to read it.
 */
import { Component } from '@angular/core';
import powerOutline from 'ionicons-svg/power-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { outputState } from '@shared/edge/modes';
import { outputOf } from '@shared/edge/outputs';
import type { ChannelAddress } from '@shared/type/channel-address';
import { lastKnown } from '../last-known';

/** A relay that the user switches by hand. */
@Component({
  selector: 'ax-fix-digital-output-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'power-outline', color: 'normal' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.CURRENT_STATUS' | translate" [state]="state()" value="-" />
    </ax-flat-widget>
  `,
})
export class FixDigitalOutputCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./fix-digital-output-popup'));
  /**
   * Values are keyed by the address as text, hence the String. It also turns a missing output into
   * a mere key without a value, so the read doesn't fail.
   */
  protected readonly state = lastKnown(() => outputState(this.values()[String(outputOf(this.component()))]));

  constructor() {
    super();
    addIcons({ powerOutline });
  }

  /**
   * The filter makes an empty list of a missing output.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return [outputOf(this.component())].filter(channel => !!channel);
  }
}
