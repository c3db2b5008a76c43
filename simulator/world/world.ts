import type { Clock } from '../clock.ts';
import type { JsonObject } from '../json.ts';
import { CODE, PeerError } from '../errors.ts';
import { Edge, type EdgePlan } from './edge.ts';

export const ROLES = ['admin', 'installer', 'owner', 'guest'] as const;
export type Role = (typeof ROLES)[number];

export function isAtLeast(role: Role, needed: Role): boolean {
  return ROLES.indexOf(role) <= ROLES.indexOf(needed);
}

export interface Account {
  password: string;
  name: string;
  globalRole: Role;
  language: string;
  settings: JsonObject;
  /** The role on each Edge. An administrator sees all Edges. */
  edges: Record<string, Role>;
  /** Name, address and so on, as the user page shows them. */
  information: JsonObject;
  /** Per Edge, after how many minutes the user is told of a state. */
  alerting: Record<string, JsonObject>;
}

export function newAccount(account: Partial<Account> & Pick<Account, 'password' | 'name'>): Account {
  return { globalRole: 'owner', language: 'DE', settings: {}, edges: {}, information: {}, alerting: {}, ...account };
}

export interface Scenario {
  /** Logins and their accounts. An Edge that serves the client about itself knows passwords only. */
  users: Record<string, Account>;
  edges: Record<string, EdgePlan>;
  isEdge?: boolean;
}

/** Everything there is: who may log in, and the sites. */
export class World {
  readonly clock: Clock;
  readonly users: Record<string, Account>;
  /** Login tokens and whom they log in. */
  readonly tokens: Record<string, string> = {};
  readonly edges: Record<string, Edge>;
  readonly isEdge: boolean;
  /** What the system-status service tells: 1 is fine. */
  status = 1;

  constructor(clock: Clock, scenario: Scenario) {
    this.clock = clock;
    this.users = structuredClone(scenario.users);
    this.edges = Object.fromEntries(Object.entries(scenario.edges).map(([id, plan]) => [id, new Edge(id, plan)]));
    this.isEdge = scenario.isEdge ?? false;
  }

  roleOf(login: string, edgeId: string): Role | null {
    const { edges = {}, globalRole = null } = this.users[login] ?? {};
    return Object.hasOwn(edges, edgeId) ? edges[edgeId] : globalRole === 'admin' ? 'admin' : null;
  }

  /** The Edge, if there is one and the user has to do with it. */
  edgeFor(login: string, edgeId: string): Edge {
    if (!Object.hasOwn(this.edges, edgeId) || !this.roleOf(login, edgeId)) {
      throw new PeerError(CODE.refused, `User [${login}] has no access to Edge [${edgeId}]`);
    }
    return this.edges[edgeId];
  }

  edgesOf(login: string): Edge[] {
    return Object.values(this.edges).filter(edge => this.roleOf(login, edge.id) !== null);
  }
}
