import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import type { WidgetIcon } from '@shared/components/flat/flat-widget';
import { addIcons } from '@shared/components/icon/icon';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ValueFilter, ValueToText } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';

export interface Durations {
  readonly title: string;
  /** With its drawing, unless it is one of the system's own. */
  readonly icon: WidgetIcon & { readonly drawing?: string };
  /** The chart page, from the history screen on. */
  readonly link: readonly string[];
  readonly format: ValueToText;
  /** Each channel counts seconds. */
  readonly rows: readonly { readonly name: string; readonly channel: string; readonly filter?: ValueFilter }[];
}

/** What was counted for less than a minute isn't worth a line. */
export const FILTER_NULL_WITH_THRESHOLD: ValueFilter = seconds => Number.isFinite(seconds) && Number(seconds) > 59;

/** A tile of the whole site has no component. */
export type DescribeDurations = (translate: Translate, component: EdgeComponent, config: EdgeConfig) => Durations;

/** How long a controller was in each of its states. */
@Component({
  selector: 'ax-duration-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    @if (durations(); as tile) {
      <a axFlatWidget [title]="tile.title" [icon]="tile.icon" [routerLink]="tile.link">
        @for (row of tile.rows; track $index) {
          @if (row.filter?.(numberAt(row.channel)) ?? true) {
            <ax-flat-widget-line [name]="row.name" [value]="numberAt(row.channel)" [converter]="tile.format" />
          }
        }
      </a>
    }
  `,
})
export class DurationTile extends AbstractFlatWidget {
  readonly describe = input.required<DescribeDurations>();

  protected readonly durations = computed(() => {
    const isThere = this.isInitialized() && (!this.componentId() || this.component());
    return isThere ? this.describe()(this.service.translate, this.component()!, this.config) : null;
  });

  protected override afterIsInitialized(): void {
    const icon = this.durations()?.icon;
    if (icon?.drawing) {
      addIcons({ [icon.name]: icon.drawing });
    }
  }

  protected override getChannelAddresses(): ChannelAddress[] {
    return this.durations()?.rows.map(({ channel }) => ChannelAddress.fromString(channel)) ?? [];
  }
}
