/*
 * Shows the controller's mode as a state and the power that is set, and opens the popup in which
 * both are changed. Both lines are computed from the values of the controller's own two property
 * channels.
 */
import { Component, computed } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { modeState } from '@shared/edge/modes';
import { CONVERT_WATT_TO_KILOWATT, convertChargeDischargePower } from '@shared/format/value-texts';

/** Holds the storage at one power. */
@Component({
  selector: 'ax-fix-active-power-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'ax-storage', color: 'success' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.state' | translate" [state]="state()" value="-" />
      <ax-flat-widget-line [name]="power().name" [value]="power().value" [converter]="toKilowatt" />
    </ax-flat-widget>
  `,
})
export class FixActivePowerCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./fix-active-power-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly state = computed(() => modeState(this.values()[this.own('_PropertyMode')]));
  /**
   * The helper yields the line's name along with its value, so the template takes both from one
   * result and they can't disagree.
   */
  protected readonly power = computed(() => convertChargeDischargePower(this.service.translate, this.numberAt(this.own('_PropertyPower'))));

  /**
   * The ids that state and power read above; a further line needs its own here too.
   */
  protected override getChannelIds(): string[] {
    return ['_PropertyMode', '_PropertyPower'];
  }
}
