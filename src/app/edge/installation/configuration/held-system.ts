import type { EdgeComponent } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import { isSecretName } from '@shared/connection/redact';
import type { AppProperties } from '@shared/jsonrpc/app-manager';
import type { Property } from '@shared/jsonrpc/edge';
import type { SystemApp } from './app-center-util';
import { BaseMode, ConfigurationMode, type ConfigurationObject, SCHEDULER, toProperties } from './configuration-object';

/** What a site holds of storage systems, whoever has brought it there. */
export interface HeldSystem {
  readonly components: Readonly<Record<string, Pick<EdgeComponent, 'factoryId' | 'properties'>>>;
  readonly apps: readonly Pick<SystemApp, 'appId' | 'properties'>[];
}

/** What a configuration writes: an app with its settings, or the components themselves. */
export type SiteSettings = SystemApp | readonly ConfigurationObject[];

/**
 * Where the site differs from what follows from the answers, or holds what they have done away with: nowhere, if it is configured. Each
 * difference names both sides, so that a later change on one of them is another difference.
 */
export function findDifferences(held: HeldSystem, wanted: SiteSettings, possible: readonly ConfigurationObject[]): string[] {
  if ('appId' in wanted) {
    const own = held.apps.find(({ appId }) => appId === wanted.appId);
    const others = held.apps.filter(({ appId }) => appId !== wanted.appId).map(({ appId }) => appId);
    return [...others, ...(own ? differingSettings(own.properties, wanted.properties) : [`no ${wanted.appId}`])];
  }
  const scheduled = listIn(held.components[SCHEDULER.id], SCHEDULER.property);
  const differencesOf = ({ componentId, factoryId, properties = [] }: ConfigurationObject) => {
    const component = held.components[componentId];
    if (component?.factoryId !== factoryId) {
      return [`${componentId}: ${component?.factoryId} for ${factoryId}`];
    }
    const isRun = scheduled.includes(componentId) || !factoryId.startsWith('Controller.');
    return [
      ...differing(component.properties, properties).map(text => `${componentId}/${text}`),
      ...(isRun ? [] : [`idle ${componentId}`]),
    ];
  };
  const leftovers = findLeftovers(held, wanted, possible).map(({ componentId }) => componentId);
  return [...held.apps.map(({ appId }) => appId), ...wanted.flatMap(differencesOf), ...leftovers];
}

/** An app's settings are replaced as a whole: what is left out is off. */
export function differingSettings(held: AppProperties, named: AppProperties): string[] {
  const isOn = (name: string) => !(name in named) && textOf(held[name]) === 'true';
  return [...differing(held, toProperties(named)), ...Object.keys(held).filter(isOn)];
}

const differing = (held: Readonly<Record<string, unknown>>, named: readonly Property[]) =>
  named
    .filter(({ name, value }) => !isSame(name, held[name], value))
    .map(({ name, value }) => `${name}: ${textOf(held[name])} for ${textOf(value)}`);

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
