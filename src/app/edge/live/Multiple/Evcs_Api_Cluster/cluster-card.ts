/*
 * Sums up a cluster of charging stations: their number and total power, or a single line about a
 * configuration error. Alias and stations are taken from the configuration after initialization,
 * while the fault follows the cluster's State channel with each update. The stations also decide
 * which channels are requested for the popup.
 */
import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EdgeComponent } from '../../../../shared/components/edge/edgeconfig';
import { AbstractFlatWidget } from '../../../../shared/components/flat/abstract-flat-widget';
import { FlatWidgetComponent } from '../../../../shared/components/flat/flat-widget';
import { FlatWidgetLineComponent } from '../../../../shared/components/flat/flat-widget-line';
import type { CurrentValues } from '../../../../shared/components/shared/dataservice';
import { popup } from '../../../../shared/components/shared/popup';
import { ChannelAddress } from '../../../../shared/type/channel-address';
import { CONVERT_TO_WATT } from '../../../../shared/utils/value-texts';
import { getStations } from './cluster-stations';

/**
 * The one value of State that replaces the normal lines by the error line.
 */
const FAULT = 3;

/** Several charging stations that share what is there. */
@Component({
  selector: 'ax-evcs-cluster',
  imports: [FlatWidgetComponent, FlatWidgetLineComponent, TranslatePipe],
  template: `
    @if (isInitialized()) {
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
            [channelAddress]="componentId() + '/ChargePower'"
            [converter]="toWatt"
            [flows]="true"
          />
        }
      </ax-flat-widget>
    }
  `,
})
export class EvcsClusterCard extends AbstractFlatWidget {
  protected readonly openPopup = popup(
    () => import('./cluster-popup'),
    () => ({ component: this.component }),
  );
  protected readonly toWatt = CONVERT_TO_WATT;
  /**
   * Undefined lets the title fall back to the translated general name. An empty alias would not,
   * as ?? only passes over null and undefined.
   */
  protected readonly alias = signal<string | undefined>(undefined);
  protected readonly stations = signal<readonly EdgeComponent[]>([]);
  /**
   * False until a State has arrived, so the card starts with its normal lines.
   */
  protected readonly hasFault = signal(false);

  protected override afterIsInitialized(): void {
    this.alias.set(this.component?.properties['alias'] as string | undefined);
    this.stations.set(getStations(this.config, this.component));
  }

  /**
   * Depends on afterIsInitialized having filled the stations; before that the list is empty. Two
   * stations evcs0 and evcs1 give evcs0/ChargePower and evcs1/ChargePower.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    // For the popup's chart, which is then drawn without waiting.
    return this.stations().map(({ id }) => new ChannelAddress(id, 'ChargePower'));
  }

  /**
   * Only State is needed in code. The cluster's own ChargePower is named by its line in the
   * template.
   */
  protected override getChannelIds(): string[] {
    return ['State'];
  }

  protected override onCurrentData({ allComponents }: CurrentValues): void {
    // The comparison is strict: a missing State, or any number other than 3, counts as no fault.
    this.hasFault.set(allComponents[`${this.componentId()}/State`] === FAULT);
  }
}
