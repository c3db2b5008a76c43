import type { EdgeComponent } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import { isSecretName } from '@shared/connection/redact';
import type { AppProperties } from '@shared/jsonrpc/app-manager';
import type { SystemApp } from './app-center-util';
import { BaseMode, ConfigurationMode, type ConfigurationObject, SCHEDULER } from './configuration-object';

/** What a site holds of storage systems, whoever has brought it there. */
export interface HeldSystem {
  readonly components: Readonly<Record<string, Pick<EdgeComponent, 'factoryId' | 'properties'>>>;
  readonly apps: readonly Pick<SystemApp, 'appId' | 'properties'>[];
}

/** What a configuration writes: an app with its settings, or the components themselves. */
export type SiteSettings = SystemApp | readonly ConfigurationObject[];

/** Whether the site holds what follows from the answers, and nothing of what they have done away with. */
export function isConfigured(held: HeldSystem, wanted: SiteSettings, possible: readonly ConfigurationObject[]): boolean {
  if ('appId' in wanted) {
    const own = held.apps.find(({ appId }) => appId === wanted.appId);
    return own !== undefined && held.apps.every(({ appId }) => appId === wanted.appId) && holdsSettings(own.properties, wanted.properties);
  }
  const scheduled = listIn(held.components[SCHEDULER.id], SCHEDULER.property);
  const isHeld = ({ componentId, factoryId, properties = [] }: ConfigurationObject) => {
    const component = held.components[componentId];
    return (
      component?.factoryId === factoryId &&
      properties.every(({ name, value }) => isSame(name, component.properties[name], value)) &&
      (scheduled.includes(componentId) || !factoryId.startsWith('Controller.'))
    );
  };
  return held.apps.length === 0 && wanted.every(isHeld) && findLeftovers(held, wanted, possible).length === 0;
}

/** An app's settings are replaced as a whole: what is left out is off. */
export function holdsSettings(held: AppProperties, named: AppProperties): boolean {
  return (
    Object.entries(named).every(([name, value]) => isSame(name, held[name], value)) &&
    Object.entries(held).every(([name, value]) => name in named || textOf(value) !== 'true')
  );
}

/** Some sites keep a number as text, and leave out what is off. None tells its passwords. */
const isSame = (name: string, held: unknown, named: unknown) => isSecretName(name) || textOf(held) === textOf(named);
const textOf = (value: unknown) => (String(value) === 'false' ? '' : String(value ?? ''));

/**
 * The components of an earlier storage system, or of earlier answers, that stand in the way of these. `possible` are all that could ever
 * have been written for one. An app takes its own components with it, and what others on the site need stays.
 */
export function findLeftovers(
  { components, apps }: HeldSystem,
  wanted: readonly ConfigurationObject[],
  possible: readonly ConfigurationObject[],
): ConfigurationObject[] {
  const ids = apps.length > 0 ? [] : Object.keys(components);
  const isWanted = (id: string) =>
    wanted.some(
      ({ componentId, factoryId, baseMode }) =>
        componentId === id && (baseMode !== BaseMode.AppManager || factoryId === components[id].factoryId),
    );
  const others = ids.filter(id => id !== SCHEDULER.id && !isWanted(id));
  let leftovers = others.flatMap(
    id => possible.find(({ componentId, factoryId }) => componentId === id && factoryId === components[id].factoryId) ?? [],
  );
  for (let count = Infinity; leftovers.length < count;) {
    count = leftovers.length;
    const staying = others.filter(id => leftovers.every(({ componentId }) => componentId !== id));
    leftovers = leftovers.filter(({ componentId }) => !staying.some(id => refersTo(components[id], componentId)));
  }
  return leftovers.map(object => ({ ...object, mode: ConfigurationMode.RemoveOnly }));
}

/** By its id, by one of its channels, or within a filter. */
export function refersTo({ properties }: Pick<EdgeComponent, 'properties'>, componentId: string): boolean {
  return new RegExp(`\\b${componentId}\\b`).test(JSON.stringify(properties));
}
