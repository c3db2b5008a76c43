/*
 * Answers the requests that the Backend handles itself: logging in and out, registering, finding
 * Edges, user settings, alerting and setup protocols. The dispatcher picks an entry of
 * BACKEND_METHODS by name, insists on a login where needsLogin is set, checks the parameters
 * against the entry's shape and only then calls run. The handlers work directly on the shared
 * World, so a token or an account stored by one request is what a later one finds. Refusals are
 * thrown as a PeerError; a returned object is the result.
 */
import { randomUUID } from 'node:crypto';
import { type JsonObject, merge } from '../json.ts';
import type { Edge } from '../world/edge.ts';
import { type Account, newAccount, type World } from '../world/world.ts';
import type { Connection } from './connection.ts';
import { pdf } from './documents.ts';
import { CODE, PeerError } from '../errors.ts';
import type { Shape, Shaped } from './shape.ts';

export interface BackendCall {
  world: World;
  connection: Connection;
  /** Who is logged in; empty for the methods that need no login. */
  login: string;
}

/**
 * The dispatcher checks the parameters against params before it calls run, so run may rely on the
 * types that the shape promises.
 */
export interface BackendMethod {
  params: Shape;
  needsLogin: boolean;
  run(call: BackendCall, params: JsonObject): object;
}

type Run<S extends Shape> = (call: BackendCall, params: Shaped<S>) => object;

/**
 * The const type parameter keeps literals such as 'text', from which Shaped derives the types of
 * the parameters. The cast gives up that link so that methods of different shapes fit into one
 * table; it holds because the dispatcher checks against this same shape first.
 */
function forUsers<const S extends Shape>(params: S, run: Run<S>): BackendMethod {
  return { params, needsLogin: true, run: run as BackendMethod['run'] };
}

/**
 * The method can be called before a login, and login is then empty in its call.
 */
function forEverybody<const S extends Shape>(params: S, run: Run<S>): BackendMethod {
  return { params, needsLogin: false, run: run as BackendMethod['run'] };
}

/**
 * Both ways to authenticate end here, and the caller must have made sure that the login exists in
 * world.users. The new token is kept in the world and not just on the connection, so that a later
 * connection can log in with it through authenticateWithToken.
 */
function logIn({ world, connection }: BackendCall, login: string): JsonObject {
  const { name, globalRole, language, settings } = world.users[login];
  const token = randomUUID();
  world.tokens[token] = login;
  connection.logIn(login, token);
  const hasMultipleEdges = world.edgesOf(login).length > 1;
  return { token, user: { id: login, name, globalRole, language, hasMultipleEdges, settings } };
}

/**
 * Unknown user, wrong password and unknown token all give this same error, so the client cannot
 * tell them apart.
 */
function authenticationFailed(): PeerError {
  return new PeerError(CODE.authenticationFailed, 'Authentication failed');
}

/**
 * lastmessage and role come after the spread so that they win over what the record holds. An Edge
 * that is online counts as heard from right now, by the world's clock; one that is offline keeps
 * its stored time, or null.
 */
function recordOf(world: World, login: string, edge: Edge): JsonObject {
  const lastmessage = edge.record.isOnline ? new Date(world.clock.now()).toISOString() : (edge.record.lastmessage ?? null);
  return { id: edge.id, ...edge.record, lastmessage, role: world.roleOf(login, edge.id) } as JsonObject;
}

const PAGE_SIZE = 20;

const FILTER = { 'producttype?': ['text'], 'sumState?': ['text'], 'isOnline?': 'flag' } as const;

/**
 * All four conditions must hold. The query ignores case and is searched in id, comment and product
 * type together, so an empty one fits each Edge. A missing or empty list does not filter. isOnline
 * is compared with undefined because false is a real choice: it asks for the Edges that are
 * offline. Wanted states are put in upper case first, so 'ok' finds 'OK', while product types must
 * match exactly.
 */
function matches({ id, record }: Edge, query: string, { producttype, sumState, isOnline }: Shaped<typeof FILTER>): boolean {
  return (
    `${id} ${record.comment} ${record.producttype}`.toLowerCase().includes(query.toLowerCase()) &&
    (!producttype?.length || producttype.includes(record.producttype)) &&
    (!sumState?.length || sumState.some(state => state.toUpperCase() === record.sumState)) &&
    (isOnline === undefined || isOnline === record.isOnline)
  );
}

const ALERTING = { userLogin: 'text', offlineEdgeDelay: 'number', faultEdgeDelay: 'number', warningEdgeDelay: 'number' } as const;

/**
 * Stored delays win over the zeros; a user without an entry for this Edge gets 0 for all three, as
 * spreading undefined adds nothing.
 */
function alertingOf(login: string, account: Account, edgeId: string): JsonObject {
  return { userLogin: login, offlineEdgeDelay: 0, faultEdgeDelay: 0, warningEdgeDelay: 0, ...account.alerting[edgeId] };
}

const ADDRESS = { street: 'text', zip: 'text', city: 'text', country: 'text' } as const;

const NEW_USER = {
  firstname: 'text',
  lastname: 'text',
  phone: 'text',
  email: 'text',
  password: 'text',
  confirmPassword: 'text',
  address: ADDRESS,
  subscribeNewsletter: 'flag',
  role: 'text',
  'company?': { name: 'text' },
} as const;

/** What the Backend itself answers. */
export const BACKEND_METHODS: Record<string, BackendMethod> = {
  authenticateWithPassword: forEverybody({ 'username?': 'text', password: 'text' }, (call, { username, password }) => {
    const { users, isEdge } = call.world;
    // An Edge that serves its own client asks for a password alone.
    const login = isEdge ? Object.keys(users).find(candidate => users[candidate].password === password) : username;
    // On an Edge, a password that fits nobody leaves login undefined and ends here too.
    // Object.hasOwn keeps inherited names such as 'constructor' from passing as users.
    if (!login || !Object.hasOwn(users, login) || users[login].password !== password) {
      throw authenticationFailed();
    }
    return logIn(call, login);
  }),

  authenticateWithToken: forEverybody({ token: 'text' }, (call, { token }) => {
    const { users, tokens } = call.world;
    // The token and the account behind it must both exist, since logIn reads the account without a
    // check of its own.
    if (!Object.hasOwn(tokens, token) || !Object.hasOwn(users, tokens[token])) {
      throw authenticationFailed();
    }
    return logIn(call, tokens[token]);
  }),

  logout: forUsers({}, ({ world, connection }) => {
    // Must come before logOut, which clears connection.token; the other way round the token would
    // stay in the world and still be accepted.
    delete world.tokens[connection.token];
    connection.logOut();
    return {};
  }),

  registerUser: forEverybody({ user: NEW_USER, oem: 'text' }, ({ world }, { user }) => {
    const { email, password, confirmPassword, firstname, lastname, phone, address, company, role } = user;
    if (password !== confirmPassword || !password) {
      throw new PeerError(CODE.refused, 'Die Passwörter stimmen nicht überein');
    }
    // The e-mail address becomes the login, so without this check a second registration would
    // replace the first account.
    if (Object.hasOwn(world.users, email)) {
      throw new PeerError(CODE.refused, `Ein Benutzer mit der E-Mail-Adresse ${email} existiert bereits`);
    }
    const information = { firstname, lastname, email, phone, address, ...(company && { company }) };
    // Whatever is not 'installer' becomes 'owner', so nobody can register as 'admin'.
    const globalRole = role === 'installer' ? 'installer' : 'owner';
    world.users[email] = newAccount({ password, name: `${firstname} ${lastname}`, globalRole, information });
    return {};
  }),

  getEdges: forUsers({ page: 'number', 'query?': 'text', 'limit?': 'number', 'searchParams?': FILTER }, ({ world, login }, params) => {
    const { page, query = '', limit = PAGE_SIZE, searchParams = {} } = params;
    const found = world.edgesOf(login).filter(edge => matches(edge, query, searchParams));
    // Pages count from 0 and cover only what passed the filter: page 1 with a limit of 20 gives
    // the matches 20 to 39. A page past the end is empty.
    return { edges: found.slice(page * limit, (page + 1) * limit).map(edge => recordOf(world, login, edge)) };
  }),

  getEdge: forUsers({ edgeId: 'text' }, (call, { edgeId }) => ({
    edge: recordOf(call.world, call.login, call.world.edgeFor(call.login, edgeId)),
  })),

  subscribeEdges: forUsers({ edges: ['text'] }, (call, { edges }) => {
    // Looks up each Edge before the list is replaced, so if one lookup throws, the earlier
    // subscription stays as it was.
    edges.forEach(edgeId => call.world.edgeFor(call.login, edgeId));
    call.connection.edgeIds = edges;
    return {};
  }),

  getUserInformation: forUsers({}, ({ world, login }) => ({
    user: { ...world.users[login].information, email: world.users[login].information.email || login },
  })),

  setUserInformation: forUsers(
    {
      user: {
        'firstname?': 'text',
        'lastname?': 'text',
        'email?': 'text',
        'phone?': 'text',
        'address?': ADDRESS,
        'company?': { name: 'text' },
      },
    },
    ({ world, login }, { user }) => {
      merge(world.users[login].information, user);
      return {};
    },
  ),

  updateUserLanguage: forUsers({ language: 'text' }, ({ world, login }, { language }) => {
    // The language is kept in upper case, so 'de' is stored, and given back at the next login, as
    // 'DE'.
    world.users[login].language = language.toUpperCase();
    return {};
  }),

  updateUserSettings: forUsers({ settings: 'record' }, ({ world, login }, { settings }) => {
    // An Edge answers with the code and wording that the dispatcher uses for a method it does not
    // know.
    if (world.isEdge) {
      throw new PeerError(CODE.unknownMethod, 'Unhandled method [updateUserSettings]');
    }
    world.users[login].settings = settings;
    return {};
  }),

  getUserAlertingConfigs: forUsers({ edgeId: 'text' }, (call, { edgeId }) => {
    const { world, login } = call;
    call.world.edgeFor(call.login, edgeId);
    // Only an admin of this Edge sees other users, and only those who have the Edge as well. The
    // caller is left out because currentUserSettings covers him.
    const others =
      world.roleOf(login, edgeId) === 'admin'
        ? Object.keys(world.users).filter(other => other !== login && world.users[other].edges[edgeId])
        : [];
    return {
      currentUserSettings: alertingOf(login, world.users[login], edgeId),
      otherUsersSettings: others.map(other => alertingOf(other, world.users[other], edgeId)),
    };
  }),

  setUserAlertingConfigs: forUsers({ edgeId: 'text', userSettings: [ALERTING] }, (call, { edgeId, userSettings }) => {
    const { world, login } = call;
    call.world.edgeFor(call.login, edgeId);
    for (const { userLogin, ...delays } of userSettings) {
      if (!Object.hasOwn(world.users, userLogin) || (userLogin !== login && world.roleOf(login, edgeId) !== 'admin')) {
        throw new PeerError(CODE.refused, `User [${login}] may not change the alerting of [${userLogin}]`);
      }
      // The delays are stored without userLogin, which is already the key of the account;
      // alertingOf adds it again.
      world.users[userLogin].alerting[edgeId] = delays;
    }
    return {};
  }),

  getEmsType: forUsers({ edgeId: 'text' }, (call, { edgeId }) => {
    const { emsType } = call.world.edgeFor(call.login, edgeId).commissioning;
    return emsType ? { emsType } : {};
  }),

  getLatestSetupProtocolCoreInfo: forUsers({ edgeId: 'text' }, (call, { edgeId }) => {
    // submitSetupProtocol appends, so the last protocol is the newest.
    const protocol = call.world.edgeFor(call.login, edgeId).commissioning.protocols.at(-1);
    return protocol ? { setupProtocolId: protocol.id, createDate: protocol.createDate } : {};
  }),

  getSetupProtocol: forUsers({ setupProtocolId: 'any' }, ({ world, login }, { setupProtocolId }) => {
    // The id may arrive as a number or a text but is stored as a text, hence String. Only the
    // caller's Edges are searched, so a protocol of any other Edge is reported as not existing.
    const edge = world.edgesOf(login).find(({ commissioning }) => commissioning.protocols.some(({ id }) => id === String(setupProtocolId)));
    if (!edge) {
      throw new PeerError(CODE.refused, `Setup protocol [${String(setupProtocolId)}] does not exist`);
    }
    return { payload: pdf(`Inbetriebnahmeprotokoll ${String(setupProtocolId)}: ${edge.record.comment}`) };
  }),

  submitSetupProtocol: forUsers({ protocol: 'record' }, (call, { protocol }) => {
    const { id } = protocol['qimo'] as { id: string };
    const { record, commissioning } = call.world.edgeFor(call.login, id);
    const { protocols } = commissioning;
    // Only the first submission sets this; later ones leave the time alone.
    record.firstSetupProtocol ??= new Date(call.world.clock.now()).toISOString();
    // Counted from 1 within each Edge, and worked out before the push: the third protocol of
    // 'edge0' becomes 'edge0-3'.
    const setupProtocolId = `${id}-${protocols.length + 1}`;
    protocols.push({ id: setupProtocolId, createDate: new Date(call.world.clock.now()).toISOString(), content: protocol });
    return { setupProtocolId };
  }),

  addEdgeToUser: forUsers({ setupPassword: 'text' }, ({ world, login }, { setupPassword }) => {
    // Searches all Edges of the world, not just the caller's, because the user does not have this
    // one yet. Knowing its key is what earns the installer role below.
    const edge = Object.values(world.edges).find(({ commissioning }) => commissioning.setupPassword === setupPassword);
    if (!edge) {
      throw new PeerError(CODE.refused, 'Der Installationsschlüssel ist nicht bekannt');
    }
    world.users[login].edges[edge.id] = 'installer';
    const { comment, producttype, version = '0.0.0', isOnline } = edge.record;
    const { serialNumber } = edge.commissioning;
    return { edge: { id: edge.id, comment, producttype, version, online: isOnline }, ...(serialNumber && { serialNumber }) };
  }),
};
