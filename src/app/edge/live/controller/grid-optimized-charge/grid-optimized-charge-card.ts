/*
 * Shows the controller's mode and, unless that is OFF, its state and charge limit. chargeState
 * derives both from the channels, and the card itself decides just whether the limit gets a line.
 * The settings are in the popup, which is imported on demand.
 */
import { Component, computed } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC, CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { chargeState, STATE_CHANNELS } from './charge-state';

/** Spreads the storage's charge over the day, so that it has room for the noon's sun. */
@Component({
  selector: 'ax-grid-optimized-charge-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="component()?.alias" [icon]="{ name: 'ax-grid-storage', color: 'dark' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.mode' | translate" [value]="mode()" [converter]="toMode" />
      @if (mode() !== 'OFF') {
        <ax-flat-widget-line [name]="'General.state' | translate" [state]="state().shown" value="-" />
        @if (limit(); as limit) {
          <ax-flat-widget-line [name]="limit.name | translate" [value]="limit.power" [converter]="toKilowatt" />
        }
      }
    </ax-flat-widget>
  `,
})
export class GridOptimizedChargeCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./grid-optimized-charge-popup'));
  protected readonly toMode = CONVERT_MODE_TO_MANUAL_OFF_AUTOMATIC(this.service.translate);
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly mode = computed(() => this.textAt(this.own('_PropertyMode')));
  protected readonly state = chargeState(channelId => this.numberAt(this.own(channelId)));
  /** A least charge of nothing isn't worth a line. The most charge has its place before the first values. */
  protected readonly limit = computed(() => {
    const { isAvoided, limit } = this.state();
    // While feed-in is avoided, 500 W gets a line, 0 and null get none.
    if (isAvoided) {
      return (limit?.power ?? 0) > 0 ? limit : null;
    }
    // Undefined means that the channel hasn't been told yet, null that it has no value. The first
    // gets a line with an empty power, the second none.
    const isAwaited = this.values()[this.own('DelayChargeMaximumChargeLimit')] === undefined;
    return isAwaited ? { name: 'Edge.Index.Widgets.GridOptimizedCharge.maximumCharge', power: null } : limit;
  });

  /**
   * chargeState doesn't read the mode, so it is asked for besides its channels.
   */
  protected override getChannelIds(): string[] {
    return [...STATE_CHANNELS, '_PropertyMode'];
  }
}
