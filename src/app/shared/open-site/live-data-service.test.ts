/*
 * Runs LiveDataService with a real PageChannels in a bare injector, against a fake site and under
 * fake timers. What the service asks for is read from the recorded channel lists, one per request,
 * and what the site sends is played in through the edge's notifications. The compiler import
 * stands first because decorated classes may need it as soon as their modules load.
 */
import '@angular/compiler';
import { Injector } from '@angular/core';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEdge } from '@shared/edge/site.fixture';
import { followData } from './follow';
import type { EdgeRpcRequest } from '@shared/jsonrpc/base';
import { Service } from '@shared/service/service';
import { ChannelAddress } from '@shared/type/channel-address';
import { LiveDataService } from './live-data-service';
import { PageChannels } from './page-channels';

// A page that is never left.
vi.mock('./own-edge', () => ({ ownEdgeId: vi.fn(), isPageShown: vi.fn(), pageEffect: vi.fn() }));

const SOC = ChannelAddress.fromString('ess0/Soc');

/** A page with its source of values, and what the site was asked for. */
function page() {
  const subscribed: string[][] = [];
  const sendRequest = async ({ params }: EdgeRpcRequest) => {
    subscribed.push((params.payload.params as { channels: string[] }).channels);
    return { result: { payload: { result: {} } } };
  };
  const edge = createEdge();
  const service = { websocket: { sendRequest }, getCurrentEdge: () => Promise.resolve(edge) };
  const providers = [
    LiveDataService,
    { provide: PageChannels, useFactory: () => new PageChannels() },
    { provide: Service, useValue: service },
  ];
  const injector = Injector.create({ providers });
  // Destroying the injector stands for leaving the page: it runs the service's ngOnDestroy and
  // ends what hangs on its DestroyRef.
  return { dataService: injector.get(LiveDataService), edge, subscribed, leave: () => injector.destroy() };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('of two cards on one channel, the first to go leaves the other its values', async () => {
  const { dataService, edge, subscribed } = page();
  const told = vi.fn();
  const closeFirst = followData(dataService, edge, [SOC], () => undefined);
  const closeSecond = followData(dataService, edge, [SOC], ({ allComponents }) => told(allComponents['ess0/Soc']));
  await vi.advanceTimersByTimeAsync(100);
  closeFirst();
  await vi.advanceTimersByTimeAsync(100);
  edge.handleCurrentDataNotification({ params: { 'ess0/Soc': 70 } });
  closeSecond();
  await vi.advanceTimersByTimeAsync(100);
  // The second list is sent because the first card left. It still names the channel, which the
  // other card holds, and only the last release empties it.
  expect(subscribed).toEqual([['ess0/Soc'], ['ess0/Soc'], []]);
  // At once with what is known, then once for each arrival of data.
  expect(told.mock.calls).toEqual([[undefined], [70]]);
});

test('a value that is needed once is asked for until it is there, or until the page goes', async () => {
  const { dataService, edge, subscribed, leave } = page();
  // Lets the promise of the current edge settle, through which the service learns its site.
  // Without an edge, the second call below would fail its assertion.
  await vi.advanceTimersByTimeAsync(0);
  // This one only listens and registers nothing. Its value comes thanks to the request of the next
  // call.
  const heard = dataService.getFirstValidValueForChannel(SOC);
  const soc = dataService.subscribeAndGetFirstValidValueForChannels([SOC]);
  // Null doesn't count as a value, so both go on waiting, whereas the 0 that follows does count.
  edge.handleCurrentDataNotification({ params: { 'ess0/Soc': null } });
  await vi.advanceTimersByTimeAsync(100);
  edge.handleCurrentDataNotification({ params: { 'ess0/Soc': 0 } });
  expect(await soc).toEqual({ allComponents: { 'ess0/Soc': 0 } });
  expect(await heard).toBe(0);
  await vi.advanceTimersByTimeAsync(100);

  // The second channel never gets a value, so this promise stays open, and the final empty list
  // can come only from leaving the page.
  void dataService.subscribeAndGetFirstValidValueForChannels([SOC, ChannelAddress.fromString('ess0/Never')]);
  await vi.advanceTimersByTimeAsync(100);
  leave();
  await vi.advanceTimersByTimeAsync(100);
  expect(subscribed).toEqual([['ess0/Soc'], [], ['ess0/Soc', 'ess0/Never'], []]);
});
