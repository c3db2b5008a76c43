/*
 * Shows a line of energy for each listed consumer and, below them, what remains of the total. The
 * configuration gives the consumers, these give the lines, and the lines give both the rows and
 * the channels to ask for, so a row cannot lack its channel. The whole tile is a link to the
 * chart.
 */
import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_TO_KILO_WATTHOURS } from '@shared/format/value-texts';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Value } from '@shared/type/value';
import { calculateOtherConsumptionTotal } from '@shared/utils/energy';
import { getListedConsumers, isGroup, meterEnergy, stationEnergy, TOTAL_ENERGY } from './consumers';

/** Who has used how much. Without consumers of their own, only the total. */
@Component({
  selector: 'ax-consumption-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a
      axFlatWidget
      [title]="'General.consumption' | translate"
      [icon]="{ name: 'ax-consumption', color: 'warning' }"
      routerLink="consumptionchart"
    >
      @for (line of lines(); track line.energy) {
        <ax-flat-widget-line [name]="line.name" [value]="numberAt(line.energy)" [converter]="toKilowattHours" />
      }
      @if (lines().length > 0) {
        <ax-flat-widget-horizontal-line />
        <ax-flat-widget-line [name]="'General.otherConsumption' | translate" [value]="totalOtherEnergy()" [converter]="toKilowattHours" />
      } @else {
        <ax-flat-widget-line [value]="numberAt(total)" [converter]="toKilowattHours" />
      }
    </a>
  `,
})
export class ConsumptionTile extends AbstractFlatWidget {
  protected readonly total = TOTAL_ENERGY;
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;

  /**
   * Empty lists stand in until the configuration is there, so the tile starts with the total
   * alone.
   */
  private readonly consumers = computed(() => (this.isInitialized() ? getListedConsumers(this.config) : { stations: [], meters: [] }));
  protected readonly lines = computed(() => [
    ...this.consumers().stations.map(station => ({ name: station.alias, energy: stationEnergy(station) })),
    ...this.consumers().meters.map(meter => ({ name: meter.alias, energy: meterEnergy(meter) })),
  ]);
  /**
   * A group may have a line of its own, but it must not be subtracted. With two stations of 2000
   * and 3000 in a group of 5000, that energy would be taken off the total twice.
   */
  protected readonly totalOtherEnergy = computed(() => {
    const { stations, meters } = this.consumers();
    return calculateOtherConsumptionTotal(
      { result: { data: this.values() as Record<string, Value> } },
      stations.filter(station => !isGroup(station)),
      meters,
    );
  });

  protected override getChannelAddresses(): ChannelAddress[] {
    // The total is asked for even without consumers: it is then the only line, and otherwise the
    // other consumption is worked out from it.
    return [TOTAL_ENERGY, ...this.lines().map(({ energy }) => energy)].map(ChannelAddress.fromString);
  }
}
