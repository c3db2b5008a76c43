/*
 * Holds the open connections and connects them with the simulated world. A received frame is
 * logged and parsed; a request is then carried out, changed by a fault if one matches, and
 * answered. Changes to an Edge, whether from a request or from outside, reach its watchers through
 * `#forward` or the updates. World, faults, log and updates belong together, and `restart` renews
 * them in one go while the set of connections stays the same object.
 */
import type { IncomingMessage } from 'node:http';
import type { WebSocket } from 'ws';
import { isObject, type Json, type JsonObject } from '../json.ts';
import { Edge, EMPTY_SITE } from '../world/edge.ts';
import type { World } from '../world/world.ts';
import { Connection } from './connection.ts';
import { addresseeOf, carryOut, REQUEST, type Request, wrap } from './dispatch.ts';
import { CODE, NoAnswer, PeerError } from '../errors.ts';
import { type Addressee, type Drop, type Fault, Faults } from './faults.ts';
import { MessageLog } from './log.ts';
import { faultOf } from './shape.ts';
import { Updates } from './updates.ts';

/**
 * After one of these requests, the updates are scheduled anew and current values are sent.
 */
const CHANGE_SUBSCRIPTIONS = ['subscribeChannels', 'subscribeEdges', 'subscribeSystemLog', 'logout'];

/** The other end of the client's connection: a Backend with many Edges, or one Edge. */
export class Peer {
  world: World;
  readonly faults = new Faults();
  readonly log = new MessageLog();
  /** While it is muted, nothing goes out. */
  isMuted = false;
  /**
   * Each `Updates` gets this very set, so it is emptied on a restart, never replaced.
   */
  readonly #connections = new Set<Connection>();
  #updates: Updates;
  /**
   * Goes on counting over a restart, so an id is not used twice.
   */
  #lastConnection = 0;

  constructor(world: World) {
    this.world = world;
    this.#updates = this.#createUpdates();
  }

  connect(socket: WebSocket, request: IncomingMessage): void {
    const connection = new Connection(++this.#lastConnection, socket, request);
    this.#connections.add(connection);
    this.#note(connection, 'open');
    socket.on('message', data => this.#receive(connection, String(data)));
    // Node throws when an `error` event has no listener. Terminating leads to `close`, where the
    // connection is removed.
    socket.on('error', () => socket.terminate());
    socket.on('close', () => {
      // After a restart this connection belongs to the former world.
      if (this.#connections.delete(connection)) {
        this.#updates.schedule();
        this.#note(connection, 'close');
      }
    });
  }

  drop(how: Drop): void {
    this.#connections.forEach(connection => connection.drop(how));
  }

  /**
   * Edges with an empty channel list are left out, since nothing is subscribed there.
   */
  subscriptions(): { channels: Record<string, string[]>; logs: string[] }[] {
    return [...this.#connections].map(({ channels, logs }) => ({
      channels: Object.fromEntries(
        [...channels].filter(([, { addresses }]) => addresses.length > 0).map(([id, { addresses }]) => [id, addresses]),
      ),
      logs: [...logs],
    }));
  }

  /** Cuts all connections. */
  stop(): void {
    // Dropping must come before the set is emptied, or no connection would be reached. The `close`
    // events that follow then find nothing to remove and leave the log alone.
    this.drop('rst');
    this.#connections.clear();
    this.#updates.stop();
  }

  restart(world: World): void {
    // Has to come first, while `#updates` is still the one of the former world.
    this.stop();
    this.faults.clear();
    this.log.clear();
    this.isMuted = false;
    // `#createUpdates` reads the world, so it must be set before.
    this.world = world;
    this.#updates = this.#createUpdates();
  }

  /** Sends any text to every connection. */
  broadcast(text: string): void {
    this.#connections.forEach(connection => this.#send(connection, text, null, null));
  }

  /** Changes an Edge from outside, or removes it; its watchers hear of it as they would from a real one. */
  patchEdge(id: string, patch: JsonObject | null): void {
    if (!patch) {
      delete this.world.edges[id];
      return;
    }
    // An unknown id creates an Edge, which then gets the patch.
    const edge = (this.world.edges[id] ??= new Edge(id, EMPTY_SITE));
    // Kept from before the patch, since going offline and coming back are told by comparing both
    // states.
    const wasOnline = edge.record.isOnline;
    if (wasOnline) {
      // In case it goes offline now.
      edge.record.lastmessage = new Date(this.world.clock.now()).toISOString();
    }
    edge.patch(patch);
    if (wasOnline && !edge.record.isOnline) {
      // Who reads its log, only the Edge itself knows, until it goes.
      this.#connections.forEach(({ logs }) => logs.delete(id));
    }
    this.#updates.schedule();
    // Coming back online counts as a changed configuration, so watchers get it in full. A mere
    // change of the record sends them none.
    if (patch['config'] || patch['apps'] || (!wasOnline && edge.record.isOnline)) {
      this.#configChanged(edge);
    } else if (patch['record']) {
      edge.configChanged(this.world.clock.now()); // Another version delivers it in another form.
    }
    // Changed values go out at once instead of with the next update.
    if (patch['values']) {
      this.#updates.send(edge);
    }
  }

  #createUpdates(): Updates {
    return new Updates(this.world, this.#connections, (...notification) => this.#forward(...notification));
  }

  #configChanged(edge: Edge): void {
    edge.configChanged(this.world.clock.now());
    this.#updates.mirrorLater(edge);
    // Not before the answer of the request that changed it.
    setImmediate(() => {
      // Connections and configuration are read only now, so closed connections are skipped, and
      // several changes made in one go are all contained.
      for (const connection of this.#connections) {
        if (connection.edgeIds.includes(edge.id)) {
          this.#forward(connection, edge.id, 'edgeConfig', edge.deliveredConfig());
        }
      }
    });
  }

  #note(connection: Connection, dir: 'open' | 'close'): void {
    this.log.add({ conn: connection.id, dir, method: null, edgeId: null, text: '' });
  }

  /**
   * Wraps a notification as coming from the Edge, but logs it under its inner method, by which
   * tests can look for it.
   */
  #forward(connection: Connection, edgeId: string, method: string, params: object): void {
    const payload = { jsonrpc: '2.0', method, params };
    this.#send(connection, JSON.stringify({ jsonrpc: '2.0', method: 'edgeRpc', params: { edgeId, payload } }), method, edgeId);
  }

  /**
   * Answers, notifications and broadcasts all pass here. What is held back by muting or a closed
   * socket is not logged either, so the log shows only what was handed to the socket.
   */
  #send(connection: Connection, text: string, method: string | null, edgeId: string | null): void {
    if (!this.isMuted && connection.socket.readyState === connection.socket.OPEN) {
      connection.socket.send(text);
      this.log.add({ conn: connection.id, dir: 'out', method, edgeId, text });
    }
  }

  #receive(connection: Connection, text: string): void {
    const message = parse(text);
    const addressee = addresseeOf(message);
    this.log.add({ conn: connection.id, dir: 'in', method: addressee.method, edgeId: addressee.edgeId, text });
    // Only requests go further. A message without an id, or one that is itself an answer, is just
    // logged.
    if (isObject(message) && 'id' in message && !('result' in message || 'error' in message)) {
      const fault = faultOf(message, REQUEST, 'request');
      if (fault) {
        const error = { code: CODE.invalidRequest, message: fault, data: {} };
        this.#send(connection, JSON.stringify({ jsonrpc: '2.0', id: message['id'], error }), addressee.method, addressee.edgeId);
      } else {
        this.#answer(connection, message as unknown as Request, addressee);
      }
    }
  }

  /**
   * The request is carried out first, and the fault then decides about the answer alone: even if
   * that is dropped, held or late, the changes are already made.
   */
  #answer(connection: Connection, request: Request, addressee: Addressee): void {
    const fault = this.faults.meet(addressee);
    const outcome = this.#outcome(connection, request, fault);
    const text = JSON.stringify({ jsonrpc: '2.0', id: request.id, ...outcome });
    const send = () => {
      // A `repeat` of 2 sends the answer three times. Without an outcome nothing is sent.
      for (let times = 0; outcome && times <= (fault?.repeat ?? 0); times++) {
        this.#send(connection, text, addressee.method, addressee.edgeId);
      }
    };
    // The first that applies wins: drop, then hold, then delay, then no answer.
    if (fault?.drop) {
      connection.drop(fault.drop);
    } else if (fault?.hold) {
      this.faults.hold(fault.id, send);
    } else if (fault?.delayMs) {
      setTimeout(send, fault.delayMs);
    } else if (fault?.answer !== false) {
      send();
    }
    // Comes after sending, so that an immediate answer arrives before the first values.
    if (CHANGE_SUBSCRIPTIONS.includes(addressee.method ?? '')) {
      this.#subscriptionsChanged(connection, addressee.edgeId);
    }
  }

  /**
   * Gives the result or error to answer with, or null when there is to be no answer.
   */
  #outcome(connection: Connection, request: Request, fault: Fault | undefined): { result: object } | { error: object } | null {
    let result = wrap(request, {});
    // Without `apply`, a fault with an error skips the request. With `apply` true it is carried
    // out, and the error is still the answer.
    if (fault?.apply ?? !fault?.error) {
      try {
        result = carryOut(
          {
            world: this.world,
            connection,
            configChanged: edge => this.#configChanged(edge),
            // After a restart the Edge belongs to the former world.
            changeRecord: (edge, record) => this.world.edges[edge.id] === edge && this.patchEdge(edge.id, { record }),
          },
          request,
        );
      } catch (failure) {
        // A result set by the fault is sent even for a request that would stay unanswered.
        if (failure instanceof NoAnswer) {
          return fault?.result ? { result: wrap(request, fault.result) } : null;
        }
        // Other errors are unexpected, so they are printed; having no code of their own, they are
        // answered as internal.
        if (!(failure instanceof PeerError)) {
          console.error(failure);
        }
        const { code = CODE.internal, message, data = {} } = failure as Partial<PeerError>;
        return { error: fault?.error ?? { code, message, data } };
      }
    }
    if (fault?.error) {
      // The empty `data` comes first so that the fault's own replaces it.
      return { error: { data: {}, ...fault.error } };
    }
    return { result: fault?.result ? wrap(request, fault.result) : result };
  }

  /** The first values come at once, not with the next update. */
  #subscriptionsChanged(connection: Connection, edgeId: string | null): void {
    this.#updates.schedule();
    // A request to no particular Edge, such as a logout, concerns all Edges of the connection;
    // otherwise only the one addressed gets its values sent.
    for (const id of connection.edgeIds) {
      if (edgeId === null || edgeId === id) {
        this.#updates.send(this.world.edges[id], [connection]);
      }
    }
  }
}

function parse(text: string): Json {
  try {
    return JSON.parse(text);
  } catch {
    return null; // It stays in the log; there is nobody to answer to.
  }
}
