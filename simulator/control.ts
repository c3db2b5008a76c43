import type { Clock } from './clock.ts';
import { isObject, type JsonObject, merge } from './json.ts';
import type { Drop, Fault } from './protocol/faults.ts';
import type { LogQuery } from './protocol/log.ts';
import type { Peer } from './protocol/peer.ts';
import { buildWorld } from './world/scenarios.ts';

/** How the next connections are met. */
export interface Door {
  accept: boolean | 'hang';
}

type Control = (params: any) => unknown;

/** What tests can do with the simulated world, by method. */
export function createControl(peer: Peer, door: Door, clock: Clock, scenario: string): Record<string, Control> {
  return {
    reset(params: { scenario?: string }) {
      peer.restart(buildWorld(params.scenario ?? scenario, clock));
      door.accept = true;
      return { version: 1 };
    },

    get() {
      const { users, tokens, status, edges } = peer.world;
      const held = Object.values(edges).map(edge => [
        edge.id,
        { record: edge.record, config: edge.config, values: edge.allValues(clock.now()), everyMs: edge.everyMs },
      ]);
      return { version: 1, users, tokens, status, edges: Object.fromEntries(held) };
    },

    set({ users, tokens, status, edges }: { users?: JsonObject; tokens?: JsonObject; status?: number; edges?: JsonObject }) {
      merge(peer.world.users, users ?? {});
      merge(peer.world.tokens, tokens ?? {});
      peer.world.status = status ?? peer.world.status;
      for (const [id, patch] of Object.entries(edges ?? {})) {
        peer.patchEdge(id, patch as JsonObject | null);
      }
      return {};
    },

    fault(fault: Fault) {
      if (typeof fault.id !== 'string' || (fault.times !== 0 && !isObject(fault.on))) {
        throw new Error('A fault needs an id and "on"');
      }
      peer.faults.set(fault);
      return {};
    },

    release: ({ id, reverse }: { id: string; reverse?: boolean }) => ({ released: peer.faults.release(id, reverse) }),

    connection({ accept, drop, mute }: { accept?: Door['accept']; drop?: Drop; mute?: boolean }) {
      door.accept = accept ?? door.accept;
      peer.isMuted = mute ?? peer.isMuted;
      if (drop) {
        peer.drop(drop);
      }
      return {};
    },

    push(frame: { text?: string; message?: unknown; edgeId?: string; method?: string; params?: JsonObject }) {
      const { text, message, edgeId, method, params } = frame;
      const notification = { jsonrpc: '2.0', method: 'edgeRpc', params: { edgeId, payload: { jsonrpc: '2.0', method, params } } };
      peer.broadcast(text ?? JSON.stringify(message ?? notification));
      return {};
    },

    log: (query: LogQuery) => peer.log.read(query),
  };
}
