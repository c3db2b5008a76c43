/*
 * Sums up a cluster of charging stations on a card: how many there are and what they draw
 * together, or a configuration error in place of both. The stations come from the configuration,
 * and the channels to subscribe to follow from them. The popup behind the card shares these
 * values.
 */
import { Component, computed } from '@angular/core';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { ChannelAddress } from '@shared/type/channel-address';
import { CONVERT_TO_WATT } from '@shared/format/value-texts';
import { getStations } from '@shared/edge/cluster-stations';

/**
 * The value of the cluster's State channel at which the error line replaces the number of stations
 * and their power.
 */
const FAULT = 3;

/* More than the card shows: what opens above it has these values at once. */
const OF_CLUSTER = ['ChargePower', 'Phases', 'Plug', 'Status', 'State', 'EnergySession', 'MinimumHardwarePower', 'MaximumHardwarePower'];
/**
 * Asked for once per station: ten channels, so a cluster of three stations adds thirty addresses.
 */
const OF_STATION = [
  'ChargePower',
  'MaximumHardwarePower',
  'MinimumHardwarePower',
  'MaximumPower',
  'Phases',
  'Plug',
  'Status',
  'State',
  'EnergySession',
  'Alias',
];

/** Several charging stations that share what is there. */
@Component({
  selector: 'ax-evcs-cluster-card',
  imports: [CARD_COMPONENTS],
  template: `
    <ax-flat-widget
      [title]="alias() ?? ('Edge.Index.Widgets.EVCS.chargingStationCluster' | translate)"
      [icon]="{ name: 'ax-evcs', color: 'warning' }"
      [popup]="openPopup"
    >
      @if (hasFault()) {
        <ax-flat-widget-line [name]="'Edge.Index.Widgets.EVCS.clusterConfigError' | translate" [leftColumnWidth]="100" />
      } @else {
        <ax-flat-widget-line [name]="'Edge.Index.Widgets.EVCS.amountOfChargingStations' | translate" [value]="stations().length" />
        <ax-flat-widget-line
          [name]="'Edge.Index.Widgets.EVCS.totalChargingPower' | translate"
          [value]="values()[own('ChargePower')]"
          [converter]="toWatt"
          [flows]="true"
        />
      }
    </ax-flat-widget>
  `,
})
export class Evcs_Api_ClusterComponent extends AbstractFlatWidget {
  protected readonly openPopup = this.popup(() => import('./evcs-cluster-popup'));
  protected readonly toWatt = CONVERT_TO_WATT;
  /**
   * Undefined lets the template fall back to the translated title; an empty alias would not, as
   * `??` passes it through.
   */
  protected readonly alias = computed(() => this.component()?.properties['alias'] as string | undefined);
  /**
   * Before the widget is initialized this is an empty list, so the configuration isn't searched
   * too early.
   */
  protected readonly stations = computed(() => (this.isInitialized() ? getStations(this.config, this.component()) : []));
  protected readonly hasFault = computed(() => this.numberAt(this.own('State')) === FAULT);

  /**
   * Built from stations(), and therefore empty if it is asked for before the widget is
   * initialized.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return this.stations().flatMap(({ id }) => OF_STATION.map(channel => new ChannelAddress(id, channel)));
  }

  protected override getChannelIds(): string[] {
    return OF_CLUSTER;
  }
}
