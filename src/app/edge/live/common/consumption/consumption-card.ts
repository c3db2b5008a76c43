/*
 * Shows the total consumption, a line for each charging station and metered consumer, and what
 * remains. The configuration decides the consumers; from them follow the lines, the requested
 * channels and the remainder. All numbers are looked up in the current values by channel address,
 * so an address in a line must match a requested one.
 */
import { Component, computed, signal } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { METER_ALIAS_OR_ID } from '@shared/format/name';
import { THREE_PHASE } from '@shared/edge/phase';
import { ChannelAddress } from '@shared/type/channel-address';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import {
  CALCULATE_CONSUMPTION_OTHER_POWER,
  type Consumers,
  getLiveConsumers,
  meterPower,
  stationPower,
  TOTAL_POWER,
} from '@shared/edge/consumers';

/** What the site consumes, and how it divides into charging stations, metered consumers and the rest. */
@Component({
  selector: 'ax-consumption-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget [title]="'General.consumption' | translate" [icon]="{ name: 'ax-consumption', color: 'warning' }" [popup]="openPopup">
      <ax-flat-widget-line [name]="'General.TOTAL' | translate" [value]="values()[total]" [converter]="toKilowatt" [flows]="true" />
      @for (consumer of lines(); track consumer.channel) {
        <ax-flat-widget-line [name]="consumer.name" [value]="values()[consumer.channel]" [converter]="toKilowatt" />
      }
      <ax-flat-widget-line [name]="'General.otherConsumption' | translate" [value]="otherPower()" [converter]="toKilowatt" />
    </ax-flat-widget>
  `,
})
export class ConsumptionCard extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./consumption-popup'));
  protected readonly toKilowatt = CONVERT_WATT_TO_KILOWATT;
  protected readonly total = TOTAL_POWER;

  /**
   * Empty lists until the configuration is read: the card then shows the total and the rest only.
   */
  private readonly consumers = signal<Consumers>({ stations: [], meters: [] });
  /**
   * Stations come before meters, as in the popup. The channel serves both as the key into the
   * values and as the identity of the line.
   */
  protected readonly lines = computed(() => [
    ...this.consumers().stations.map(station => ({ name: METER_ALIAS_OR_ID(station), channel: stationPower(station) })),
    ...this.consumers().meters.map(meter => ({ name: METER_ALIAS_OR_ID(meter), channel: meterPower(meter) })),
  ]);

  /**
   * Recomputed when either the consumers or the values change.
   */
  protected readonly otherPower = computed(() => {
    const { stations, meters } = this.consumers();
    return CALCULATE_CONSUMPTION_OTHER_POWER(stations, meters, this.values());
  });

  protected override afterIsInitialized(): void {
    this.consumers.set(getLiveConsumers(this.config));
  }

  /**
   * Must run after the consumers are set, otherwise only the total and its phases are requested.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    const { stations, meters } = this.consumers();
    const measured = [TOTAL_POWER, ...meters.map(meterPower)];
    // The phases are for the popup: it opens without gaps.
    const withPhases = measured.flatMap(power => [power, ...THREE_PHASE.map(phase => power + phase)]);
    // Stations are added without phases. With one meter and one station this makes nine addresses:
    // four for the total, four for the meter, one for the station.
    return [...withPhases, ...stations.map(stationPower)].map(ChannelAddress.fromString);
  }
}
