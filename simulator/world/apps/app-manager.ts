/*
 * Keeps the installed apps and the Edge's configuration in step. An app's definition turns an
 * alias and properties into components, which are written into the configuration of the Edge.
 * Installing and updating meet in #store, which checks before it writes. Removal relies on the
 * component ids that an instance remembers from its last store.
 */
import { randomUUID } from 'node:crypto';
import { CODE, PeerError } from '../../errors.ts';
import { isObject, type Json, type JsonObject } from '../../json.ts';
import { describeFactory } from '../catalogue.ts';
import type { ComponentRecord } from '../config.ts';
import type { Edge } from '../edge.ts';
import { type AppDefinition, CATEGORIES, type Setup } from './app.ts';
import { APPS } from './catalogue.ts';

export interface InstalledApp {
  appId: string;
  instanceId: string;
  alias: string;
  properties: JsonObject;
  /**
   * The link from an instance to its components in the configuration. Reusing ids, clearing up
   * after an update and deleting all depend on it.
   */
  componentIds: string[];
}

export function definitionOf(appId: string): AppDefinition {
  // Looks at own names, so that "constructor" is refused and not found on the prototype.
  if (!Object.hasOwn(APPS, appId)) {
    throw new PeerError(CODE.refused, `App [${appId}] does not exist`);
  }
  return APPS[appId];
}

/** The apps of one Edge. Whoever changes them tells the Edge's watchers of the new configuration. */
export class AppManager {
  readonly instances: InstalledApp[] = [];
  readonly #edge: Edge;

  constructor(edge: Edge) {
    this.#edge = edge;
  }

  instancesOf(appId: string): InstalledApp[] {
    // Called for its exception: an unknown app is refused, while a known one without instances
    // gives an empty list.
    definitionOf(appId);
    return this.instances.filter(instance => instance.appId === appId);
  }

  describe(appId: string): object {
    const { name, shortName, categories, cardinality = 'SINGLE', image } = definitionOf(appId);
    return {
      appId,
      name,
      shortName,
      categorys: categories.map(category => ({ name: category, readableName: CATEGORIES[category] })),
      cardinality,
      status: this.#statusOf(appId),
      image,
      instanceIds: this.instancesOf(appId).map(({ instanceId }) => instanceId),
    };
  }

  /** The components that a new instance would have. Changes nothing. */
  estimate(appId: string, alias: string, properties: JsonObject): Record<string, ComponentRecord> {
    // With no ids of its own, the estimate shows free ones: if evcs0 exists, it names evcs1.
    return definitionOf(appId).components(this.#setupOf(alias, properties, []));
  }

  add(appId: string, alias: string, properties: JsonObject): { instance: InstalledApp; warnings: string[] } {
    const { errorCompatibleMessages, errorInstallableMessages } = this.#statusOf(appId);
    const [reason] = [...errorCompatibleMessages, ...errorInstallableMessages];
    if (reason) {
      // The reasons carry markup for display, which an error message must not have: "<b>X</b> ist
      // bereits installiert." loses its tags. If there are several, the first is given, misfits
      // ahead of obstacles.
      throw new PeerError(CODE.refused, reason.replace(/<[^>]*>/g, ''));
    }
    const instance = { appId, instanceId: randomUUID(), alias, properties, componentIds: [] };
    // Stored before it is listed, so a refusal in #store leaves no instance behind.
    const stored = this.#store(instance, alias, properties);
    this.instances.push(instance);
    return stored;
  }

  update(instanceId: string, alias: string, properties: JsonObject): { instance: InstalledApp; warnings: string[] } {
    // The status isn't asked here, because an app that may exist once would be blocked by its own
    // instance.
    return this.#store(this.#instanceOf(instanceId), alias, properties);
  }

  delete(instanceId: string): void {
    const instance = this.#instanceOf(instanceId);
    instance.componentIds.forEach(id => delete this.#edge.config.components[id]);
    this.instances.splice(this.instances.indexOf(instance), 1);
  }

  /** As if somebody had removed all and installed these. */
  replace(apps: Pick<InstalledApp, 'appId' | 'alias' | 'properties'>[]): void {
    // Walks a copy, since delete() takes entries out of the list and the walk would skip some.
    [...this.instances].forEach(({ instanceId }) => this.delete(instanceId));
    // Installed in the given order, each judged against those before it. A refusal stops here and
    // leaves the earlier ones installed.
    apps.forEach(({ appId, alias, properties }) => this.add(appId, alias, properties));
  }

  #instanceOf(instanceId: string): InstalledApp {
    const instance = this.instances.find(installed => installed.instanceId === instanceId);
    if (!instance) {
      throw new PeerError(CODE.refused, `App instance [${instanceId}] does not exist`);
    }
    return instance;
  }

  #statusOf(appId: string): { name: string; errorCompatibleMessages: string[]; errorInstallableMessages: string[] } {
    const { cardinality, categories, misfits, obstacles } = definitionOf(appId);
    // An app without a cardinality is its own rival and nobody else's. Two different apps are
    // rivals if both are SINGLE_IN_CATEGORY and their first categories are equal; further
    // categories don't count.
    const isRival = (other: string) =>
      other === appId
        ? cardinality !== 'MULTIPLE'
        : cardinality === 'SINGLE_IN_CATEGORY' && APPS[other].cardinality === cardinality && APPS[other].categories[0] === categories[0];
    const errorCompatibleMessages = misfits?.(this.#edge) ?? [];
    const errorInstallableMessages = [
      ...(obstacles?.(this.#edge) ?? []),
      ...this.instances.filter(other => isRival(other.appId)).map(other => `<b>${APPS[other.appId].name}</b> ist bereits installiert.`),
    ];
    // COMPATIBLE means that the app fits the site but something stands in its way for now.
    const name = errorCompatibleMessages.length ? 'INCOMPATIBLE' : errorInstallableMessages.length ? 'COMPATIBLE' : 'INSTALLABLE';
    return { name, errorCompatibleMessages, errorInstallableMessages };
  }

  /** All or nothing: what can be refused comes first. */
  #store(instance: InstalledApp, alias: string, properties: JsonObject): { instance: InstalledApp; warnings: string[] } {
    const definition = definitionOf(instance.appId);
    const { config } = this.#edge;
    // An app without a form has no known names, and its properties are then not checked. ALIAS is
    // refused even if the form has such a field, because the alias comes as an argument of its
    // own.
    const known = definition.fields && keysOf(definition.fields(this.#edge));
    const unknown = known && Object.keys(properties).find(name => name === 'ALIAS' || !known.includes(name));
    if (unknown) {
      throw new PeerError(CODE.invalidParams, `App [${instance.appId}] has no property [${unknown}]`);
    }
    const setup = this.#setupOf(alias.trim() || definition.name, properties, instance.componentIds);
    const components = definition.components(setup);
    const factories = Object.values(components).flatMap(({ factoryId }) => (factoryId ? [[factoryId, describeFactory(factoryId)]] : []));
    const warnings = definition.warnings?.(setup) ?? [];

    // Clears what the new properties no longer call for: an instance that had evcs0 and meter1 and
    // now yields evcs0 alone loses meter1.
    instance.componentIds.filter(id => !Object.hasOwn(components, id)).forEach(id => delete config.components[id]);
    Object.assign(config.factories, Object.fromEntries(factories));
    Object.assign(config.components, components);
    // Changes the object itself, so an instance that is already in the list is updated there.
    Object.assign(instance, { alias: setup.alias, properties, componentIds: Object.keys(components) });
    return { instance, warnings };
  }

  #setupOf(alias: string, properties: JsonObject, ownIds: string[]): Setup {
    // The instance's own id wins over a free one: with evcs0 among its own ids, "evcs" gives evcs0
    // again, though it is taken. Nothing is reserved, so asking twice for one prefix within a
    // setup gives the same id twice.
    const id = (prefix: string) => {
      let number = 0;
      while (Object.hasOwn(this.#edge.config.components, prefix + number)) {
        number++;
      }
      return ownIds.find(own => own.replace(/\d+$/, '') === prefix) ?? prefix + number;
    };
    return { edge: this.#edge, alias, properties, id };
  }
}

/** The names under which a form holds its values, also those of its groups and popups. */
function keysOf(fields: Json | undefined): Json[] {
  // Anything but a list counts as empty, which ends the recursion. A field without a key yields
  // null, which equals no property name.
  return (Array.isArray(fields) ? fields : [])
    .filter(isObject)
    .flatMap(({ key = null, fieldGroup, templateOptions }) => [
      key,
      ...keysOf(fieldGroup),
      ...keysOf(isObject(templateOptions) ? templateOptions['fields'] : undefined),
    ]);
}
