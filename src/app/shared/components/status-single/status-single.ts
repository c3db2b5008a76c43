/*
 * Shows the active components of the open site by category, marks those whose State is above zero,
 * and for an unfolded one lists the state channels that are set. start() fetches the site and its
 * config, fills the categories and lets each new set of current data replace the values. Folding
 * and unfolding change only the stateChannels map. After each such change subscribe() builds the
 * whole list of addresses again from the categories and that map, so both must be up to date
 * before it runs.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import alertOutline from 'ionicons-svg/alert-outline.svg' with { loader: 'text' };
import analyticsOutline from 'ionicons-svg/analytics-outline.svg' with { loader: 'text' };
import arrowDownCircleOutline from 'ionicons-svg/arrow-down-circle-outline.svg' with { loader: 'text' };
import arrowUpCircleOutline from 'ionicons-svg/arrow-up-circle-outline.svg' with { loader: 'text' };
import checkmarkCircleOutline from 'ionicons-svg/checkmark-circle-outline.svg' with { loader: 'text' };
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import { ComponentJsonApiRequest } from '@shared/jsonrpc/base';
import { GetStateChannelsOfComponentRequest, type StateChannel } from '@shared/jsonrpc/component';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import { EdgePermission } from '@shared/type/permissions';
import type { Edge } from '@shared/edge/edge';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { type ComponentsOfCategory, listActiveComponents } from '@shared/edge/factory-categories';
import { ModalComponent } from '@shared/components/modal/modal';
import { CATEGORY_ICONS } from './category-icons';
import { StateBadge } from './state-badge';
import { addIcons, Icon } from '@shared/components/icon/icon';

/**
 * Looked up by the level of a state channel. getStateChannels() gives '' for a channel whose
 * config names no level, and '' has no entry here.
 */
const LEVELS: Record<string, { look: string; text: string }> = {
  INFO: { look: 'good', text: 'General.info' },
  WARNING: { look: 'care', text: 'General.warning' },
  FAULT: { look: 'stop', text: 'General.fault' },
};

/** The popup that tells how the open site is, component by component, and for each what it reports. */
@Component({
  selector: 'ax-status-single',
  imports: [Icon, ModalComponent, StateBadge, TranslatePipe],
  templateUrl: './status-single.html',
  styleUrl: './status-single.css',
})
export default class StatusSingleComponent {
  static readonly SELECTOR = 'statussingle';

  protected readonly config = signal<EdgeConfig | null>(null);
  protected readonly categories = signal<ComponentsOfCategory[]>([]);
  /**
   * The latest value of each subscribed channel under 'componentId/channelId', replaced as a whole
   * with each emission.
   */
  protected readonly values = signal<ChannelValues>({});
  /** What the unfolded components can report. An empty list until the Edge has answered. */
  protected readonly stateChannels = signal<ReadonlyMap<string, readonly StateChannel[]>>(new Map());
  protected readonly levels = LEVELS;

  private readonly service = inject(Service);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Set in start() before the categories get their list, so whatever is called for a listed
   * component finds it.
   */
  private edge!: Edge;

  constructor() {
    addIcons({
      ...CATEGORY_ICONS,
      alertOutline,
      analyticsOutline,
      arrowDownCircleOutline,
      arrowUpCircleOutline,
      checkmarkCircleOutline,
      informationOutline,
    });
    void this.start();
  }

  /** Without a warning or a hint there is nothing to show below it. */
  protected isWorthUnfolding({ id }: EdgeComponent): boolean {
    // A State that hasn't arrived counts as 0 and keeps the component folded; a State of 2 gives 2
    // > 0 and lets it unfold.
    return Number(this.values()[`${id}/State`] ?? 0) > 0;
  }

  protected activeChannels({ id }: EdgeComponent): StateChannel[] {
    // Only the number 1 counts as set. A channel without a value yet is left out, and a component
    // that isn't unfolded gives an empty list.
    return (this.stateChannels().get(id) ?? []).filter(channel => this.values()[`${id}/${channel.id}`] === 1);
  }

  protected async subscribeInfoChannels({ id }: EdgeComponent): Promise<void> {
    // The empty entry marks the component as unfolded while the answer is awaited. The check below
    // looks for it, so without this line each answer would be dropped.
    this.setStateChannels(id, []);
    const channels = await this.getStateChannels(id);
    // Folded again meanwhile, or the popup is closed: nobody waits for it any more.
    if (this.stateChannels().has(id) && !this.destroyRef.destroyed) {
      // Has to come before subscribe(), which takes the addresses from this map.
      this.setStateChannels(id, channels);
      this.subscribe();
    }
  }

  protected unsubscribeInfoChannels({ id }: EdgeComponent): void {
    // Builds a new Map, because a signal that gets the same object back tells nobody of a change.
    this.stateChannels.update(channels => new Map([...channels].filter(([componentId]) => componentId !== id)));
    this.subscribe();
  }

  private async start(): Promise<void> {
    const edge = await this.service.getCurrentEdge();
    const config = await edge.getFirstValidConfig(this.service.websocket);
    // The popup may have been closed during the two awaits. Then nothing may be subscribed any
    // more.
    if (this.destroyRef.destroyed) {
      return;
    }
    this.edge = edge;
    this.config.set(config);
    this.categories.set(listActiveComponents(config, [], this.service.translate));
    // After an await there is no injection context left, so the DestroyRef has to be handed over.
    edge.currentData.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(({ channel }) => this.values.set(channel));
    this.subscribe();
    this.destroyRef.onDestroy(() => edge.unsubscribeChannels(this.service.websocket, StatusSingleComponent.SELECTOR));
  }

  private async getStateChannels(componentId: string): Promise<StateChannel[]> {
    // Where the config already holds the channels, they are picked from it by their category.
    // Otherwise the site is asked through its component manager.
    if (EdgePermission.hasChannelsInEdgeConfig(this.edge)) {
      return Object.entries(this.config()?.components[componentId].channels ?? {})
        .filter(([, { category }]) => category === 'STATE')
        .map(([id, { text, level = '' }]) => ({ id, text, level }));
    }
    const payload = new GetStateChannelsOfComponentRequest({ componentId });
    const request = new ComponentJsonApiRequest({ componentId: '_componentManager', payload });
    return (await this.edge.sendRequest(this.service.websocket, request)).result.channels;
  }

  private setStateChannels(componentId: string, channels: readonly StateChannel[]): void {
    this.stateChannels.update(known => new Map(known).set(componentId, channels));
  }

  private subscribe(): void {
    // Each listed component adds its State, folded or not. Two components, one of them unfolded
    // with three state channels, make 2 + 3 = 5 addresses.
    const states = this.categories().flatMap(({ components }) => components.map(({ id }) => new ChannelAddress(id, 'State')));
    const unfolded = [...this.stateChannels()].flatMap(([id, channels]) => channels.map(channel => new ChannelAddress(id, channel.id)));
    this.edge.subscribeChannels(this.service.websocket, StatusSingleComponent.SELECTOR, [...states, ...unfolded]);
  }
}
