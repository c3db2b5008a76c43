import type { Json, JsonObject } from '../json.ts';
import type { Edge } from '../world/edge.ts';
import type { Role, World } from '../world/world.ts';
import type { Connection } from './connection.ts';
import { CODE, PeerError } from './errors.ts';
import type { Shape } from './shape.ts';

export interface EdgeCall {
  world: World;
  connection: Connection;
  edge: Edge;
  /** The Edge's configuration was changed: tell everybody who watches it. */
  configChanged(): void;
}

export interface EdgeMethod {
  params: Shape;
  /** The least role that may call it. */
  role: Role;
  run(call: EdgeCall, params: any): JsonObject;
}

interface Property {
  name: string;
  value: Json;
}

const PROPERTIES: Shape = [{ name: 'text', value: 'any' }];

function componentOf(edge: Edge, componentId: string) {
  if (!Object.hasOwn(edge.config.components, componentId)) {
    throw new PeerError(CODE.refused, `Component [${componentId}] does not exist`);
  }
  return edge.config.components[componentId];
}

function write(edge: Edge, componentId: string, properties: Property[]): void {
  const component = componentOf(edge, componentId);
  for (const { name, value } of properties) {
    component.properties[name] = value;
    if (name === 'alias' && typeof value === 'string') {
      component.alias = value;
    }
  }
}

/** What an Edge answers. */
export const EDGE_METHODS: Record<string, EdgeMethod> = {
  getEdgeConfig: {
    params: {},
    role: 'guest',
    run: ({ edge }) => edge.deliveredConfig() as unknown as JsonObject,
  },
  subscribeChannels: {
    params: { count: 'number', channels: ['text'] },
    role: 'guest',
    run({ connection, edge }, { count, channels }) {
      const current = connection.channels.get(edge.id);
      if (!current || count > current.count) {
        connection.channels.set(edge.id, { count, addresses: channels });
      }
      return {};
    },
  },
  subscribeSystemLog: {
    params: { subscribe: 'flag' },
    role: 'owner',
    run({ connection, edge }, { subscribe }) {
      connection.logs[subscribe ? 'add' : 'delete'](edge.id);
      return {};
    },
  },
  updateComponentConfig: {
    params: { componentId: 'text', properties: PROPERTIES },
    role: 'owner',
    run({ edge, configChanged }, { componentId, properties }) {
      write(edge, componentId, properties);
      configChanged();
      return {};
    },
  },
};

/** What single components of an Edge answer, by component id. */
export const COMPONENT_METHODS: Record<string, Record<string, EdgeMethod>> = {
  _componentManager: {},
};
