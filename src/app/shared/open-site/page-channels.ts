import { inject, Injectable, signal, untracked } from '@angular/core';
import type { Edge } from '@shared/edge/edge';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import { uuid } from '@shared/utils/uuid';
import { isPageShown, pageEffect } from './own-edge';
import { EDGE_STATE } from './open-site';
import { Service } from '@shared/service/service';

/**
 * The channels that the cards and lines of one page have subscribed. They rest while the page is kept beneath another one.
 * Such a page provides its own. Popups share the root's, which never rests.
 */
@Injectable({ providedIn: 'root' })
export class PageChannels {
  private readonly service = inject(Service);
  private readonly subscriptions = new Map<string, { edge: Edge; channels: readonly ChannelAddress[] }>();
  private isResting = false;
  private readonly isBehind = signal(false);

  /** From the beginning of a rest until the site sends the page's channels again. */
  readonly areOutdated = this.isBehind.asReadonly();

  constructor() {
    const isShown = isPageShown();
    pageEffect(() => {
      const isResting = !isShown();
      untracked(() => this.setResting(isResting));
    });
  }

  /** Gives what ends it. */
  subscribe(edge: Edge, channels: readonly ChannelAddress[]): () => void {
    if (channels.length === 0) {
      return () => undefined;
    }
    const id = uuid();
    this.subscriptions.set(id, { edge, channels });
    if (!this.isResting) {
      edge.subscribeChannels(this.service.websocket, id, channels);
    }
    return () => {
      if (this.subscriptions.delete(id) && !this.isResting) {
        edge.unsubscribeChannels(this.service.websocket, id);
      }
    };
  }

  /** What the site sends for other screens would empty the cards, and the page would lose its place. */
  accept(values: ChannelValues): boolean {
    if (untracked(this.isBehind) && !this.isResting) {
      const awaited = [...this.subscriptions.values()]
        .flatMap(({ channels }) => channels.map(String))
        .filter(address => address !== `${EDGE_STATE}`);
      this.isBehind.set(awaited.length > 0 && !awaited.some(address => address in values));
    }
    return !untracked(this.isBehind);
  }

  private setResting(isResting: boolean): void {
    if (isResting === this.isResting) {
      return;
    }
    this.isResting = isResting;
    this.isBehind.set(true);
    for (const [id, { edge, channels }] of this.subscriptions) {
      if (isResting) {
        edge.unsubscribeChannels(this.service.websocket, id);
      } else {
        edge.subscribeChannels(this.service.websocket, id, channels);
      }
    }
  }
}
