/*
 * Reads and changes the components in an Edge's configuration. Creating and updating share
 * `write`, which checks and converts the properties before it stores them. Once a change is made,
 * the component is marked as touched, unless it was deleted, and then `configChanged` tells those
 * who watch the Edge.
 */
import { CODE, PeerError } from '../../errors.ts';
import type { Json } from '../../json.ts';
import { describeFactory } from '../../world/catalogue.ts';
import type { Edge } from '../../world/edge.ts';
import { component } from '../../world/plans.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';
import type { Shaped } from '../shape.ts';

const PROPERTIES = [{ name: 'text', value: 'any' }] as const;

/** Forms send numbers and yes or no as text, too; the Edge keeps them as what they are. */
function typed(value: Json, like: Json): Json {
  // The type of `like` decides: with a boolean there, the text `true` becomes true, while other
  // values stay as they came.
  if (typeof like === 'boolean' && (value === 'true' || value === 'false')) {
    return value === 'true';
  }
  // `Number` turns blank text into 0, so blanks are kept as text. With a number as `like`, `42` as
  // text becomes 42 and `abc` stays.
  return typeof like === 'number' && typeof value === 'string' && value.trim() !== '' && !Number.isNaN(Number(value))
    ? Number(value)
    : value;
}

function write(edge: Edge, componentId: string, properties: Shaped<typeof PROPERTIES>): void {
  const component = edge.componentOf(componentId);
  const defined = component.factoryId ? edge.config.factories[component.factoryId]?.properties : [];
  // All properties are checked before the first is stored, so an unknown name leaves the component
  // as it was.
  const changes = properties.map(({ name, value }) => {
    const definition = defined?.find(({ id }) => id === name);
    if (!definition && !Object.hasOwn(component.properties, name)) {
      throw new PeerError(CODE.invalidParams, `Component [${componentId}] has no property [${name}]`);
    }
    // The factory's default tells the type; without one, the present value does.
    return [name, typed(value, definition?.['defaultValue'] ?? component.properties[name] ?? null)] as const;
  });
  Object.assign(component.properties, Object.fromEntries(changes));
  // An empty or missing alias falls back to the component's id.
  component.alias = String(component.properties['alias'] || componentId);
}

export const CONFIGURATION: Record<string, EdgeMethod> = {
  getEdgeConfig: forRole('guest', {}, ({ edge }) => edge.deliveredConfig()),

  createComponentConfig: forRole('installer', { factoryPid: 'text', properties: PROPERTIES }, (call, { factoryPid, properties }) => {
    const { edge } = call;
    const id = String(properties.find(({ name }) => name === 'id')?.value ?? '');
    if (!id || Object.hasOwn(edge.config.components, id)) {
      throw new PeerError(CODE.refused, id ? `Component [${id}] exists already` : 'The component needs an id');
    }
    // The factory must be there before `write`, which looks up the allowed properties and their
    // defaults in it.
    edge.config.factories[factoryPid] ??= describeFactory(factoryPid);
    edge.config.components[id] = component(factoryPid, id);
    try {
      write(
        edge,
        id,
        properties.filter(({ name }) => name !== 'id'),
      );
    } catch (refusal) {
      // The component had to exist for `write` to find it, so a refusal takes it out again; the
      // factory's description stays.
      delete edge.config.components[id];
      throw refusal;
    }
    edge.touch(id, call.now);
    call.configChanged();
    return {};
  }),

  updateComponentConfig: forRole('owner', { componentId: 'text', properties: PROPERTIES }, (call, { componentId, properties }) => {
    // If this throws, the component is not touched and nobody is notified.
    write(call.edge, componentId, properties);
    call.edge.touch(componentId, call.now);
    call.configChanged();
    return {};
  }),

  deleteComponentConfig: forRole('installer', { componentId: 'text' }, ({ edge, configChanged }, { componentId }) => {
    // Components without a factory are part of the Edge and stay.
    if (!edge.componentOf(componentId).factoryId) {
      throw new PeerError(CODE.refused, `Component [${componentId}] cannot be deleted`);
    }
    delete edge.config.components[componentId];
    configChanged();
    return {};
  }),
};
