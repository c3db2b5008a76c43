import type { DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, finalize, map, take } from 'rxjs';
import type { PageChannels } from './page-channels';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { Edge } from '@shared/edge/edge';
import type { CurrentValues, DataService } from './data-service';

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
  const subscription = edge.currentData.subscribe(({ channel }) => onValues({ allComponents: channel as CurrentValues['allComponents'] }));
  return () => {
    subscription.unsubscribe();
    release();
  };
}

/** Asks the page's source for channels until all have a value, or until nobody waits for them any more. */
export function firstValues(
  dataService: DataService,
  edge: Edge,
  channels: readonly ChannelAddress[],
  destroyRef: DestroyRef,
): Promise<CurrentValues> {
  dataService.getValues(channels, edge);
  return new Promise(resolve => {
    dataService.currentValue
      .pipe(
        map(({ allComponents }) => channels.map(String).map(address => [address, allComponents[address]] as const)),
        filter(entries => entries.every(([, value]) => value != null)),
        take(1),
        takeUntilDestroyed(destroyRef),
        finalize(() => dataService.unsubscribeFromChannels(channels)),
      )
      .subscribe(entries => resolve({ allComponents: Object.fromEntries(entries) }));
  });
}
