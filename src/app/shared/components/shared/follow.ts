import type { DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, finalize, map, take } from 'rxjs';
import type { Service } from '../../service/service';
import type { ChannelAddress } from '../../type/channel-address';
import type { ChannelValue } from '../../type/channel-value';
import { uuid } from '../../utils/uuid';
import type { Edge } from '../edge/edge';
import type { CurrentValues, DataService } from './dataservice';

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
export function followEdge({ websocket }: Service, edge: Edge, channels: readonly ChannelAddress[], onValues: OnValues): () => void {
  const subscriptionId = uuid();
  if (channels.length > 0) {
    edge.subscribeChannels(websocket, subscriptionId, channels);
  }
  const subscription = edge.currentData.subscribe(({ channel }) => onValues({ allComponents: channel as CurrentValues['allComponents'] }));
  return () => {
    subscription.unsubscribe();
    if (channels.length > 0) {
      edge.unsubscribeChannels(websocket, subscriptionId);
    }
  };
}

/** Asks the page's source for a channel until it has a value, or until nobody waits for it any more. */
export function firstValue(
  dataService: DataService,
  edge: Edge,
  channel: ChannelAddress,
  destroyRef: DestroyRef,
): Promise<NonNullable<ChannelValue>> {
  dataService.getValues([channel], edge);
  return new Promise(resolve => {
    dataService.currentValue
      .pipe(
        map(({ allComponents }) => allComponents[channel.toString()]),
        filter(value => value != null),
        take(1),
        takeUntilDestroyed(destroyRef),
        finalize(() => dataService.unsubscribeFromChannels([channel])),
      )
      .subscribe(resolve);
  });
}
