/*
 * Shows whether the fixed power is switched on and which power is set. The mode goes straight from
 * its channel to a line in the template. The power takes a longer way: it is requested by channel
 * id, stored in a signal when data arrives, and turned into a name and a value together.
 */
import { Component, computed, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AbstractFlatWidget } from '../../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../../shared/components/flat/flat-widget-line';
import type { CurrentValues } from '../../../../../shared/components/shared/dataservice';
import { popup } from '../../../../../shared/components/shared/popup';
import type { Value } from '../../../../../shared/type/value';
import * as Utils from '../../../../../shared/utils/utils';

/** Holds the storage at one power. */
@Component({
  selector: 'ax-controller-ess-fix-active-power',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, TranslatePipe],
  template: `
    @if (isInitialized()) {
      <ax-flat-widget [title]="component?.alias" [icon]="{ name: 'ax-storage', color: 'success' }" [popup]="openPopup">
        <ax-flat-widget-line
          [name]="'General.state' | translate"
          [channelAddress]="componentId() + '/_PropertyMode'"
          [converter]="toOnOff"
          [isState]="true"
        />
        <ax-flat-widget-line [name]="chargeDischargePower().name" [value]="chargeDischargePower().value" [converter]="toKilowatt" />
      </ax-flat-widget>
    }
  `,
})
export class FixActivePowerCard extends AbstractFlatWidget {
  /**
   * Both arguments are functions, so the popup's code and the component are read when they are
   * called, not while the card is built.
   */
  protected readonly openPopup = popup(
    () => import('./fix-active-power-popup'),
    () => ({ component: this.component }),
  );
  protected readonly toOnOff = Utils.CONVERT_MANUAL_ON_OFF(this.service.translate);
  protected readonly toKilowatt = Utils.CONVERT_WATT_TO_KILOWATT;
  /**
   * Null until the first data arrives.
   */
  private readonly power = signal<Value>(null);
  /**
   * Name and value come from one result, so the label can't belong to another reading than the
   * number beside it.
   */
  protected readonly chargeDischargePower = computed(() => Utils.convertChargeDischargePower(this.service.translate, this.power()));

  protected override getChannelIds(): string[] {
    // No template line names this channel, so it has to be requested here for onCurrentData to
    // find it.
    return ['_PropertyPower'];
  }

  protected override onCurrentData({ allComponents }: CurrentValues): void {
    this.power.set(allComponents[`${this.componentId()}/_PropertyPower`] as Value);
  }
}
