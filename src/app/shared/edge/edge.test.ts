/*
 * Checks how an edge deals with its site over time: which channels it subscribes, when it asks
 * again, and which configuration it believes when answers, changes and notifications cross each
 * other. The helper `connection` stands in for the websocket; it answers as a test wants and
 * records the requests meant for the site. Time is faked, so a test moves the clock itself and
 * then looks at what was sent or what the edge holds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { EdgeRecord } from '@shared/jsonrpc/backend';
import type { EdgeRpcRequest } from '@shared/jsonrpc/base';
import { GetApps } from '@shared/jsonrpc/app-manager';
import { GetAllComponentFactoriesRequest } from '@shared/jsonrpc/component';
import { UpdateComponentConfigRequest } from '@shared/jsonrpc/edge';
import { QueryHistoricTimeseriesDataRequest } from '@shared/jsonrpc/history';
import { PossibleBatteryExtensionRequest, SimulationRequest } from '@shared/jsonrpc/simulation';
import type { Websocket } from '@shared/connection/websocket';
import { ChannelAddress } from '@shared/type/channel-address';
import { createConfig, createEdge } from './site.fixture';

const channels = (...addresses: string[]) => addresses.map(ChannelAddress.fromString);

/** A connection that answers what a test wants, and remembers what was asked. */
function connection(answer: (method: string) => Promise<unknown> = async () => ({})) {
  // Holds the inner requests, those that are passed on to a site, in the order in which they went
  // out.
  const sent: { method: string; params: { count?: number; channels?: string[] } }[] = [];
  const websocket = {
    status: 'online',
    async sendRequest({ method, params: { payload } }: EdgeRpcRequest) {
      // Without a payload the request is meant for the Backend itself, as `getEdge` is. It is
      // answered directly and not recorded, so the lengths of `sent` leave it out.
      if (!payload) {
        return { result: await answer(method) };
      }
      sent.push(payload as never);
      // An answer of the site comes back wrapped the way its request went out, one level deeper
      // than an answer of the Backend.
      return { result: { payload: { result: await answer(payload.method) } } };
    },
  } as unknown as Websocket;
  return { websocket, sent };
}

beforeEach(() => {
  // Has to come before an edge is created, so that its timers and Date.now() follow the faked
  // clock. Pauses of minutes then pass at once.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('all owners travel in one subscription, and leave it one by one', async () => {
  const { websocket, sent } = connection();
  const edge = createEdge({});
  edge.subscribeChannels(websocket, 'card', channels('_sum/State', 'ess0/Soc'));
  edge.subscribeChannels(websocket, 'line', channels('ess0/Soc'));
  edge.subscribeChannels(websocket, 'twin', channels('ess0/Soc'));
  // The subscriptions above were made in one go, and this lets them go out together: three calls
  // lead to one message.
  await vi.advanceTimersByTimeAsync(100);
  edge.unsubscribeChannels(websocket, 'card');
  edge.unsubscribeChannels(websocket, 'line');
  await vi.advanceTimersByTimeAsync(100);
  edge.pauseChannels(websocket);
  await vi.advanceTimersByTimeAsync(100);
  edge.resumeChannels(websocket);
  await vi.advanceTimersByTimeAsync(100);
  edge.unsubscribeAllChannels(websocket);
  await vi.advanceTimersByTimeAsync(100);
  // The five messages are: all owners together with ess0/Soc listed once, what "twin" still needs,
  // nothing while paused, the same list after resuming, and nothing at the end.
  expect(sent.map(({ params }) => params.channels)).toEqual([['_sum/State', 'ess0/Soc'], ['ess0/Soc'], [], ['ess0/Soc'], []]);
  const counts = sent.map(({ params }) => params.count!);
  // The count rises by one with each message, whatever the list holds, and an empty list has a
  // number too.
  expect(counts).toEqual(counts.map((_, index) => counts[0] + index));
});

test('a refused subscription shows, and a list in another order releases nothing', async () => {
  const { websocket, sent } = connection(async () => {
    throw 'refused';
  });
  const edge = createEdge({});
  edge.subscribeChannels(websocket, 'card', channels('a/A', 'b/B'));
  await vi.advanceTimersByTimeAsync(100);
  expect(edge.subscribeChannelsSuccessful).toBe(false);
  // The same channels as above, but the other way round. This doesn't match what "card"
  // subscribed, so the last message still names both.
  edge.unsubscribeFromChannels(websocket, channels('b/B', 'a/A'));
  await vi.advanceTimersByTimeAsync(100);
  expect(sent.at(-1)?.params.channels).toEqual(['a/A', 'b/B']);
});

// Seconds after the first time.
test.each([
  { what: 'refuses it', answer: () => Promise.reject('starting'), asked: [0, 2, 7, 17, 47, 107] },
  { what: 'never answers', answer: () => new Promise(() => undefined), asked: [0, 20, 40, 60, 90, 150] },
  { what: 'sends nothing', answer: async () => ({}), asked: [0, 20, 40, 60, 90, 150] },
])('a site that $what is asked for its channels again after growing pauses, until values come or it is left', async ({ answer, asked }) => {
  const times: number[] = [];
  const { websocket } = connection(method => {
    if (method === 'subscribeChannels') {
      // Rounded to whole seconds, because a subscription may go out a fraction of a second after
      // it was wanted.
      times.push(Math.round((Date.now() - start) / 1000));
    }
    return answer();
  });
  const start = Date.now();
  const edge = createEdge();
  edge.subscribeChannels(websocket, 'card', channels('ess0/Soc'));
  await vi.advanceTimersByTimeAsync(160_000);
  // After a refusal the gaps are 2, 5, 10, 30 and 60 seconds. Where silence is the only sign, they
  // are 20, 20, 20, 30 and 60: the same steps, but none shorter than 20 seconds.
  expect(times).toEqual(asked);
  edge.pauseChannels(websocket);
  await vi.advanceTimersByTimeAsync(160_000);
  // Pausing sends one last message. After it, 160 seconds pass without another, so leaving a site
  // also ends the asking.
  expect(times).toHaveLength(asked.length + 1);
});

test('while values come, a site is left in peace, unless it never took the last list', async () => {
  let isAnswering = true;
  const { websocket, sent } = connection(async () => (isAnswering ? {} : new Promise(() => undefined)));
  const edge = createEdge();
  // Lets a value arrive each second, so the site never appears silent.
  const hear = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      await vi.advanceTimersByTimeAsync(1000);
      edge.handleCurrentDataNotification({ params: {} });
    }
  };
  edge.subscribeChannels(websocket, 'header', channels('_sum/State'));
  await hear(100);
  // After 100 seconds with values there is still just the first request.
  expect(sent).toHaveLength(1);
  isAnswering = false;
  edge.subscribeChannels(websocket, 'card', channels('ess0/Soc'));
  await hear(25);
  // The list of two goes out twice within 25 seconds, although values keep coming. They prove that
  // the site is alive, but not that it has taken the new list.
  expect(sent.map(({ params }) => params.channels?.length)).toEqual([1, 2, 2]);
});

test('a site that blinks is back at once the first time, then after growing pauses', async () => {
  const { websocket } = connection();
  const edge = createEdge();
  const returns: number[] = [];
  let second = 0;
  // `second` is read when the event fires, so `returns` collects the seconds in which the edge
  // came back.
  edge.possibleRestarts.subscribe(() => returns.push(second));
  for (; second < 200; second++) {
    // Each second the site is reported offline and then gives a sign of life, which is as unsteady
    // as it can get here.
    edge.setOnline(false);
    edge.noticeLife(websocket);
    await vi.advanceTimersByTimeAsync(999);
    // Looked at just before the second ends: the edge is online in those seconds in which it came
    // back, and in no others.
    expect(edge.isOnline).toBe(returns.at(-1) === second);
    await vi.advanceTimersByTimeAsync(1);
  }
  // The first two returns follow each other directly; after that the gaps are 5, 10, 30, 60 and 60
  // seconds, so a site that keeps blinking doesn't set off a restart each time.
  expect(returns).toEqual([0, 1, 6, 16, 46, 106, 166]);
});

test('a site was last heard of when its last data came, until the Backend knows better', () => {
  vi.setSystemTime('2025-03-01T15:00:00Z');
  const edge = createEdge({ lastmessage: '2025-03-01T12:00:00Z' });
  edge.handleCurrentDataNotification({ params: {} });
  vi.setSystemTime('2025-03-01T15:30:00Z');
  // The time at which the data came, not the time of this question half an hour later.
  expect(edge.lastmessage).toBe('2025-03-01T15:00:00.000Z');
  edge.update({ lastmessage: '2025-03-01T15:10:00Z' } as EdgeRecord);
  // The Backend has heard from the site ten minutes after the last data came here, so its later
  // time takes over, in its own spelling.
  expect(edge.lastmessage).toBe('2025-03-01T15:10:00Z');
});

test('a failed refresh leaves a good configuration alone, and asks at most once a second', async () => {
  const { websocket, sent } = connection(async () => {
    throw 'timeout';
  });
  const edge = createEdge({});
  const source = {
    components: { _sum: { factoryId: '', alias: '', properties: {} } },
    factories: { F: { natureIds: [], properties: [] } },
  };
  // This request is going to fail, but the failure arrives only when the clock is moved below. By
  // then the notification has brought a good configuration, which has to survive it.
  edge.refreshConfig(websocket);
  edge.handleEdgeConfigNotification({ params: source as never });
  edge.refreshConfig(websocket);
  await vi.advanceTimersByTimeAsync(0);
  expect(edge.config.value?.isValid()).toBe(true);
  // The second refresh came within the same second and was left out.
  expect(sent).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(1000);
  edge.refreshConfig(websocket);
  // No waiting is needed here: the request reaches the connection during the call itself.
  expect(sent).toHaveLength(2);
});

test('a late answer takes back nothing that the site has told meanwhile', async () => {
  const named = (alias: string) => ({ components: { ess0: { alias } }, factories: { F: {} } });
  // The answer is fixed when the question is asked and takes a second, so it is older than the
  // notification that arrives in between.
  const { websocket } = connection(() => new Promise(resolve => setTimeout(resolve, 1000, named('before'))));
  const edge = createEdge({});
  edge.refreshConfig(websocket);
  edge.handleEdgeConfigNotification({ params: named('after') as never });
  await vi.advanceTimersByTimeAsync(1000);
  expect(edge.config.value?.getComponent('ess0')?.alias).toBe('after');
});

test('a site that refuses its configuration, or never answers, is asked again after growing pauses, until it is left', async () => {
  vi.setSystemTime(0);
  const asked: number[] = [];
  const { websocket } = connection(async method => {
    // push() returns the new length, so the first four questions end up in this branch and the
    // fifth gets a valid configuration. Times are in seconds, because the clock starts at 0.
    if (method === 'getEdgeConfig' && asked.push(Date.now() / 1000) !== 5) {
      // The second question hangs for good; the first, third and fourth are refused.
      return asked.length === 2 ? new Promise(() => undefined) : Promise.reject('starting');
    }
    return { components: { _sum: {} }, factories: { F: {} } };
  });
  const edge = createEdge({});
  const config = edge.getFirstValidConfig(websocket);
  await vi.advanceTimersByTimeAsync(128_000);
  // The refusal at 0 is followed by a question at 2. That one gets no answer, and it takes until
  // 127 for the next to go out.
  expect([asked, edge.isConfigMissing]).toEqual([[0, 2, 127], true]);
  // Leaves the site at 128 seconds. No question goes out during the following minute, although the
  // configuration is still missing.
  edge.pauseChannels(websocket);
  await vi.advanceTimersByTimeAsync(60_000);
  edge.resumeChannels(websocket);
  // Resuming and asking for the configuration at the same moment leads to one question, not two.
  edge.getConfig(websocket);
  await vi.advanceTimersByTimeAsync(60_000);
  expect((await config).isValid()).toBe(true);
  // Resumed at 188, refused once more, asked again 30 seconds later. The promise from the very
  // beginning is fulfilled by that last answer: it outlives the refusals and the pause.
  expect([asked, edge.isConfigMissing]).toEqual([[0, 2, 127, 188, 218], false]);
});

// "1" and "2" send a change, "1!" and "2!" are their answers; an amount is what the site tells by itself, null if it leaves that to a channel.
test.each<{ course: (string | number | null)[]; shown?: number; isInDoubt?: boolean }>([
  { course: ['1', '2', '1!', '2!'], shown: 2 },
  { course: ['1', '1!', '2', 1, '2!'], shown: 2, isInDoubt: true },
  { course: ['1', 1, '2', 2, '1!'], shown: 2 },
  { course: ['1', '1!', '2', '2!'], shown: 2 },
  { course: ['1', '2', '2!', '1!'], shown: 2 },
  { course: ['1', 1, 50, '1!'], shown: 50 },
  { course: ['1', 1, 0, '1!'], shown: 0 },
  { course: ['1', '1!', '2', null, '2!', null], shown: 2 },
  { course: ['1', '1!', null, 'later', '2', '2!', null, 'later'], shown: 2 },
  { course: ['1', '1!', null, 'later', 'later'] },
  { course: ['1', null, '1!'], shown: 1 },
])('after $course the configuration holds $shown', async ({ course, shown, isInDoubt = false }) => {
  // Kept in the order in which the questions went out, so that a course can have the second one
  // answered before the first.
  const answers: (() => void)[] = [];
  const { websocket } = connection(() => new Promise(resolve => answers.push(() => resolve({}))));
  const edge = createEdge();
  // Tells a whole configuration, as a site does after any change. `told` holds the properties of
  // ctrl0, and what is missing there is missing in the notification.
  const tell = (told: object) => edge.handleEdgeConfigNotification({ params: createConfig({ ctrl0: ['F', told] }, edge) as never });
  tell({ mode: 'ON', power: 0 });
  for (const step of course) {
    if (typeof step !== 'string') {
      // 0 is an amount like any other. Only null leaves the property out.
      tell({ mode: 'ON', ...(step !== null && { power: step }) });
    } else if (step === 'later') {
      await vi.advanceTimersByTimeAsync(2000);
    } else if (step.endsWith('!')) {
      // parseInt reads the number and ignores the "!": "2!" settles answers[1].
      answers[parseInt(step) - 1]();
    } else {
      // `mode` is sent with the same value each time. It must stay untouched, whatever happens to
      // `power`.
      const changes = Object.entries({ mode: 'ON', power: Number(step) }).map(([name, value]) => ({ name, value }));
      // Not awaited, because the answer is given by a later step of the course; waiting here could
      // stop the test for good.
      void edge.changeProperties(websocket, 'ctrl0', changes);
    }
    // Lets the promises of this step settle before the next one, so that the order of the course
    // is the order in which the edge sees things.
    await vi.advanceTimersByTimeAsync(0);
  }
  // toEqual treats an undefined property like a missing one. That fits the row without `shown`: an
  // accepted value that the site leaves out is still held after 2 seconds, but gone after 4.
  expect(edge.config.value?.getComponentProperties('ctrl0')).toEqual({ mode: 'ON', power: shown });
  // In the row marked as in doubt, the site told 1 while the change to 2 was still open. The edge
  // shows 2, but doesn't call its configuration present.
  expect(edge.hasPresentConfig()).toBe(!isInDoubt);
});

test('a late answer about the configuration takes back no change that was accepted since', async () => {
  const answers: (() => void)[] = [];
  const edge = createEdge();
  const params = createConfig({ ctrl0: ['F', { power: 0 }] }, edge) as never;
  // The answer about the configuration is a fixed record with power 0, from before the change.
  const { websocket } = connection(method => new Promise(resolve => answers.push(() => resolve(method === 'getEdgeConfig' ? params : {}))));
  edge.getConfig(websocket);
  edge.handleEdgeConfigNotification({ params });
  void edge.changeProperties(websocket, 'ctrl0', [{ name: 'power', value: 1 }]);
  edge.handleEdgeConfigNotification({ params });
  // Reversed, so the change is accepted first and the older configuration arrives after it. Its
  // power of 0 must not replace the accepted 1.
  for (const answer of answers.reverse()) {
    answer();
    await vi.advanceTimersByTimeAsync(0);
  }
  expect(edge.config.value?.getComponentProperties('ctrl0')).toEqual({ power: 1 });
});

/**
 * Stands outside the tests because the tables below use both dates while the file is being loaded,
 * before any test runs.
 */
const [from, to] = [new Date('2025-03-01'), new Date('2025-03-02')];

// Entries that are null are dropped from lists of apps and factories, and missing lists become
// empty ones. Timestamps are different: the 7 becomes null and keeps its place, so the positions
// of the others don't shift.
test.each([
  [new GetApps.Request(), { apps: [null, { appId: 'A' }] }, { apps: [{ appId: 'A', name: 'A', categorys: [], instanceIds: [] }] }],
  [new GetAllComponentFactoriesRequest(), { factories: { A: {}, B: null } }, { factories: { A: { id: 'A', natureIds: [] } } }],
  [
    new QueryHistoricTimeseriesDataRequest(from, to, [], { value: 5, unit: 'Minutes' }),
    { timestamps: ['', 7] },
    { timestamps: ['', null], data: {} },
  ],
])('of $method, screens get whole records and lists, whatever the site leaves out', async (request, answer, result) => {
  const { websocket } = connection(async () => answer);
  expect(await createEdge().askComponent<unknown>(websocket, '_any', request)).toMatchObject(result);
});

test.each([
  [new UpdateComponentConfigRequest({ componentId: 'ess0', properties: [] }), 'The site has sent no answer.'],
  [new GetApps.Request(), 'The site has sent no answer.'],
  [new SimulationRequest({ payload: new PossibleBatteryExtensionRequest(from, to, '30') }), 'Simulation not available'],
])('an answer to $method without a word of the site is none', async (request, words) => {
  // Made by hand, because `connection` wraps whatever it answers in a payload, and here the
  // payload itself has to be absent.
  const websocket = { sendRequest: async () => ({ result: {} }) } as unknown as Websocket;
  await expect(createEdge().sendRequest<unknown>(websocket, request)).rejects.toThrow(words);
});

test('what an older site tells of its channels and factories itself, a newer one is asked for', async () => {
  // One answer that fits several questions, so the test needn't care which of them is asked.
  const { websocket, sent } = connection(async () => ({ channel: { unit: 'W' }, channels: [], factory: {}, properties: [] }));
  const address = ChannelAddress.fromString('battery0/MaxCellVoltage');
  const old = createEdge({ version: '2024.4.1' });
  old.handleEdgeConfigNotification({
    params: {
      components: { battery0: { factoryId: 'F', properties: {}, channels: { Soc: { unit: '%' } } } },
      factories: { F: { natureIds: [], properties: [] } },
    } as never,
  });
  // The channel map becomes a list here, with each key added as the `id`.
  expect(await old.getChannels(websocket, 'battery0')).toEqual([{ id: 'Soc', unit: '%' }]);
  await expect(old.getChannel(websocket, address)).rejects.toThrow('Channel not found: battery0/MaxCellVoltage');
  // Both questions, even the one for an unknown channel, were settled from the configuration
  // without asking the site.
  expect(sent).toEqual([]);

  expect(await createEdge({ version: '2024.6.1' }).getChannel(websocket, address)).toEqual({ unit: 'W' });
  // The question goes to the component manager, not to battery0 itself.
  expect(sent).toMatchObject([{ method: 'componentJsonApi', params: { componentId: '_componentManager' } }]);
});

test('a site that has been updated is asked as its new version wants it, however late its record comes', async () => {
  // Its second starts here, so the new version arrives well after the channel has been asked for.
  const record = new Promise(resolve => setTimeout(resolve, 1000, { edge: { version: '2024.6.1', isOnline: true } }));
  const { websocket, sent } = connection(async method => (method === 'getEdge' ? record : { channel: { unit: 'W' } }));
  const edge = createEdge({ version: '2024.4.1' });
  edge.refreshAfterRestart(websocket);
  // The edge still has its old version at this moment. The question must wait for the record;
  // going by 2024.4.1 it would look into the configuration and not ask the site.
  const channel = edge.getChannel(websocket, ChannelAddress.fromString('meter0/ActivePower'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(await channel).toEqual({ unit: 'W' });
  // Just the question for the channel. The one for the record went to the Backend and isn't
  // recorded.
  expect(sent).toHaveLength(1);

  // This connection answers with an empty result, so no record comes. The version known so far has
  // to stay.
  edge.refreshAfterRestart(connection().websocket);
  await vi.advanceTimersByTimeAsync(0);
  expect(edge.version).toBe('2024.6.1');
});
