import { randomUUID } from 'node:crypto';
import { type JsonObject, merge } from '../json.ts';
import type { Edge } from '../world/edge.ts';
import type { World } from '../world/world.ts';
import type { Connection } from './connection.ts';
import { CODE, PeerError } from './errors.ts';
import type { Shape } from './shape.ts';

export interface BackendCall {
  world: World;
  connection: Connection;
  /** Who is logged in; empty for the methods that need no login. */
  login: string;
}

export interface BackendMethod {
  params: Shape;
  needsNoLogin?: true;
  run(call: BackendCall, params: any): JsonObject;
}

const PAGE_SIZE = 20;

function logIn({ world, connection }: BackendCall, login: string): JsonObject {
  const { name, globalRole, language, settings } = world.users[login];
  const token = randomUUID();
  world.tokens[token] = login;
  connection.logIn(login, token);
  const hasMultipleEdges = world.edgesOf(login).length > 1;
  return { token, user: { id: login, name, globalRole, language, hasMultipleEdges, settings } };
}

function recordOf(world: World, login: string, edge: Edge): JsonObject {
  const lastmessage = edge.record.isOnline ? new Date(world.clock.now()).toISOString() : edge.record.lastmessage;
  return { id: edge.id, ...edge.record, lastmessage, role: world.roleOf(login, edge.id) };
}

function edgeOf({ world, login }: BackendCall, edgeId: string): Edge {
  const edge = world.roleOf(login, edgeId) && world.edges[edgeId];
  if (!edge) {
    throw new PeerError(CODE.refused, `User [${login}] has no access to Edge [${edgeId}]`);
  }
  return edge;
}

interface Filter {
  producttype?: string[];
  sumState?: string[];
  isOnline?: boolean;
}

function matches(edge: Edge, query: string, { producttype, sumState, isOnline }: Filter): boolean {
  const { record } = edge;
  return (
    `${edge.id} ${record.comment} ${record.producttype}`.toLowerCase().includes(query.toLowerCase()) &&
    (!producttype?.length || producttype.includes(record.producttype)) &&
    (!sumState?.length || sumState.some(state => state.toUpperCase() === record.sumState)) &&
    (isOnline === undefined || isOnline === record.isOnline)
  );
}

/** What the Backend itself answers. */
export const BACKEND_METHODS: Record<string, BackendMethod> = {
  authenticateWithPassword: {
    params: { 'username?': 'text', password: 'text' },
    needsNoLogin: true,
    run(call, { username, password }) {
      const login = call.world.isEdge
        ? Object.keys(call.world.users).find(login => call.world.users[login].password === password)
        : username;
      if (!login || !Object.hasOwn(call.world.users, login) || call.world.users[login].password !== password) {
        throw new PeerError(CODE.authenticationFailed, 'Authentication failed');
      }
      return logIn(call, login);
    },
  },
  authenticateWithToken: {
    params: { token: 'text' },
    needsNoLogin: true,
    run(call, { token }) {
      const login = Object.hasOwn(call.world.tokens, token) ? call.world.tokens[token] : '';
      if (!Object.hasOwn(call.world.users, login)) {
        throw new PeerError(CODE.authenticationFailed, 'Authentication failed');
      }
      return logIn(call, login);
    },
  },
  logout: {
    params: {},
    run({ world, connection }) {
      delete world.tokens[connection.token];
      connection.logOut();
      return {};
    },
  },
  getEdges: {
    params: {
      page: 'number',
      'query?': 'text',
      'limit?': 'number',
      'searchParams?': { 'producttype?': ['text'], 'sumState?': ['text'], 'isOnline?': 'flag' },
    },
    run({ world, login }, { page, query = '', limit = PAGE_SIZE, searchParams = {} }) {
      const found = world.edgesOf(login).filter(edge => matches(edge, query, searchParams));
      return { edges: found.slice(page * limit, (page + 1) * limit).map(edge => recordOf(world, login, edge)) };
    },
  },
  getEdge: {
    params: { edgeId: 'text' },
    run: (call, { edgeId }) => ({ edge: recordOf(call.world, call.login, edgeOf(call, edgeId)) }),
  },
  subscribeEdges: {
    params: { edges: ['text'] },
    run(call, { edges }) {
      edges.forEach((edgeId: string) => edgeOf(call, edgeId));
      call.connection.edgeIds = edges;
      return {};
    },
  },
  updateUserLanguage: {
    params: { language: 'text' },
    run({ world, login }, { language }) {
      world.users[login].language = language.toUpperCase();
      return {};
    },
  },
  updateUserSettings: {
    params: { settings: 'record' },
    run({ world, login }, { settings }) {
      if (world.isEdge) {
        throw new PeerError(CODE.unknownMethod, 'Unhandled method [updateUserSettings]');
      }
      merge(world.users[login].settings, settings);
      return {};
    },
  },
  getUserInformation: {
    params: {},
    run: ({ world, login }) => ({ user: world.users[login].information }),
  },
  setUserInformation: {
    params: { user: 'record' },
    run({ world, login }, { user }) {
      merge(world.users[login].information, user);
      return {};
    },
  },
};
