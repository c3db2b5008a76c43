import { signal } from '@angular/core';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import { SubscribeChannelsRequest } from '@shared/jsonrpc/edge';
import type { ChannelAddress } from '@shared/type/channel-address';
import { equalsCheck } from '@shared/utils/array-utils';

// Cards appear one after another. Waiting a moment turns their dozen subscriptions into one request.
const SUBSCRIBE_DELAY_MS = 100;

type Send = (websocket: Websocket, request: SubscribeChannelsRequest) => Promise<unknown>;

/** What all screens together want to hear of one site. It is told as one list, and again after every change. */
export class ChannelSubscriptions {
  readonly areAccepted = signal(false);
  isPaused = false;

  /** In the order in which the owners came. */
  private readonly lists = new Map<string, readonly ChannelAddress[]>();
  private delay: ReturnType<typeof setTimeout> | null = null;
  private isClosed = false;

  constructor(private readonly send: Send) {}

  /** Puts the owner's former list out of force. */
  set(websocket: Websocket, owner: string, channels: readonly ChannelAddress[]): void {
    this.lists.set(owner, channels);
    this.tellChange(websocket);
  }

  release(websocket: Websocket, owner: string): void {
    this.lists.delete(owner);
    this.tellChange(websocket);
  }

  /** Every owner with exactly this list. */
  releaseEqual(websocket: Websocket, channels: readonly ChannelAddress[]): void {
    for (const [owner, list] of this.lists) {
      if (equalsCheck(list.map(String), channels.map(String))) {
        this.lists.delete(owner);
      }
    }
    this.tellChange(websocket);
  }

  releaseAll(websocket: Websocket): void {
    this.lists.clear();
    this.tellChange(websocket);
  }

  /** Whatever the peer was told before, it has forgotten, or never heard. */
  renew(websocket: Websocket): void {
    if (this.lists.size > 0) {
      this.tellSoon(websocket);
    }
  }

  pause(websocket: Websocket): void {
    if (!this.isPaused) {
      this.isPaused = true;
      this.tellSoon(websocket);
    }
  }

  resume(websocket: Websocket): void {
    if (this.isPaused) {
      this.isPaused = false;
      this.renew(websocket);
    }
  }

  close(): void {
    this.isClosed = true;
  }

  private tellChange(websocket: Websocket): void {
    if (!this.isPaused) {
      this.tellSoon(websocket);
    }
  }

  tellSoon(websocket: Websocket): void {
    this.delay ??= setTimeout(() => {
      this.delay = null;
      if (!this.isClosed) {
        void this.tell(websocket);
      }
    }, SUBSCRIBE_DELAY_MS);
  }

  private async tell(websocket: Websocket): Promise<void> {
    const channels = this.isPaused ? [] : [...this.lists.values()].flat();
    try {
      await this.send(websocket, new SubscribeChannelsRequest(channels));
      this.areAccepted.set(true);
    } catch (reason) {
      this.areAccepted.set(false);
      console.warn('Subscribing the channels failed', redact(reason));
    }
  }
}
