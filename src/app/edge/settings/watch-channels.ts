import { computed, inject, type Signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import { uuid } from '@shared/utils/uuid';

export type Values = Readonly<Record<string, ChannelValue>>;

/** The site's values by address, with these channels among them while the page is shown. Make it a field of the page. */
export function watchChannels(addresses: () => readonly string[]): Signal<Values> {
  const [edge, websocket, isShown, subscriptionId] = [ownEdge(), inject(Websocket), isPageShown(), uuid()];
  const wanted = computed(() => (isShown() ? addresses() : []), { equal: (a, b) => a.join() === b.join() });
  pageEffect(onCleanup => {
    const channels = wanted().map(ChannelAddress.fromString);
    if (channels.length > 0) {
      untracked(() => edge.subscribeChannels(websocket, subscriptionId, channels));
      onCleanup(() => edge.unsubscribeChannels(websocket, subscriptionId));
    }
  });
  const currentData = toSignal(edge.currentData, { requireSync: true });
  // The last values before a silence would pass for current ones.
  return computed(() => (edge.isOnline && websocket.status === 'online' ? (currentData().channel as Values) : {}));
}
