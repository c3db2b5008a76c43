/*
 * Connects a card's line to the page's DataService, by filling in how AbstractLine follows
 * channels and which converter it falls back on.
 */
import { Directive, inject } from '@angular/core';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import type { Edge } from '@shared/edge/edge';
import { AbstractLine } from '@shared/components/line/abstract-line';
import { type CurrentValues, DataService } from '@shared/open-site/data-service';
import { followData } from '@shared/open-site/follow';

/** A line of a card. Its values come from the source of the page. */
@Directive()
export abstract class AbstractFlatWidgetLine extends AbstractLine {
  private readonly dataService = inject(DataService);

  protected override readonly defaultConverter = (value: ChannelValue): ChannelValue => value;

  /**
   * The function that followData returns goes straight to the caller. Nothing here keeps or calls
   * it, so ending the subscription is the caller's task.
   */
  protected override follow(edge: Edge, channels: readonly ChannelAddress[], onValues: (values: CurrentValues) => void): () => void {
    return followData(this.dataService, edge, channels, onValues);
  }
}
