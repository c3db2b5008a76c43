/*
 * Drives a running simulator from outside: over a real WebSocket, as a client would, and over the
 * control interface that changes the world or injects faults. One simulator serves all tests and
 * is reset before each. The Client below keeps what it receives in a list and shows it to waiting
 * checks, on which its requests and values are built. A wait sees just the messages that come
 * after it began, so it has to begin before the action that causes the message.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { type Simulator, startSimulator } from './client.ts';
import type { JsonObject } from './json.ts';

let simulator: Simulator;
beforeAll(async () => (simulator = await startSimulator()));
beforeEach(() => simulator.peer('reset'));
afterAll(() => simulator.stop());

/**
 * Covers answers and pushes alike: an answer has an id with a result or an error, a push has
 * params. The nested result is that of an edgeRpc; results of plain requests aren't wrapped, and
 * the tests match them loosely.
 */
interface Message {
  id?: string;
  result?: { payload: { result: JsonObject } };
  error?: { code: number; message: string };
  params?: { payload: { method: string; params: JsonObject } };
}

/** A client of few words. */
class Client {
  /**
   * Starts to connect as soon as the object exists, so beforeAll must have set the simulator.
   */
  readonly #socket = new WebSocket(`${simulator.url.replace('http', 'ws')}/websocket`);
  readonly received: Message[] = [];
  readonly #waiting = new Set<() => void>();
  #lastId = 0;

  static async open(username?: string): Promise<Client> {
    const client = new Client();
    // Attached before the line opens, so that no early message is lost. The message is stored
    // before the checks run, because they search the list.
    client.#socket.on('message', data => {
      client.received.push(JSON.parse(String(data)));
      client.#waiting.forEach(check => check());
    });
    // An error event without a listener would be thrown. Tests that lose the line look at its
    // close code instead.
    client.#socket.on('error', () => undefined);
    await new Promise(resolve => client.#socket.on('open', resolve));
    // The answer to the login isn't looked at here, so a refused login shows up in the requests
    // that follow.
    if (username) {
      await client.request('authenticateWithPassword', { username, password: 'demo' });
    }
    return client;
  }

  /**
   * Must be read before the line closes, since a close that has already happened isn't reported
   * again.
   */
  get closed(): Promise<number> {
    return new Promise(resolve => this.#socket.on('close', resolve));
  }

  next(matches: (message: Message) => boolean): Promise<Message> {
    // Marks where the list ends now: with three messages received, the search starts at index 3
    // and older matches don't count.
    const from = this.received.length;
    return new Promise(resolve => {
      const check = () => {
        const found = this.received.slice(from).find(matches);
        if (found) {
          this.#waiting.delete(check);
          resolve(found);
        }
      };
      this.#waiting.add(check);
    });
  }

  request(method: string, params: object): Promise<Message> {
    const id = String(++this.#lastId);
    // The wait begins before the request is sent. Answers are told apart by id, so they may come
    // in any order.
    const answer = this.next(message => message.id === id);
    this.#socket.send(JSON.stringify({ jsonrpc: '2.0', method, params, id }));
    return answer;
  }

  edge(method: string, params: object, edgeId = 'edge0'): Promise<Message> {
    // The inner id is built before request() counts up: after a login with id 1, the outer id is 2
    // and the inner one "inner1". Answers are matched by the outer id.
    return this.request('edgeRpc', { edgeId, payload: { jsonrpc: '2.0', id: `inner${this.#lastId}`, method, params } });
  }

  async values(): Promise<JsonObject> {
    const message = await this.next(({ params }) => params?.payload.method === 'currentData');
    return message.params!.payload.params;
  }

  async subscribe(...channels: string[]): Promise<JsonObject> {
    await this.request('subscribeEdges', { edges: ['edge0'] });
    // Begins before the channels are subscribed, since the first values may come ahead of the
    // answer.
    const values = this.values();
    await this.edge('subscribeChannels', { count: 0, channels });
    return values;
  }
}

// 1003 stands both for a missing login and for a wrong password. -32601 and -32602 are the
// JSON-RPC codes for an unknown method and for invalid params.
test.each([
  { who: undefined, method: 'getEdges', params: { page: 0 }, code: 1003 },
  { who: undefined, method: 'authenticateWithPassword', params: { username: 'owner@example.com', password: 'wrong' }, code: 1003 },
  { who: 'owner@example.com', method: 'getEdges', params: { page: 0, size: 5 }, code: -32602 }, // an unknown member
  { who: 'owner@example.com', method: 'getSites', params: {}, code: -32601 },
  { who: 'owner@example.com', method: 'getEdge', params: { edgeId: 'edge1' }, code: -32000 }, // somebody else's
])('$method $params by $who is refused', async ({ who, method, params, code }) => {
  const client = await Client.open(who);
  expect((await client.request(method, params)).error?.code).toBe(code);
});

// Every row is stopped by a different check: the role, the component, the misspelt property, the
// offline Edge. The expected piece of text tells which check it was.
test.each([
  { who: 'guest@example.com', edgeId: 'edge0', componentId: 'ctrlEvcs0', name: 'priority', error: 'Role [guest]' },
  { who: 'owner@example.com', edgeId: 'edge0', componentId: 'ctrlEvcs7', name: 'priority', error: 'ctrlEvcs7' },
  { who: 'owner@example.com', edgeId: 'edge0', componentId: 'ctrlEvcs0', name: 'prority', error: 'prority' },
  { who: 'owner3@example.com', edgeId: 'edge3', componentId: 'ess0', name: 'alias', error: 'not connected' },
])('$who cannot write $componentId $name on $edgeId', async ({ who, edgeId, componentId, name, error }) => {
  const client = await Client.open(who);
  const answer = await client.edge('updateComponentConfig', { componentId, properties: [{ name, value: 'CAR' }] }, edgeId);
  expect(answer.error?.message).toContain(error);
});

test('an Edge that serves its own client asks for a password alone', async () => {
  await simulator.peer('reset', { scenario: 'edge-mode' });
  // Opened without a name, so that the login itself can be tested. The password that open() uses
  // elsewhere is refused in this scenario.
  const client = await Client.open();
  expect((await client.request('authenticateWithPassword', { password: 'demo' })).error?.code).toBe(1003);
  expect((await client.request('authenticateWithPassword', { password: 'user' })).result).toMatchObject({ user: { globalRole: 'owner' } });
  expect((await client.request('getEdges', { page: 0 })).result).toMatchObject({ edges: [{ id: 'edge0', role: 'owner' }] });
});

test('of several subscriptions the one with the highest count wins', async () => {
  const client = await Client.open('owner@example.com');
  await client.request('subscribeEdges', { edges: ['edge0'] });
  await client.edge('subscribeChannels', { count: 7, channels: ['_sum/State', 'nobody/Knows'] });
  // Arrives later but has the lower count, so it must not replace the subscription before it. If
  // it did, no values would come at all, because an empty subscription is sent nothing. The
  // unknown channel comes as null and isn't left out.
  await client.edge('subscribeChannels', { count: 6, channels: [] });
  expect(await client.values()).toEqual({ '_sum/State': 0, 'nobody/Knows': null });
});

test('a written property is in the configuration at once and in its channel a moment later', async () => {
  // A period of 300 ms leaves time for the write between the first values and the next update.
  await simulator.peer('set', { edges: { edge0: { everyMs: 300 } } });
  const client = await Client.open('owner@example.com');
  const channel = 'ctrlEmergencyCapacityReserve0/_PropertyIsReserveSocEnabled';
  expect(await client.subscribe(channel)).toEqual({ [channel]: 1 });

  const pushed = client.next(({ params }) => params?.payload.method === 'edgeConfig');
  const properties = [{ name: 'isReserveSocEnabled', value: false }];
  await client.edge('updateComponentConfig', { componentId: 'ctrlEmergencyCapacityReserve0', properties });
  // The countdown in Updates starts at 2. The first update brings it to 1 and still sends the old
  // 1; the second brings it to 0, mirrors the property and sends 0.
  const updates = [await client.values(), await client.values()].map(values => values[channel]);
  expect(updates).toEqual([1, 0]);
  expect(JSON.stringify(await pushed)).toContain('"isReserveSocEnabled":false');
});

test('a set value stays until it is given back', async () => {
  await simulator.peer('set', { edges: { edge0: { everyMs: 20, values: { '_sum/GridActivePower': 123_456 } } } });
  const client = await Client.open('owner@example.com');
  await client.subscribe('_sum/GridActivePower');
  // Lets one update pass, so that the next line checks a value that has outlived it.
  await client.values();
  expect(await client.values()).toEqual({ '_sum/GridActivePower': 123_456 });
  await simulator.peer('set', { edges: { edge0: { values: { '_sum/GridActivePower': null } } } });
  expect((await client.values())['_sum/GridActivePower']).not.toBe(123_456);
});

test('a merge patch changes what it names, deletes what is null and pushes the configuration', async () => {
  const client = await Client.open('owner@example.com');
  await client.request('subscribeEdges', { edges: ['edge0'] });
  const pushed = client.next(({ params }) => params?.payload.method === 'edgeConfig');
  // null removes evcs0, while meter1 gets a new alias and keeps its properties, since the patch
  // doesn't name them.
  await simulator.peer('set', { edges: { edge0: { config: { components: { evcs0: null, meter1: { alias: 'Neu' } } } } } });
  await pushed;
  const { components } = (await simulator.peer('get')).edges['edge0'].config;
  expect(components['evcs0']).toBeUndefined();
  expect(components['meter1']).toMatchObject({ alias: 'Neu', properties: { type: 'PRODUCTION' } });
});

test('faults hold answers back, refuse, keep a write from being carried out, and cut the line', async () => {
  const client = await Client.open('owner@example.com');
  const write = (value: number) =>
    client.edge('updateComponentConfig', { componentId: 'ctrlEmergencyCapacityReserve0', properties: [{ name: 'reserveSoc', value }] });
  const reserve = async () =>
    (await simulator.peer('get')).edges['edge0'].config.components['ctrlEmergencyCapacityReserve0'].properties['reserveSoc'];
  const on = { method: 'updateComponentConfig', componentId: 'ctrlEmergencyCapacityReserve0' };

  await simulator.peer('fault', { id: 'slow', on, hold: true, times: 2 });
  const order: number[] = [];
  // Both writes start without waiting for each other, with the values 31 and 32. Their numbers are
  // noted in the order in which the answers come.
  const answers = [1, 2].map(async number => {
    await write(30 + number);
    order.push(number);
  });
  // Without this wait the empty order would prove nothing, as the writes might not have arrived
  // yet.
  await simulator.peer('log', { method: 'updateComponentConfig', dir: 'in', count: 2, waitMs: 2_000 });
  expect(order).toEqual([]);
  expect(await simulator.peer('release', { id: 'slow', reverse: true })).toEqual({ released: 2 });
  await Promise.all(answers);
  expect(order).toEqual([2, 1]);
  // The answers came in reverse, yet 32 stands: the writes took effect in the order of their
  // arrival.
  expect(await reserve()).toBe(32);

  // One use is enough for the write of 50, so the write of 60 meets just the next fault.
  await simulator.peer('fault', { id: 'refusal', on, times: 1, error: { code: 5, message: 'No' } });
  expect((await write(50)).error).toMatchObject({ code: 5, message: 'No' });
  await simulator.peer('fault', { id: 'lie', on, times: 1, apply: false });
  expect((await write(60)).error).toBeUndefined();
  // Still 32, so neither the refused 50 nor the 60 that was answered without an error was carried
  // out.
  expect(await reserve()).toBe(32);

  await simulator.peer('fault', { id: 'cut', on, drop: 'rst' });
  // Not awaited, because a cut line brings no answer. 1006 is the code for a connection that ended
  // without a close frame.
  void write(70);
  expect(await client.closed).toBe(1006);
});

test('the log waits for the messages that are asked for', async () => {
  const client = await Client.open();
  // The end of the log so far; asking for entries after it keeps older ones from satisfying the
  // wait.
  const { last } = await simulator.peer('log', {});
  const waiting = simulator.peer('log', { after: last, dir: 'in', method: 'getEdgeConfig', count: 1, waitMs: 5_000 });
  await client.request('authenticateWithPassword', { username: 'owner@example.com', password: 'demo' });
  await client.edge('getEdgeConfig', {});
  expect((await waiting).entries).toMatchObject([{ dir: 'in', method: 'getEdgeConfig', edgeId: 'edge0' }]);
});

test('new connections can be refused, and a clean end is one', async () => {
  const client = await Client.open();
  // Not awaited, so that the listener for the close is attached before the line can end. 1000 is
  // the code of a normal close.
  void simulator.peer('connection', { accept: false, drop: 'clean' });
  expect(await client.closed).toBe(1000);
  const refused = new WebSocket(simulator.url.replace('http', 'ws'));
  await new Promise(resolve => refused.on('error', resolve));
  await simulator.peer('connection', { accept: true });
  await Client.open('owner@example.com');
});
