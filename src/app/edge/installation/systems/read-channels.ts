import { filter, firstValueFrom, map, takeUntil, timer } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { Websocket } from '@shared/connection/websocket';
import { ChannelAddress } from '@shared/type/channel-address';
import { uuid } from '@shared/utils/uuid';

/**
 * Listens to some channels, each under a name, until all have told their value or the time is up, and gives what has come.
 * Zero and the empty text are what a device says that has not been read yet; `isTold` can name more of that.
 */
export async function readChannels(
  edge: Edge,
  websocket: Websocket,
  addresses: Record<string, string>,
  timeoutMs: number,
  isTold: (value: unknown) => boolean = Boolean,
): Promise<Record<string, string>> {
  const wanted = Object.entries(addresses);
  const values: Record<string, string> = {};
  const subscriptionId = uuid();
  edge.subscribeChannels(websocket, subscriptionId, Object.values(addresses).map(ChannelAddress.fromString));
  const complete = edge.currentData.pipe(
    map(({ channel }) =>
      wanted.filter(([, address]) => isTold(channel[address])).map(([name, address]) => [name, String(channel[address])]),
    ),
    map(told => Object.assign(values, Object.fromEntries(told))),
    filter(() => Object.keys(values).length === wanted.length),
    takeUntil(timer(timeoutMs)),
  );
  await firstValueFrom(complete, { defaultValue: null });
  edge.unsubscribeChannels(websocket, subscriptionId);
  return values;
}
