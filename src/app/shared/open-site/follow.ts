import { computed, type DestroyRef, inject, type Signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, finalize, map, take } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import type { CurrentValues, DataService } from './data-service';
import { isOutdated } from './outdated';
import { ownEdge, pageEffect } from './own-edge';
import { PageChannels } from './page-channels';

type OnValues = (values: CurrentValues) => void;

/** Asks the page's source for channels and passes on every arrival of data. Gives what ends it. */
export function followData(dataService: DataService, edge: Edge, channels: readonly ChannelAddress[], onValues: OnValues): () => void {
  dataService.getValues(channels, edge);
  const subscription = dataService.currentValue.subscribe(onValues);
  return () => {
    subscription.unsubscribe();
    dataService.unsubscribeFromChannels(channels);
  };
}

/** The same for popups, which ask the site itself: they live on when the page beneath them goes. */
export function followEdge(pageChannels: PageChannels, edge: Edge, channels: readonly ChannelAddress[], onValues: OnValues): () => void {
  const release = pageChannels.subscribe(edge, channels);
  const subscription = edge.currentData.subscribe(({ channel }) => onValues({ allComponents: channel }));
  return () => {
    subscription.unsubscribe();
    release();
  };
}

/**
 * For pages whose channels depend on what they show: the site's values, with these channels among them. Make it a field of the page, which
 * provides its `PageChannels`.
 */
export function watchChannels(addresses: () => readonly string[]): Signal<ChannelValues> {
  const [edge, { websocket }, pageChannels] = [ownEdge(), inject(Service), inject(PageChannels)];
  const wanted = computed(addresses, { equal: (a, b) => a.join() === b.join() });
  pageEffect(onCleanup => {
    const channels = wanted().map(ChannelAddress.fromString);
    onCleanup(untracked(() => pageChannels.subscribe(edge, channels)));
  });
  const currentData = toSignal(edge.currentData, { requireSync: true });
  const areOutdated = isOutdated(edge.valuesAt);
  // The last values before a silence would pass for current ones.
  return computed(() => (edge.isOnline && websocket.status === 'online' && !areOutdated() ? currentData().channel : {}));
}

/** Asks the page's source for channels until all have a value, or until nobody waits for them any more. */
export function firstValues(
  dataService: DataService,
  edge: Edge,
  channels: readonly ChannelAddress[],
  destroyRef: DestroyRef,
): Promise<CurrentValues> {
  dataService.getValues(channels, edge);
  return awaitValues(dataService, channels, destroyRef, () => dataService.unsubscribeFromChannels(channels));
}

/** The same for channels that somebody else asks for. */
export function awaitValues(
  { currentValue }: DataService,
  channels: readonly ChannelAddress[],
  destroyRef: DestroyRef,
  onEnd: () => void = () => undefined,
): Promise<CurrentValues> {
  return new Promise(resolve => {
    currentValue
      .pipe(
        map(({ allComponents }) => channels.map(String).map(address => [address, allComponents[address]] as const)),
        filter(entries => entries.every(([, value]) => value != null)),
        take(1),
        takeUntilDestroyed(destroyRef),
        finalize(onEnd),
      )
      .subscribe(entries => resolve({ allComponents: Object.fromEntries(entries) }));
  });
}
