/*
 * Shows a card that links to the production chart and has one energy line for each enabled
 * producer. Each line gets the address of its producer's energy and a converter, so the card
 * itself handles no values.
 */
import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { CONVERT_TO_KILO_WATTHOURS } from '@shared/format/value-texts';
import { getEnabledProducers } from './producers';

/** Everything that produces, with its energy. */
@Component({
  selector: 'ax-production-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a axFlatWidget [title]="'General.production' | translate" [icon]="{ name: 'ax-production' }" routerLink="productionchart">
      @for (producer of producers(); track producer.energy) {
        <ax-flat-widget-line [name]="producer.component.alias" [channelAddress]="producer.energy" [converter]="toKilowattHours" />
      }
    </a>
  `,
})
export class ProductionTile extends AbstractFlatWidget {
  protected readonly toKilowattHours = CONVERT_TO_KILO_WATTHOURS;
  /**
   * Reads the config only once the widget is initialized; until then the list is empty and the
   * card has no lines.
   */
  protected readonly producers = computed(() => (this.isInitialized() ? getEnabledProducers(this.config) : []));
}
