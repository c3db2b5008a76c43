/*
 * Describes the methods of an Edge and its components from the same tables that answer them, so
 * the list follows the code. `typeOf` translates a shape into a type description, and
 * `endpointsOf` adds roles, examples and the calls in which a method must be wrapped. The list is
 * built anew for each request, from the components configured at that time.
 */
import { COMPONENT_METHODS } from '../component-methods.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';
import type { Shape } from '../shape.ts';

const SIMPLE_TYPES = { text: 'string', number: 'number', flag: 'boolean', record: 'element', any: 'element' };

/** The methods about which an Edge has more to say than their params. */
const DOCUMENTED: Record<string, { description: string; response: Shape; example: { request: object; response: object } } | undefined> = {
  getChannel: {
    description: 'Describes one channel of a component.\nIts value comes with a subscription.',
    response: { channel: { id: 'text', type: 'text', accessMode: 'text', 'unit?': 'text' } },
    example: {
      request: { componentId: '_sum', channelId: 'EssSoc' },
      response: { channel: { id: 'EssSoc', type: 'INTEGER', accessMode: 'RO', unit: '%' } },
    },
  },
};

/**
 * Calls itself for array elements and members, down to the simple types. An array's first element
 * stands for all its elements.
 */
function typeOf(shape: Shape): object {
  if (typeof shape === 'string') {
    return { type: SIMPLE_TYPES[shape] };
  }
  if (Array.isArray(shape)) {
    return { type: 'array', elementType: typeOf(shape[0]) };
  }
  // A question mark at the end of a name is a mark, not part of it: `unit?` as text becomes `unit`
  // with type `string` and `optional` true.
  const members = Object.entries(shape).map(([name, member]) => [
    name.replace('?', ''),
    { ...typeOf(member), optional: name.endsWith('?') },
  ]);
  return { type: 'object', properties: Object.fromEntries(members) };
}

/**
 * With a component's id, the methods are tagged with it and get `componentJsonApi` as a second
 * parent.
 */
function endpointsOf(methods: Record<string, EdgeMethod>, componentId?: string): object[] {
  const parent = (method: string, base: object) => ({ method, request: { base, pathToSubrequest: ['payload'] } });
  return Object.entries(methods).map(([method, { params, role }]) => {
    const { description, response, example } = DOCUMENTED[method] ?? {};
    return {
      method,
      description,
      tags: componentId ? [{ name: componentId }] : [],
      guards: role === 'guest' ? [] : [{ name: 'Role', description: `Needs at least the role ${role}.` }],
      request: { json: typeOf(params), examples: example ? [{ key: 'Usual', value: example.request }] : [] },
      response: { json: response && typeOf(response), examples: example ? [{ key: 'Usual', value: example.response }] : [] },
      parent: [parent('authenticatedRpc', {}), ...(componentId ? [parent('componentJsonApi', { componentId })] : [])],
    };
  });
}

/** An Edge's list of all that it and its components answer. */
export function routes(ownMethods: () => Record<string, EdgeMethod>): EdgeMethod {
  // The Edge's own methods come as a function because their table contains this very method and is
  // not complete when `routes` is called. Components without a factory are looked up by id; those
  // without methods add nothing.
  return forRole('admin', {}, ({ edge }) => ({
    endpoints: [
      ...endpointsOf(ownMethods()),
      ...Object.entries(edge.config.components).flatMap(([id, { factoryId }]) => endpointsOf(COMPONENT_METHODS[factoryId || id] ?? {}, id)),
    ],
  }));
}
