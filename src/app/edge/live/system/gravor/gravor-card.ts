/*
 * Shows one state line for a storage system and opens a popup on demand. The channel named below
 * is asked for through `getChannelAddresses`, its value is read back from `values()`, and
 * `gravorState` makes of it what the line displays.
 */
import { Component, computed, input } from '@angular/core';
import squareOutline from 'ionicons-svg/square-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { gravorState } from '@shared/edge/gravor';
import { addIcons } from '@shared/components/icon/icon';
import { ChannelAddress } from '@shared/type/channel-address';

/**
 * Serves both as the address asked for and as the key in `values()`, so the two can't drift apart.
 */
const STATE_MACHINE = 'system0/StateMachine';

/** A storage system as a whole: whether it runs. */
@Component({
  selector: 'ax-gravor-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="title()" [icon]="{ name: 'square-outline', color: 'success' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.state' | translate" [state]="state()" />
    </ax-flat-widget>
  `,
})
export class GravorCard extends AbstractFlatWidget {
  readonly title = input.required<string>();

  /**
   * The dynamic import keeps the popup's code out of this card's bundle.
   */
  protected readonly openPopup = this.popup(
    () => import('./gravor-popup'),
    () => ({ title: this.title() }),
  );
  protected readonly state = computed(() => gravorState(this.values()[STATE_MACHINE]));

  constructor() {
    super();
    addIcons({ squareOutline });
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return [ChannelAddress.fromString(STATE_MACHINE)];
  }
}
