/*
 * Shows on a card whether the storage is being overridden, and opens a popup with the details. The
 * raw value of the channel `OverrideStatus` goes through `overrideState`, which the popup uses as
 * well, so both show the same state.
 */
import { Component, computed } from '@angular/core';
import swapVerticalOutline from 'ionicons-svg/swap-vertical-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';
import { overrideState } from './override-state';

/** Whether another system steers the storage at this moment. */
@Component({
  selector: 'ax-modbus-tcp-api-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'swap-vertical-outline', color: 'normal' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.state' | translate" [state]="state()" />
    </ax-flat-widget>
  `,
})
export class ModbusTcpApiCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./modbus-tcp-api-popup'));
  /**
   * Before the first value arrives this already shows "not overriding", since `overrideState` has
   * no state for unknown.
   */
  protected readonly state = computed(() => overrideState(this.values()[this.own('OverrideStatus')]));

  constructor() {
    super();
    addIcons({ swapVerticalOutline });
  }

  protected override getChannelIds(): string[] {
    return ['OverrideStatus'];
  }
}
