import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import type { CurrentValues } from '@shared/open-site/data-service';
import { ownEdgeId } from '@shared/open-site/own-edge';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import { type ChannelValues, numberIn } from '@shared/type/channel-value';

/** What cards and popups have in common: a site, its present configuration, and the values of the channels that they have named. */
export abstract class AbstractWidget {
  /** Until then `edge` and `config` aren't there. */
  protected readonly isInitialized = signal(false);
  protected edge!: Edge;
  /** All of one moment, so that they add up. */
  protected readonly values = signal<ChannelValues>({});

  protected readonly service = inject(Service);
  protected readonly destroyRef = inject(DestroyRef);

  private readonly edgeId = ownEdgeId();
  private readonly latestConfig = signal<EdgeConfig | undefined>(undefined);

  /** A template or a `computed` that reads it follows every change on the site. */
  protected get config(): EdgeConfig {
    return this.latestConfig() as EdgeConfig;
  }

  /** The id of the component that this is about. */
  protected abstract ownId(): string | undefined;

  /** The address of a channel of the own component. */
  protected own(channelId: string): string {
    return `${this.ownId() ?? ''}/${channelId}`;
  }

  /** Null until the site has sent a number. */
  protected numberAt(address: string): number | null {
    return numberIn(this.values(), address);
  }

  protected textAt(address: string): string | null {
    const value = this.values()[address];
    return typeof value === 'string' ? value : null;
  }

  protected getChannelAddresses(): ChannelAddress[] {
    return [];
  }

  /** Channels of the own component. */
  protected getChannelIds(): string[] {
    return [];
  }

  /** Runs at once with what is known, then with every arrival of data. A missing value is absent, never 0. */
  protected onCurrentData(_currentData: CurrentValues): void {
    // For what must happen at each arrival. What only shows values reads `values` instead.
  }

  /** The site of the page, once it is open, whichever others are opened before. For a popup the open one. */
  protected waitForEdge(): Promise<Edge> {
    return this.service.getCurrentEdge(this.edgeId);
  }

  /** For those that follow no values: waits for the open site and its configuration. */
  protected async connect(): Promise<void> {
    const edge = await this.waitForEdge();
    const config = await edge.getFirstValidConfig(this.service.websocket);
    if (!this.destroyRef.destroyed) {
      this.followConfig(edge, config);
      this.isInitialized.set(true);
    }
  }

  protected followConfig(edge: Edge, first: EdgeConfig, onConfig?: (config: EdgeConfig) => void): void {
    this.edge = edge;
    this.latestConfig.set(first);
    edge.config.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(config => {
      if (config?.isValid()) {
        this.latestConfig.set(config);
        onConfig?.(config);
      }
    });
  }

  /** `follow` starts to follow channels and gives what ends it. It starts anew when a setting names others, such as another meter. */
  protected followChannels(follow: (channels: readonly ChannelAddress[]) => () => void): void {
    let channels = this.allChannels();
    let stop = follow(channels);
    this.destroyRef.onDestroy(() => stop());
    this.edge.config.pipe(skip(1), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      const id = this.ownId();
      const isGone = id && !this.config.getComponent(id);
      const latest = isGone ? channels : this.allChannels();
      if (latest.join() !== channels.join()) {
        stop();
        channels = latest;
        stop = follow(channels);
      }
    });
  }

  protected allChannels(): ChannelAddress[] {
    const id = this.ownId();
    return [...this.getChannelAddresses(), ...(id ? this.getChannelIds().map(channelId => new ChannelAddress(id, channelId)) : [])];
  }

  protected receive(currentData: CurrentValues): void {
    this.values.set(currentData.allComponents);
    this.onCurrentData(currentData);
  }
}
