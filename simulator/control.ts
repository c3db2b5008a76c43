import type { Door } from './door.ts';
import { isObject, type JsonObject, merge, type Value } from './json.ts';
import type { Drop, Fault } from './protocol/faults.ts';
import type { LogEntry, LogQuery } from './protocol/log.ts';
import type { Peer } from './protocol/peer.ts';
import type { InstalledApp } from './world/apps/app-manager.ts';
import type { EdgeConfig } from './world/config.ts';
import type { EdgeRecord } from './world/edge.ts';
import type { Host } from './world/host.ts';
import { buildWorld } from './world/scenarios/build.ts';
import type { Account } from './world/world.ts';

export interface SimulatedWorld {
  users: Record<string, Account>;
  tokens: Record<string, string>;
  status: number;
  edges: Record<
    string,
    { record: EdgeRecord; config: EdgeConfig; values: Record<string, Value>; everyMs: number; host: Host; apps: InstalledApp[] }
  >;
  /** What each open connection has subscribed: by Edge the channels, and the Edges whose log it reads. */
  subscriptions: { channels: Record<string, string[]>; logs: string[] }[];
}

/** What can be done with the simulated world from outside: each method with what it takes and what it gives. */
export interface Controls {
  /** Back to the start state: no faults, an empty log, all connections cut. */
  reset: { params: { scenario?: string }; result: { version: 1 } };
  /** What the Edges really hold. */
  get: { params: object; result: SimulatedWorld };
  /** Merge patches; null deletes. Values stay as they are set until they are set to null. */
  set: { params: { users?: JsonObject; tokens?: JsonObject; status?: number; edges?: JsonObject }; result: object };
  /** `times: 0` removes a fault. */
  fault: { params: Fault | { id: string; times: 0 }; result: object };
  /** Sends the answers that a fault holds. */
  release: { params: { id: string; reverse?: boolean }; result: { released: number } };
  /** `accept` decides about new connections, the others are for those that are open. */
  connection: { params: { accept?: boolean | 'hang'; drop?: Drop; mute?: boolean }; result: object };
  /** Any frame, also an invalid one, to every connection. */
  push: { params: { text: string } | { message: unknown } | { edgeId: string; method: string; params: JsonObject }; result: object };
  /** Waits up to `waitMs` until `count` entries match. */
  log: { params: LogQuery; result: { entries: LogEntry[]; last: number } };
}

type Control = { [M in keyof Controls]: (params: Controls[M]['params']) => Controls[M]['result'] | Promise<Controls[M]['result']> };

export function createControl(peer: Peer, door: Door, startScenario: string): Control {
  return {
    reset({ scenario = startScenario }) {
      peer.restart(buildWorld(scenario, peer.world.clock));
      door.set(true);
      return { version: 1 };
    },

    get() {
      const { users, tokens, status, edges, clock } = peer.world;
      const now = clock.now();
      const held = Object.values(edges).map(edge => {
        const { id, record, everyMs, host } = edge;
        return [id, { record, config: edge.deliveredConfig(), values: edge.allValues(now), everyMs, host, apps: edge.apps.instances }];
      });
      return { users, tokens, status, edges: Object.fromEntries(held), subscriptions: peer.subscriptions() };
    },

    set({ users = {}, tokens = {}, status = peer.world.status, edges = {} }) {
      merge(peer.world.users, users);
      merge(peer.world.tokens, tokens);
      peer.world.status = status;
      for (const [id, patch] of Object.entries(edges)) {
        peer.patchEdge(id, patch as JsonObject | null);
      }
      return {};
    },

    fault(fault) {
      if (typeof fault.id !== 'string' || !(fault.times === 0 || ('on' in fault && isObject(fault.on)))) {
        throw new Error('A fault needs "id" and "on"');
      }
      peer.faults.set(fault);
      return {};
    },

    release: ({ id, reverse }) => ({ released: peer.faults.release(id, reverse) }),

    connection({ accept, drop, mute = peer.isMuted }) {
      peer.isMuted = mute;
      if (accept !== undefined) {
        door.set(accept);
      }
      if (drop) {
        door.sendAway();
        peer.drop(drop);
      }
      return {};
    },

    push(frame) {
      if ('text' in frame) {
        peer.broadcast(frame.text);
      } else if ('message' in frame) {
        peer.broadcast(JSON.stringify(frame.message));
      } else {
        const { edgeId, method, params } = frame;
        peer.broadcast(
          JSON.stringify({ jsonrpc: '2.0', method: 'edgeRpc', params: { edgeId, payload: { jsonrpc: '2.0', method, params } } }),
        );
      }
      return {};
    },

    log: query => peer.log.read(query),
  };
}
