import { signal } from '@angular/core';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import { SubscribeChannelsRequest } from '@shared/jsonrpc/edge';
import type { ChannelAddress } from '@shared/type/channel-address';
import { equalsCheck } from '@shared/utils/array-utils';
import { runAt } from '@shared/utils/run-at';
import { SILENCE_MS } from './current-data';
import { pauseAfter } from './retry-pauses';

// Cards appear one after another. Waiting a moment turns their dozen subscriptions into one request.
const SUBSCRIBE_DELAY_MS = 100;

type Send = (websocket: Websocket, request: SubscribeChannelsRequest) => Promise<unknown>;

/**
 * What all screens together want to hear of one site. It is told as one list, again after every change, and after growing pauses for as
 * long as no values come: nobody tells that a site has gone. Asked again, its Backend says so, or it sends what it refused at first.
 */
export class ChannelSubscriptions {
  readonly areAccepted = signal(false);
  /** When the last values came. */
  readonly valuesAt = signal<Date | null>(null);
  isPaused = false;

  /** In the order in which the owners came. */
  private readonly lists = new Map<string, readonly ChannelAddress[]>();
  private delay: ReturnType<typeof setTimeout> | null = null;
  private isClosed = false;
  /** The list that was told last, until the site has taken it. */
  private untaken: SubscribeChannelsRequest | null = null;
  private vainAttempts = 0;
  private callOffAttempt: () => void = () => undefined;

  /** `openAnew`: for a site that has taken the list, but whose values don't come through. */
  constructor(
    private readonly send: Send,
    private readonly openAnew: (websocket: Websocket) => void,
  ) {}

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
  tellAnew(websocket: Websocket): void {
    this.vainAttempts = 0;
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
      this.tellAnew(websocket);
    }
  }

  close(): void {
    this.isClosed = true;
    this.callOffAttempt();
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
    const request = (this.untaken = new SubscribeChannelsRequest(channels));
    const pause = pauseAfter(this.vainAttempts + 1);
    this.callOffAttempt();
    if (channels.length > 0) {
      this.tryAgainAfter(Math.max(SILENCE_MS, pause), websocket);
    }
    const refusal = await this.send(websocket, request).then(
      () => null,
      (reason: unknown) => ({ reason }),
    );
    if (refusal) {
      console.warn('Subscribing the channels failed', redact(refusal.reason));
    }
    if (request === this.untaken) {
      this.areAccepted.set(!refusal);
      if (!refusal) {
        this.untaken = null;
      } else if (channels.length > 0 && !this.isClosed) {
        this.tryAgainAfter(pause, websocket);
      }
    }
  }

  private tryAgainAfter(pause: number, websocket: Websocket): void {
    this.callOffAttempt();
    this.callOffAttempt = runAt(Date.now() + pause, () => {
      const silence = Date.now() - Number(this.valuesAt());
      if (!this.untaken && silence < SILENCE_MS) {
        this.vainAttempts = 0;
        this.tryAgainAfter(SILENCE_MS - silence, websocket);
      } else if (websocket.status === 'online') {
        this.vainAttempts++;
        if (!this.untaken) {
          this.openAnew(websocket);
        }
        void this.tell(websocket);
      } else {
        this.tryAgainAfter(pause, websocket);
      }
    });
  }
}
