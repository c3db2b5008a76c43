/*
 * Shows the readings of a home storage as a page of cards. The configuration decides the cards,
 * the cards name the channels, and the values of those channels go back into the same cards in the
 * template. Each step is a signal or a function that reads one, so a changed configuration renews
 * the cards and the list of followed channels without further calls.
 */
import { Component, computed, inject } from '@angular/core';
import { watchChannels } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';
import { Service } from '@shared/service/service';
import type { Translate } from '@shared/type/translate';
import { followConfig } from '../../load-config';
import { SettingsPage } from '../../settings-page';
import { channelsOf } from '../readings';
import { ReadingsCard } from '../readings-list';
import { branaCards } from './brana-cards';
import { BranaCells } from './brana-cells';

/** Everything that the service needs to see of a home storage at once. */
@Component({
  selector: 'ax-brana-assistant',
  imports: [BranaCells, ReadingsCard, SettingsPage],
  providers: [PageChannels],
  template: `
    <ax-settings-page width="wide" [loading]="config">
      @if (cards(); as cards) {
        <div class="assistant" lang="de">
          <ax-readings-card [card]="cards.battery" [values]="values()" />
          <ax-readings-card [card]="cards.trackers" [values]="values()" />
          <div class="stack">
            <ax-readings-card [card]="cards.gridMeter" [values]="values()" />
            <ax-readings-card [card]="cards.backupMeter" [values]="values()" />
          </div>
          <ax-readings-card [card]="cards.storage" [values]="values()" />
          <ax-readings-card [card]="cards.inverter" [values]="values()" />
          <ax-readings-card class="half" [card]="cards.cellVoltages" [values]="values()">
            <ax-brana-cells [hasBranaBattery]="config.value()?.getComponent('battery0')?.factoryId === 'Battery.Tirvane.Brana'" />
          </ax-readings-card>
          <ax-readings-card [card]="cards.cellTemperatures" [values]="values()" />
        </div>
      }
    </ax-settings-page>
  `,
  styleUrl: '../assistant.css',
})
export class BranaServiceAssistantComponent {
  private readonly translate = inject(Service).translate;
  /** Beside all the texts that have no other language. */
  private readonly german: Translate = { instant: (key, params) => this.translate.instant(key, params, 'de') };

  protected readonly config = followConfig();
  protected readonly cards = computed(() => {
    const config = this.config.value();
    return config && branaCards(config, this.german);
  });
  /**
   * The channels come from the cards themselves, so a new line in `branaCards` is followed without
   * a change here. Before there are cards the list is empty.
   */
  protected readonly values = watchChannels(() => channelsOf(Object.values(this.cards() ?? {})));
}
