import type { Edge } from '../world/edge.ts';
import { logLine } from '../world/system-log.ts';
import type { World } from '../world/world.ts';
import type { Connection } from './connection.ts';

type Forward = (connection: Connection, edgeId: string, method: string, params: object) => void;

// A changed property is in the configuration at once, but its channel follows with the second update after the change.
const UPDATES_UNTIL_MIRRORED = 2;

/** Sends the values that clients subscribed: one timer for each Edge that somebody watches. */
export class Updates {
  readonly #world: World;
  readonly #connections: Set<Connection>;
  readonly #forward: Forward;
  readonly #timers = new Map<string, { timer: NodeJS.Timeout; everyMs: number }>();
  readonly #untilMirrored = new Map<string, number>();

  constructor(world: World, connections: Set<Connection>, forward: Forward) {
    this.#world = world;
    this.#connections = connections;
    this.#forward = forward;
  }

  /** To be called whenever subscriptions or an Edge's period have changed. */
  schedule(): void {
    for (const edge of Object.values(this.#world.edges)) {
      const isWatched = [...this.#connections].some(connection => connection.isWatching(edge.id));
      const current = this.#timers.get(edge.id);
      if (current && (!isWatched || current.everyMs !== edge.everyMs)) {
        clearInterval(current.timer);
        this.#timers.delete(edge.id);
      }
      if (isWatched && !this.#timers.has(edge.id)) {
        this.#timers.set(edge.id, { everyMs: edge.everyMs, timer: setInterval(() => this.#update(edge), edge.everyMs) });
      }
    }
  }

  stop(): void {
    this.#timers.forEach(({ timer }) => clearInterval(timer));
    this.#timers.clear();
  }

  /** Lets the channels of changed properties follow in a moment; at once when nobody is looking. */
  mirrorLater(edge: Edge): void {
    if (this.#timers.has(edge.id)) {
      this.#untilMirrored.set(edge.id, UPDATES_UNTIL_MIRRORED);
    } else {
      edge.mirrorProperties();
    }
  }

  /** The current values of an Edge for whoever subscribed some: all of them, null where there is none. */
  send(edge: Edge, connections: Iterable<Connection> = this.#connections): void {
    const now = this.#world.clock.now();
    for (const connection of connections) {
      const addresses = connection.subscribedTo(edge.id);
      if (addresses.length > 0 && edge.record.isOnline) {
        this.#forward(connection, edge.id, 'currentData', Object.fromEntries(addresses.map(address => [address, edge.read(address, now)])));
      }
    }
  }

  #update(edge: Edge): void {
    const left = (this.#untilMirrored.get(edge.id) ?? 0) - 1;
    if (left > 0) {
      this.#untilMirrored.set(edge.id, left);
    } else if (this.#untilMirrored.delete(edge.id)) {
      edge.mirrorProperties();
    }
    this.send(edge);
    for (const connection of this.#connections) {
      if (connection.readsLogOf(edge.id) && edge.record.isOnline) {
        this.#forward(connection, edge.id, 'systemLog', { line: logLine(edge, this.#world.clock.now()) });
      }
    }
  }
}
