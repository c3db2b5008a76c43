/*
 * Shows a card for each storage system, with its readings and those of the controllers that act on
 * it, and a last card naming the scheduled controllers that aren't evaluated. The configuration
 * drives it all: the cards are computed from it, the watched channels from the cards, and the
 * values go back to the cards, where each figure finds its own by address.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { watchChannels } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';
import { Service } from '@shared/service/service';
import { followConfig } from '../../load-config';
import { SettingsPage } from '../../settings-page';
import { channelsOf } from '../readings';
import { ReadingsCard } from '../readings-list';
import { ignoredCard, ignoredControllers, storageCards } from './power-cards';

/** What decides how much power each storage system may and does deliver. */
@Component({
  selector: 'ax-power-assistant',
  imports: [Icon, ReadingsCard, SettingsPage, TranslatePipe],
  providers: [PageChannels],
  // Nothing here can be operated: the cards take the focus, so that the keyboard can scroll.
  template: `
    <ax-settings-page [loading]="config">
      @if (config.value()) {
        <div class="info-line">
          <ax-icon name="information-circle-outline" aria-hidden="true" />
          <p>{{ 'SETTINGS.POWER_ASSISTANT.INFO' | translate }}</p>
        </div>
      }
      @for (card of cards(); track $index) {
        <ax-readings-card role="group" tabindex="0" [attr.aria-label]="card.title" [card]="card" [values]="values()" />
      }
    </ax-settings-page>
  `,
})
export class PowerAssistantComponent {
  private readonly translate = inject(Service).translate;

  protected readonly config = followConfig();
  protected readonly cards = computed(() => {
    const config = this.config.value();
    // No cards before the configuration is there. Afterwards the ignored card is present even if
    // it has no rows.
    return config ? [...storageCards(config, this.translate), ignoredCard(config)] : [];
  });
  /**
   * The ignored controllers add nothing to watch, as their figures have no channels.
   */
  protected readonly values = watchChannels(() => channelsOf(this.cards()));

  constructor() {
    addIcons({ informationCircleOutline });
    // Runs again with each new configuration and logs nothing while there is none.
    effect(() => {
      const config = this.config.value();
      // Without their properties: those may hold keys and passwords.
      for (const { id, factoryId } of config ? ignoredControllers(config) : []) {
        console.info(`Ignore Controller: ${id} (${factoryId})`);
      }
    });
  }
}
