/*
 * Turns the configuration into cards of readings and watches the channels that these cards name.
 * Firmware versions take a path of their own: their channels are looked up for the current list of
 * batteries, joined to one text and built into the battery rows. Beside the cards, one battery at
 * a time is selected, for which the card and the chart of its cells are made.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { NATURES } from '@shared/edge/natures';
import { watchChannels } from '@shared/open-site/follow';
import { ownEdge } from '@shared/open-site/own-edge';
import { PageChannels } from '@shared/open-site/page-channels';
import { Service } from '@shared/service/service';
import { Panel } from '@shared/components/panel/panel';
import { followConfig } from '../../load-config';
import { SettingsPage } from '../../settings-page';
import { CellVoltageChart } from '../cell-voltage-chart';
import { lookUpChannels } from '../look-up-channels';
import { card, cellVoltageCard, channelsOf } from '../readings';
import { ReadingsCard, ReadingsList } from '../readings-list';
import { batteryRow, COOLING_CARD, inverterRow, storageCard, toneOfSpread } from './gravor-cards';
import { gravorChart } from './gravor-chart';

/** The batteries, inverters and cooling unit of a container storage. */
@Component({
  selector: 'ax-gravor-assistant',
  imports: [CellVoltageChart, IonSelect, IonSelectOption, Panel, ReadingsCard, ReadingsList, SettingsPage],
  providers: [PageChannels],
  templateUrl: './gravor-assistant.html',
  styleUrl: '../assistant.css',
})
export class GravorServiceAssistantComponent {
  private readonly edge = ownEdge();
  private readonly translate = inject(Service).translate;

  protected readonly config = followConfig();
  /**
   * Empty until the configuration is there, so what builds on it needs no check of its own.
   */
  protected readonly batteries = computed(() => this.config.value()?.getComponentsByFactory('Battery.EnfasBms') ?? []);
  private readonly firmware = lookUpChannels(computed(() => this.batteries().flatMap(({ id }) => this.firmwareChannels(id))));

  /**
   * Reads the looked-up firmware too, so the rows are built again as its parts arrive.
   */
  protected readonly cards = computed(() => {
    const inverters = this.config.value()?.getComponentsImplementingNature(NATURES.ManagedSymmetricBatteryInverter) ?? [];
    return {
      batteries: card(
        'Batterie',
        this.batteries().map(battery => batteryRow(battery, this.firmwareOf(battery.id))),
      ),
      inverters: card('Wechselrichter', inverters.map(inverterRow)),
      cooling: COOLING_CARD,
      storage: storageCard(this.translate),
    };
  });
  /** The cells of the chosen battery are among them. */
  protected readonly values = watchChannels(() => channelsOf(Object.values(this.cards())));

  protected readonly chosenId = signal('');
  /**
   * Falls back to the first battery when none has the chosen id, for instance after a new
   * configuration dropped it. Without batteries it is undefined, and `selected` becomes null.
   */
  private readonly selectedId = computed(() => (this.batteries().find(({ id }) => id === this.chosenId()) ?? this.batteries().at(0))?.id);
  protected readonly selected = computed(() => {
    const id = this.selectedId();
    return id ? { id, card: cellVoltageCard(id, toneOfSpread), chart: gravorChart(id) } : null;
  });

  private firmwareChannels(batteryId: string): string[] {
    // Older Edges misspell it.
    const patch = this.edge.isVersionAtLeast('2025.2.2') ? 'Patch' : 'Path';
    // Their order is that of the version text, and `firmwareOf` looks the values up by the same
    // addresses.
    return ['Major', 'Minor', patch].map(part => `${batteryId}/SoftwareVersion${part}`);
  }

  private firmwareOf(batteryId: string): string | null {
    // All parts must have arrived: 1, 0 and 3 give "1.0.3", a 0 being a value like others. If one
    // is absent the answer is null, and the row shows no version rather than half of one.
    const parts = this.firmwareChannels(batteryId).map(address => this.firmware()[address]);
    return parts.includes(undefined) ? null : parts.join('.');
  }
}
