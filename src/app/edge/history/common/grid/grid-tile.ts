/*
 * Lists the grid's energies and, where restrictions are possible, the durations of outages and
 * restrictions, and links to the grid chart. The same condition decides which lines are shown and
 * which channels are requested. Each line carries its own channel and converter, so the template
 * treats energies and durations alike.
 */
import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { hasRestriction, RESTRICTION_MODE } from '@shared/edge/grid-state';
import { CONVERT_TO_KILO_WATTHOURS } from '@shared/format/value-texts';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { Language } from '@shared/type/language';
import { formatSecondsToDuration } from '@shared/utils/time-utils';
import { BOUGHT, OFF_GRID_TIME, RESTRICTION_TIME, SOLD } from './grid-channels';

/**
 * Only null and undefined become a dash; 0 seconds is a real value and is formatted as a duration.
 */
const toDuration = (seconds: ChannelValue) => (seconds == null ? '-' : formatSecondsToDuration(Number(seconds), Language.numberLocale())!);

/**
 * The order here is the order in the tile, with the durations after the energies.
 */
const ENERGIES = [
  { name: 'General.gridSellAdvanced', channel: SOLD, converter: CONVERT_TO_KILO_WATTHOURS },
  { name: 'General.gridBuyAdvanced', channel: BOUGHT, converter: CONVERT_TO_KILO_WATTHOURS },
];
const DURATIONS = [
  { name: 'GRID_STATES.OFF_GRID', channel: OFF_GRID_TIME, converter: toDuration },
  { name: 'GRID_STATES.RESTRICTION', channel: RESTRICTION_TIME, converter: toDuration },
];

/** What was sold and bought and, where the grid operator can restrict the site, for how long the grid was not fully there. */
@Component({
  selector: 'ax-grid-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a axFlatWidget [title]="'General.grid' | translate" [icon]="{ name: 'ax-grid', color: 'dark' }" routerLink="gridchart">
      @for (line of lines(); track line) {
        <ax-flat-widget-line [name]="line.name | translate" [value]="numberAt(line.channel)" [converter]="line.converter" />
      }
    </a>
  `,
})
export class GridTile extends AbstractFlatWidget {
  /**
   * Before initialization the energies alone are shown, and the configuration is not touched. The
   * line objects are constants, so tracking them by identity keeps the existing rows when the
   * durations join.
   */
  protected readonly lines = computed(() => (this.isInitialized() && hasRestriction(this.config) ? [...ENERGIES, ...DURATIONS] : ENERGIES));

  /**
   * Has to stay in step with the lines: a channel that is shown there must be requested here under
   * the same condition.
   */
  protected override getChannelAddresses(): ChannelAddress[] {
    return [SOLD, BOUGHT, ...(hasRestriction(this.config) ? [RESTRICTION_MODE, RESTRICTION_TIME, OFF_GRID_TIME] : [])].map(
      ChannelAddress.fromString,
    );
  }
}
