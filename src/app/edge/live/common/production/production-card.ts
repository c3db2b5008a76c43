/*
 * Draws one line of live power for each producing meter and charger, with watts turned into
 * kilowatts. Meters are read from their ActivePower channel, chargers from ActualPower. Both lists
 * come from the site's configuration, which is read in afterIsInitialized and not while the card
 * is being constructed.
 */
import { Component, signal } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import { getProducers, type Producers } from '@shared/edge/producers';

/** Everything that produces, with its power. */
@Component({
  selector: 'ax-production-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="'General.production' | translate" [icon]="{ name: 'ax-production' }" [popup]="openPopup">
      @for (meter of producers().meters; track meter.id) {
        <ax-flat-widget-line [name]="meter.alias" [channelAddress]="meter.id + '/ActivePower'" [converter]="toKilowatt" [flows]="true" />
      }
      @for (charger of producers().chargers; track charger.id) {
        <ax-flat-widget-line
          [name]="charger.alias"
          [channelAddress]="charger.id + '/ActualPower'"
          [converter]="toKilowatt"
          [flows]="true"
        />
      }
    </ax-flat-widget>
  `,
})
export class ProductionCard extends AbstractFlatWidget {
  /**
   * The import sits inside a function, so the popup's code is requested only when that function is
   * called.
   */
  protected readonly openPopup = this.popup(() => import('./production-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly producers = signal<Producers>({ meters: [], chargers: [] });

  protected override afterIsInitialized(): void {
    // Setting the signal makes the template draw its lines. Until then both loops run over empty
    // lists.
    this.producers.set(getProducers(this.config));
  }
}
