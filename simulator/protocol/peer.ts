import type { WebSocket } from 'ws';
import { isObject, type Json, type JsonObject } from '../json.ts';
import { Edge, EMPTY_SITE } from '../world/edge.ts';
import { isAtLeast, type World } from '../world/world.ts';
import { BACKEND_METHODS } from './backend-methods.ts';
import { Connection } from './connection.ts';
import { COMPONENT_METHODS, EDGE_METHODS, type EdgeMethod } from './edge-methods.ts';
import { CODE, PeerError } from './errors.ts';
import { type Addressee, type Drop, type Fault, Faults } from './faults.ts';
import { MessageLog } from './log.ts';
import { faultOf, type Shape } from './shape.ts';

interface Request {
  id: string;
  method: string;
  params: JsonObject;
}

// A changed property is in the configuration at once, but its channel takes until the second update after the change.
const UPDATES_UNTIL_MIRRORED = 2;

/** The other end of the client's connection: a Backend with many Edges, or one Edge. */
export class Peer {
  world: World;
  readonly faults = new Faults();
  readonly log = new MessageLog();
  /** While it is muted, nothing goes out. */
  isMuted = false;
  readonly #connections = new Set<Connection>();
  readonly #updates = new Map<string, { timer: NodeJS.Timeout; everyMs: number }>();
  readonly #untilMirrored = new Map<string, number>();
  #lastConnection = 0;

  constructor(world: World) {
    this.world = world;
  }

  connect(socket: WebSocket): void {
    const connection = new Connection(++this.#lastConnection, socket);
    this.#connections.add(connection);
    this.log.add({ conn: connection.id, dir: 'open', method: null, edgeId: null, text: '' });
    socket.on('message', data => this.#receive(connection, String(data)));
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      this.#connections.delete(connection);
      this.#scheduleUpdates();
      this.log.add({ conn: connection.id, dir: 'close', method: null, edgeId: null, text: '' });
    });
  }

  drop(how: Drop, connections: Iterable<Connection> = this.#connections): void {
    for (const { socket } of [...connections]) {
      const stream = (socket as unknown as { _socket?: import('node:net').Socket })._socket;
      if (how === 'clean') {
        socket.close(1000);
      } else if (how === 'rst' && stream) {
        stream.resetAndDestroy();
      } else {
        socket.terminate();
      }
    }
  }

  /** Starts again with another world. */
  restart(world: World): void {
    this.faults.clear();
    this.drop('rst');
    this.#updates.forEach(({ timer }) => clearInterval(timer));
    this.#updates.clear();
    this.#untilMirrored.clear();
    this.#connections.clear();
    this.log.clear();
    this.isMuted = false;
    this.world = world;
  }

  /** Sends any text to every connection. */
  broadcast(text: string): void {
    this.#connections.forEach(connection => this.#send(connection, text, null, null));
  }

  configChanged(edge: Edge): void {
    edge.changed(this.world.clock.now());
    if (this.#updates.has(edge.id)) {
      this.#untilMirrored.set(edge.id, UPDATES_UNTIL_MIRRORED);
    } else {
      edge.mirrorProperties();
    }
    // Not before the answer of the request that changed it.
    setImmediate(() => this.#notify(edge, 'edgeConfig', edge.deliveredConfig() as unknown as JsonObject));
  }

  /** Sends the current values of an Edge to whoever subscribed some. */
  sendCurrentData(edge: Edge, connections: Iterable<Connection> = this.#connections): void {
    const now = this.world.clock.now();
    for (const connection of connections) {
      const addresses = connection.subscribedTo(edge.id);
      if (addresses.length && edge.record.isOnline) {
        const values = Object.fromEntries(addresses.map(address => [address, edge.read(address, now)]));
        this.#forward(connection, edge.id, 'currentData', values);
      }
    }
  }

  /** One timer for each Edge that somebody watches. */
  #scheduleUpdates(): void {
    for (const edge of Object.values(this.world.edges)) {
      const isWatched = [...this.#connections].some(connection => connection.subscribedTo(edge.id).length > 0);
      const current = this.#updates.get(edge.id);
      if (current && (!isWatched || current.everyMs !== edge.everyMs)) {
        clearInterval(current.timer);
        this.#updates.delete(edge.id);
      }
      if (isWatched && !this.#updates.has(edge.id)) {
        this.#updates.set(edge.id, { everyMs: edge.everyMs, timer: setInterval(() => this.#update(edge), edge.everyMs) });
      }
    }
  }

  /** Changes an Edge from outside; its watchers hear of it as they would from a real one. */
  patchEdge(id: string, patch: JsonObject | null): void {
    if (!patch) {
      delete this.world.edges[id];
      return;
    }
    const edge = (this.world.edges[id] ??= new Edge(id, EMPTY_SITE));
    const wasOnline = edge.record.isOnline;
    edge.patch(patch, this.world.clock.now());
    this.#scheduleUpdates();
    if (patch['config'] || (!wasOnline && edge.record.isOnline)) {
      this.configChanged(edge);
    }
    if (patch['values']) {
      this.sendCurrentData(edge);
    }
  }

  #update(edge: Edge): void {
    const left = this.#untilMirrored.get(edge.id);
    if (left !== undefined) {
      this.#untilMirrored.set(edge.id, left - 1);
      if (left <= 1) {
        this.#untilMirrored.delete(edge.id);
        edge.mirrorProperties();
      }
    }
    this.sendCurrentData(edge);
  }

  #notify(edge: Edge, method: string, params: JsonObject): void {
    for (const connection of this.#connections) {
      if (connection.edgeIds.includes(edge.id)) {
        this.#forward(connection, edge.id, method, params);
      }
    }
  }

  #forward(connection: Connection, edgeId: string, method: string, params: JsonObject): void {
    const payload = { jsonrpc: '2.0', method, params };
    this.#send(connection, JSON.stringify({ jsonrpc: '2.0', method: 'edgeRpc', params: { edgeId, payload } }), method, edgeId);
  }

  #send(connection: Connection, text: string, method: string | null, edgeId: string | null): void {
    if (!this.isMuted && connection.socket.readyState === connection.socket.OPEN) {
      connection.socket.send(text);
      this.log.add({ conn: connection.id, dir: 'out', method, edgeId, text });
    }
  }

  #receive(connection: Connection, text: string): void {
    let message: Json;
    try {
      message = JSON.parse(text);
    } catch {
      message = null;
    }
    const request = isObject(message) && typeof message['method'] === 'string' && isObject(message['params']) ? message : null;
    const addressee = addresseeOf(request as Request | null);
    this.log.add({ conn: connection.id, dir: 'in', ...addressee, text });
    if (!request || typeof request['id'] !== 'string') {
      return; // A notification, or nothing that could be answered.
    }
    this.#answer(connection, request as unknown as Request, addressee);
  }

  #answer(connection: Connection, request: Request, addressee: Addressee): void {
    const fault = this.faults.meet(addressee);
    let outcome: { result: JsonObject } | { error: JsonObject } = { result: {} };
    if (fault?.apply ?? !fault?.error) {
      try {
        outcome = { result: this.#run(connection, request) };
      } catch (failure) {
        if (!(failure instanceof PeerError)) {
          throw failure;
        }
        outcome = { error: { code: failure.code, message: failure.message, data: failure.data } };
      }
    } else if (request.method === 'edgeRpc') {
      outcome = { result: wrap(request, {}) };
    }
    if (fault?.error) {
      outcome = { error: { data: {}, ...fault.error } };
    } else if (fault?.result) {
      outcome = { result: request.method === 'edgeRpc' ? wrap(request, fault.result) : fault.result };
    }
    const text = JSON.stringify({ jsonrpc: '2.0', id: request.id, ...outcome });
    this.#reply(connection, text, addressee, fault);
    this.#afterwards(connection, addressee);
  }

  #reply(connection: Connection, text: string, { method, edgeId }: Addressee, fault: Fault | undefined): void {
    if (fault?.drop) {
      this.drop(fault.drop, [connection]);
      return;
    }
    if (fault?.answer === false) {
      return;
    }
    const send = () => {
      for (let times = 0; times <= (fault?.repeat ?? 0); times++) {
        this.#send(connection, text, method, edgeId);
      }
    };
    if (fault?.hold) {
      this.faults.hold(fault.id, send);
    } else if (fault?.delayMs) {
      setTimeout(send, fault.delayMs);
    } else {
      send();
    }
  }

  /** The first values come at once, not with the next update. */
  #afterwards(connection: Connection, { method, edgeId }: Addressee): void {
    if (method === 'subscribeChannels' || method === 'subscribeEdges' || method === 'logout') {
      this.#scheduleUpdates();
      for (const id of edgeId ? [edgeId] : connection.edgeIds) {
        this.sendCurrentData(this.world.edges[id], [connection]);
      }
    }
  }

  #run(connection: Connection, { id, method, params }: Request): JsonObject {
    const backendMethod = Object.hasOwn(BACKEND_METHODS, method) ? BACKEND_METHODS[method] : undefined;
    if (!connection.login && !backendMethod?.needsNoLogin) {
      throw new PeerError(CODE.authenticationFailed, 'Not authenticated');
    }
    const login = connection.login ?? '';
    if (backendMethod) {
      check(params, backendMethod.params);
      return backendMethod.run({ world: this.world, connection, login }, params);
    }
    if (method !== 'edgeRpc') {
      throw new PeerError(CODE.unknownMethod, `Unhandled method [${method}]`);
    }
    check(params, { edgeId: 'text', payload: REQUEST });
    return wrap(
      { id, method, params },
      this.#runOnEdge(connection, login, params['edgeId'] as string, params['payload'] as unknown as Request),
    );
  }

  #runOnEdge(connection: Connection, login: string, edgeId: string, request: Request): JsonObject {
    const role = this.world.roleOf(login, edgeId);
    const edge = this.world.edges[edgeId];
    if (!role || !edge) {
      throw new PeerError(CODE.refused, `User [${login}] has no access to Edge [${edgeId}]`);
    }
    if (!edge.record.isOnline) {
      throw new PeerError(CODE.edgeNotConnected, `Edge [${edgeId}] is not connected`);
    }
    let { method, params } = request;
    let methods: Record<string, EdgeMethod> = EDGE_METHODS;
    if (method === 'componentJsonApi') {
      check(params, { componentId: 'text', payload: REQUEST });
      const componentId = params['componentId'] as string;
      methods = Object.hasOwn(COMPONENT_METHODS, componentId) ? COMPONENT_METHODS[componentId] : {};
      ({ method, params } = params['payload'] as unknown as Request);
    }
    if (!Object.hasOwn(methods, method)) {
      throw new PeerError(CODE.unknownMethod, `Unhandled method [${method}]`);
    }
    if (!isAtLeast(role, methods[method].role)) {
      throw new PeerError(CODE.refused, `Role [${role}] may not call [${method}]`);
    }
    check(params, methods[method].params);
    return methods[method].run({ world: this.world, connection, edge, configChanged: () => this.configChanged(edge) }, params);
  }
}

const REQUEST: Shape = { jsonrpc: 'text', id: 'text', method: 'text', params: 'record' };

function check(params: JsonObject, shape: Shape): void {
  const fault = faultOf(params, shape);
  if (fault) {
    throw new PeerError(CODE.invalidParams, fault);
  }
}

/** An Edge's answer comes inside the answer of the request that carried its request. */
function wrap(request: Request, result: JsonObject): JsonObject {
  const inner = request.params['payload'] as JsonObject | undefined;
  return { payload: { jsonrpc: '2.0', id: inner?.['id'] ?? null, result } };
}

/** Whom a request is for at last: the innermost method, and the Edge and component on the way there. */
function addresseeOf(request: Request | null): Addressee {
  const addressee: Addressee = { method: '', edgeId: null, componentId: null };
  for (let level: Request | null = request; level;) {
    const { method, params } = level;
    addressee.method = method;
    addressee.edgeId ??= typeof params['edgeId'] === 'string' ? params['edgeId'] : null;
    addressee.componentId ??= typeof params['componentId'] === 'string' ? params['componentId'] : null;
    const inner = params['payload'];
    level = isObject(inner) && typeof inner['method'] === 'string' && isObject(inner['params']) ? (inner as unknown as Request) : null;
  }
  return addressee;
}
