import { DestroyRef, inject, Injectable, type OnDestroy } from '@angular/core';
import { filter, type Subscription } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { type CurrentValues, DataService } from './data-service';
import { awaitValues, firstValues } from './follow';
import { ownEdgeId } from './own-edge';
import { PageChannels } from './page-channels';
import { Service } from '@shared/service/service';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { assertIsDefined } from '@shared/utils/assertion-utils';

const RELOAD_DELAY_MS = 1000;

interface Registration {
  readonly channels: string;
  release(): void;
}

/** Gives what the site sends at this moment. One instance serves one page with its cards, which provides its `PageChannels` too. */
@Injectable()
export class LiveDataService extends DataService implements OnDestroy {
  private readonly service = inject(Service);
  private readonly pageChannels = inject(PageChannels);
  private readonly destroyRef = inject(DestroyRef);
  private readonly registrations: Registration[] = [];
  private subscription: Subscription | null = null;

  constructor() {
    super();
    // Where no card asks for anything, the page hears at least that the site is alive.
    void this.service.getCurrentEdge(ownEdgeId()).then(edge => this.destroyRef.destroyed || this.edge || this.follow(edge));
  }

  override getValues(channels: readonly ChannelAddress[], edge: Edge): void {
    // Cards that come back with their site haven't been left without an answer yet.
    this.lastUpdated.set(new Date());
    this.registrations.push({ channels: channels.join(), release: this.pageChannels.subscribe(edge, channels) });
    this.follow(edge);
  }

  override unsubscribeFromChannels(channels: readonly ChannelAddress[]): void {
    this.lastUpdated.set(null);
    const released = channels.join();
    const index = this.registrations.findIndex(registration => registration.channels === released);
    if (index >= 0) {
      this.registrations.splice(index, 1)[0].release();
    }
  }

  /** For what is needed once: the values of the channels at the first moment in which all have one. Waits as long as it takes. */
  subscribeAndGetFirstValidValueForChannels(channels: readonly ChannelAddress[]): Promise<CurrentValues> {
    assertIsDefined(this.edge);
    return firstValues(this, this.edge, channels, this.destroyRef);
  }

  /** The same for a channel that somebody else asks for. */
  async getFirstValidValueForChannel(channel: ChannelAddress): Promise<NonNullable<ChannelValue>> {
    return (await awaitValues(this, [channel], this.destroyRef)).allComponents[`${channel}`]!;
  }

  override refresh(): void {
    setTimeout(() => location.reload(), RELOAD_DELAY_MS);
  }

  ngOnDestroy(): void {
    this.subscription?.unsubscribe();
    this.registrations.splice(0).forEach(registration => registration.release());
  }

  /** However many have registered, one arrival of data is told once. */
  private follow(edge: Edge): void {
    if (this.edge === edge) {
      return;
    }
    this.edge = edge;
    this.subscription?.unsubscribe();
    this.subscription = edge.currentData.pipe(filter(({ channel }) => this.pageChannels.accept(channel))).subscribe(({ channel }) => {
      this.lastUpdated.set(new Date());
      this.currentValue.next({ allComponents: channel });
    });
  }
}
