import { isObject, type JsonObject } from '../json.ts';
import type { Edge } from '../world/edge.ts';
import { isAtLeast, type World } from '../world/world.ts';
import { BACKEND_METHODS } from './backend-methods.ts';
import { COMPONENT_METHODS } from './component-methods.ts';
import type { Connection } from './connection.ts';
import type { EdgeMethod } from './edge-method.ts';
import { HISTORY } from './edge/history.ts';
import { EDGE_METHODS } from './edge-methods.ts';
import { CODE, PeerError } from '../errors.ts';
import type { Addressee } from './faults.ts';
import { faultOf, type Shape } from './shape.ts';

export interface Request {
  id: string;
  method: string;
  params: JsonObject;
}

/** A request carries exactly this, on each level. */
export const REQUEST: Shape = { jsonrpc: 'text', id: 'text', method: 'text', params: 'record' };

export interface Dispatch {
  world: World;
  connection: Connection;
  configChanged(edge: Edge): void;
  changeRecord(edge: Edge, record: JsonObject): void;
}

/** Carries a request out and gives its result; refuses with a PeerError whatever a strict peer refuses. */
export function carryOut({ world, connection, configChanged, changeRecord }: Dispatch, request: Request): object {
  const { method, params } = request;
  const backendMethod = Object.hasOwn(BACKEND_METHODS, method) ? BACKEND_METHODS[method] : undefined;
  if (!connection.login && (backendMethod?.needsLogin ?? true)) {
    throw new PeerError(CODE.authenticationFailed, 'Not authenticated');
  }
  const login = connection.login ?? '';
  if (backendMethod) {
    check(params, backendMethod.params);
    return backendMethod.run({ world, connection, login }, params);
  }
  // An Edge that serves the client itself also takes requests in the form in which a Backend hands them on.
  const isHandedOn = world.isEdge && method === 'authenticatedRpc';
  if (method !== 'edgeRpc' && !isHandedOn) {
    throw new PeerError(CODE.unknownMethod, `Unhandled method [${method}]`);
  }
  check(params, isHandedOn ? { payload: REQUEST } : { edgeId: 'text', payload: REQUEST });
  const edge = isHandedOn ? world.edgesOf(login)[0] : world.edgeFor(login, String(params['edgeId']));
  const payload = params['payload'] as unknown as Request;
  // The Backend holds the history of its Edges, as far as it has heard of them.
  const { isOnline, lastmessage } = edge.record;
  if (!isOnline && !Object.hasOwn(HISTORY, payload.method)) {
    throw new PeerError(CODE.edgeNotConnected, `Edge [${edge.id}] is not connected`);
  }

  const inner = methodOn(edge, payload);
  const role = world.roleOf(login, edge.id)!;
  if (!isAtLeast(role, inner.method.role)) {
    throw new PeerError(CODE.refused, `Role [${role}] may not call [${inner.name}]`);
  }
  check(inner.params, inner.method.params);
  const call = {
    connection,
    edge,
    componentId: inner.componentId,
    now: isOnline ? world.clock.now() : Date.parse(lastmessage ?? ''),
    configChanged: () => configChanged(edge),
    changeRecord: (record: JsonObject) => changeRecord(edge, record),
  };
  return wrap(request, inner.method.run(call, inner.params));
}

/** What an Edge, or one of its components, is asked for. */
function methodOn(edge: Edge, { method, params }: Request): { name: string; method: EdgeMethod; params: JsonObject; componentId: string } {
  if (method !== 'componentJsonApi') {
    return { name: method, method: find(EDGE_METHODS, method), params, componentId: '' };
  }
  check(params, { componentId: 'text', payload: REQUEST });
  const componentId = String(params['componentId']);
  const { factoryId } = edge.componentOf(componentId);
  const inner = params['payload'] as unknown as Request;
  return {
    name: inner.method,
    method: find(COMPONENT_METHODS[factoryId || componentId] ?? {}, inner.method),
    params: inner.params,
    componentId,
  };
}

function find(methods: Record<string, EdgeMethod>, name: string): EdgeMethod {
  if (!Object.hasOwn(methods, name)) {
    throw new PeerError(CODE.unknownMethod, `Unhandled method [${name}]`);
  }
  return methods[name];
}

function check(params: JsonObject, shape: Shape): void {
  const fault = faultOf(params, shape);
  if (fault) {
    throw new PeerError(CODE.invalidParams, fault);
  }
}

/** An Edge's answer comes inside the answer of the request that carried its request. */
export function wrap({ method, params }: Request, result: object): object {
  const inner = params['payload'];
  return ['edgeRpc', 'authenticatedRpc'].includes(method)
    ? { payload: { jsonrpc: '2.0', id: isObject(inner) ? inner['id'] : null, result } }
    : result;
}

function isCall(message: unknown): message is Omit<Request, 'id'> {
  return isObject(message) && typeof message['method'] === 'string' && isObject(message['params']);
}

/** Whom a message is for at last: the innermost method, and the Edge and the component on the way there. */
export function addresseeOf(message: unknown): Addressee {
  const addressee: Addressee = { method: null, edgeId: null, componentId: null };
  for (let level = message; isCall(level); level = level.params['payload']) {
    const { edgeId, componentId } = level.params;
    addressee.method = level.method;
    addressee.edgeId ??= typeof edgeId === 'string' ? edgeId : null;
    addressee.componentId ??= typeof componentId === 'string' ? componentId : null;
  }
  return addressee;
}
