/*
 * Reads what a site sends about its components and factories into complete records, and answers
 * questions about them. The constructor first cleans both maps, then builds the navigation and the
 * index of natures, then enters each component in its factory, and lets the widgets be chosen at
 * the end. Searches by nature follow that chain: from the nature to its factories, and from those
 * to their component ids. The functions below the class do the reading and indexing and keep no
 * state.
 */
import type { ChannelAddress } from '@shared/type/channel-address';
import { entriesOf, isRecord, recordsIn, textsIn } from '@shared/utils/records';
import { baseNavigationTree, NavigationId, NavigationTree } from './navigation-tree';
import type { Edge } from './edge';
import * as Meters from './meters';
import { AdvertWidgets, Widgets } from './widgets';
import { NATURES } from './natures';

/** What an Edge sends about itself. */
export interface EdgeConfigSource {
  readonly components: Record<string, EdgeComponent>;
  readonly factories: Record<string, EdgeFactory>;
}

export interface EdgeComponent {
  readonly factoryId: string;
  readonly properties: Record<string, unknown>;
  /** Only Edges below version 2024.6.1 send them along. */
  readonly channels?: Record<string, ComponentChannel>;
  /**
   * Taken from the key in the map, whatever the record itself says; so is the id of a factory.
   */
  id: string;
  readonly alias: string;
  /**
   * Derived from the property `enabled`. A component without that property counts as enabled.
   */
  isEnabled: boolean;
}

export interface ComponentChannel {
  readonly type: string;
  readonly accessMode: 'RO' | 'RW' | 'WO';
  readonly unit: string;
  readonly category: string;
  readonly text: string;
  /** The values of an enumeration by their names. */
  readonly options?: Record<string, number>;
  readonly level?: string;
  readonly persistencePriority?: string;
}

export interface EdgeFactory {
  id: string;
  readonly name: string;
  readonly description: string;
  readonly natureIds: string[];
  readonly properties: FactoryProperty[];
  /**
   * Not sent by the site: readFactories starts it empty, and linkComponents fills it.
   */
  componentIds: string[];
}

export interface FactoryProperty {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly isRequired: boolean;
  readonly defaultValue: unknown;
  readonly schema: Record<string, unknown>;
}

/** What a factory can do. Components are mostly looked for by it. */
export interface Nature {
  readonly id: string;
  /**
   * The last part of the id: `io.ardenix.edge.meter.api.ElectricityMeter` is called
   * `ElectricityMeter`.
   */
  readonly name: string;
  readonly factoryIds: string[];
}

/** Components with a live page of their own. */
const PAGES: Record<string, { link: string; icon: string }> = {
  'Evse.Controller.Single': { link: 'evse', icon: 'ax-evcs' },
  'Controller.IO.Heating.Room': { link: 'io-heating-room', icon: 'flame' },
};

/** Which components run on an Edge, what their factories can do, and what the screens show because of it. */
export class EdgeConfig {
  /**
   * Both maps stay empty when the constructor gets no source. Such a configuration can be asked
   * like any other, but isValid() is false.
   */
  readonly components: Record<string, EdgeComponent> = {};
  readonly factories: Record<string, EdgeFactory> = {};
  readonly natures: Record<string, Nature>;
  readonly navigation: NavigationTree;
  readonly widgets: Widgets;
  readonly advertWidgets: AdvertWidgets = AdvertWidgets.parseAdvertWidgets();

  /**
   * The edge is needed for its version alone, which the choice of widgets may ask for.
   */
  constructor(edge: Pick<Edge, 'isVersionAtLeast'>, source?: EdgeConfigSource) {
    if (source) {
      // Without one of these maps the site has told nothing about itself.
      if (!isRecord(source.components) || !isRecord(source.factories)) {
        throw new Error('This is no configuration of a site.');
      }
      this.components = readComponents(source.components);
      this.factories = readFactories(source.factories);
    }
    this.navigation = createNavigationTree(this.components);
    this.natures = getNaturesOfFactories(this.factories);
    // Needs the components and factories read above. Until it has run, searches by factory or
    // nature find nothing.
    this.linkComponents();
    // Has to stay last: it receives this object, and its searches need both the natures and the
    // linked components.
    this.widgets = Widgets.parseWidgets(edge, this);
  }

  /** The code of the currency in which the site tells its prices. */
  get currency(): string | null {
    return this.getPropertyFromComponent(this.getComponent('_meta'), 'currency');
  }

  /**
   * Both halves are needed: components without factories can't be found by nature, and factories
   * without components have nothing to show.
   */
  isValid(): boolean {
    return Object.keys(this.components).length > 0 && Object.keys(this.factories).length > 0;
  }

  /**
   * An unknown factory gives an empty list, so the searches built on this one need no check of
   * their own.
   */
  getComponentIdsByFactory(factoryId: string): string[] {
    return this.factories[factoryId]?.componentIds ?? [];
  }

  getComponentIdsByFactories(...factoryIds: string[]): string[] {
    return factoryIds.flatMap(factoryId => this.getComponentIdsByFactory(factoryId));
  }

  getComponentsByFactory(factoryId: string): EdgeComponent[] {
    return this.toComponents(this.getComponentIdsByFactory(factoryId));
  }

  /** Older meters know only the older of two natures: whoever asks for the newer one gets them too. */
  getComponentIdsImplementingNature(natureId: string): string[] {
    // Disabled components are included; callers that don't want them must look at isEnabled.
    const ids = this.getComponentIdsByFactories(...(this.natures[natureId]?.factoryIds ?? []));
    // Calls itself once with the older nature, which takes the other branch and ends there. Newer
    // meters therefore stand before older ones.
    return natureId === NATURES.ElectricityMeter ? [...ids, ...this.getComponentIdsImplementingNature(NATURES.SymmetricMeter)] : ids;
  }

  getComponentsImplementingNature(natureId: string): EdgeComponent[] {
    return this.toComponents(this.getComponentIdsImplementingNature(natureId));
  }

  getNatureIdsByFactoryId(factoryId: string): string[] {
    return this.factories[factoryId]?.natureIds ?? [];
  }

  getNatureIdsByComponentId(componentId: string): string[] {
    return this.getNatureIdsByFactoryId(this.components[componentId]?.factoryId);
  }

  /**
   * Looks at the natures that the factory itself names. An older meter therefore has no
   * ElectricityMeter here, although getComponentIdsImplementingNature lists it under that nature.
   */
  hasComponentNature(natureId: string, componentId: string): boolean {
    return this.getNatureIdsByComponentId(componentId).includes(natureId);
  }

  hasStorage(): boolean {
    return this.getComponentIdsImplementingNature(NATURES.SymmetricEss).length > 0;
  }

  /**
   * Counts the older meters too, because the search for ElectricityMeter includes them.
   */
  hasMeter(): boolean {
    return this.getComponentIdsImplementingNature(NATURES.ElectricityMeter).length > 0;
  }

  hasProducer(): boolean {
    return Meters.hasProducer(this);
  }

  isProducer(component: EdgeComponent): boolean {
    return Meters.isProducer(this, component);
  }

  isTypeGrid(component: EdgeComponent): boolean {
    return Meters.isTypeGrid(component);
  }

  isTypeConsumptionMetered(component: EdgeComponent): boolean {
    return Meters.isTypeConsumptionMetered(this, component);
  }

  getComponent(componentId: string): EdgeComponent | undefined {
    // Ids come from the address too, and "constructor" is no component.
    return Object.hasOwn(this.components, componentId) ? this.components[componentId] : undefined;
  }

  getComponentProperties(componentId: string): Record<string, unknown> {
    return this.components[componentId]?.properties ?? {};
  }

  /**
   * False and 0 come back as they are; a missing component, a missing property and a null value
   * all give null. T is the caller's claim, and nothing here checks it.
   */
  getPropertyFromComponent<T>(component: EdgeComponent | null | undefined, property: string): T | null {
    return (component?.properties[property] as T | undefined) ?? null;
  }

  /** Null when the component is unknown or came without its channels, undefined when it hasn't got this one. */
  getChannel({ componentId, channelId }: ChannelAddress): ComponentChannel | null | undefined {
    const channels = this.components[componentId]?.channels;
    return channels ? channels[channelId] : null;
  }

  /**
   * The ids come from componentIds, which linkComponents fills from this same map, so each of them
   * has a component.
   */
  private toComponents(ids: readonly string[]): EdgeComponent[] {
    return ids.map(id => this.components[id]);
  }

  private linkComponents(): void {
    const components = Object.values(this.components);
    // One warning for the whole site, instead of one for each component.
    if (components.length > 0 && Object.keys(this.factories).length === 0) {
      console.warn('Factory definitions are missing.');
      return;
    }
    for (const { id, factoryId } of components) {
      // Looks at own keys, because a factoryId such as "constructor" would otherwise find
      // something inherited that has no componentIds, and the push would throw.
      if (Object.hasOwn(this.factories, factoryId)) {
        this.factories[factoryId].componentIds.push(id);
      } else if (factoryId) {
        console.warn(`Factory definition [${factoryId}] for [${id}] is missing.`);
      }
    }
  }
}

function readComponents(source: unknown): Record<string, EdgeComponent> {
  // Entries that aren't records, null for instance, are dropped here, so one bad component doesn't
  // spoil the others.
  const components = entriesOf(source, isRecord) as Record<string, Partial<EdgeComponent>>;
  for (const [id, component] of Object.entries(components)) {
    const { factoryId, alias, properties, channels } = component;
    // Completes the record so that the rest of the class can rely on its fields: an alias that
    // isn't text becomes the id, unusable properties an empty record. `channels` is set only if it
    // was sent, because getChannel tells "not sent" (null) from "no such channel" (undefined) by
    // it.
    Object.assign(component, {
      id,
      factoryId: typeof factoryId === 'string' ? factoryId : '',
      alias: typeof alias === 'string' ? alias : id,
      properties: isRecord(properties) ? properties : {},
      isEnabled: isRecord(properties) && 'enabled' in properties ? Boolean(properties['enabled']) : true,
      ...(channels && { channels: entriesOf(channels, isRecord) }),
    });
  }
  return components as Record<string, EdgeComponent>;
}

/** They come without their ids. */
export function readFactories(source: unknown): Record<string, EdgeFactory> {
  const factories = entriesOf(source, isRecord) as Record<string, Partial<EdgeFactory>>;
  for (const [id, factory] of Object.entries(factories)) {
    const { name, description, natureIds, properties } = factory;
    // componentIds starts afresh even if the source has some. A configuration made from the maps
    // of an earlier one would otherwise list its components twice.
    Object.assign(factory, {
      id,
      name: typeof name === 'string' ? name : id,
      description: typeof description === 'string' ? description : '',
      natureIds: textsIn(natureIds),
      properties: recordsIn(properties),
      componentIds: [],
    });
  }
  return factories as Record<string, EdgeFactory>;
}

/**
 * Turns the factories' lists around: from "factory F has natures A and B" to "nature A is found in
 * F", which is the direction that searches need.
 */
export function getNaturesOfFactories(factories: Record<string, EdgeFactory>): Record<string, Nature> {
  const natures: Record<string, Nature> = {};
  for (const [factoryId, { natureIds }] of Object.entries(factories)) {
    for (const id of natureIds) {
      // The first factory with this nature creates the entry, later ones add themselves to it. An
      // id without a dot is its own name, since lastIndexOf gives -1 and the slice then starts at
      // 0.
      natures[id] ??= { id, name: id.slice(id.lastIndexOf('.') + 1), factoryIds: [] };
      natures[id].factoryIds.push(factoryId);
    }
  }
  return natures;
}

function createNavigationTree(components: Record<string, EdgeComponent>): NavigationTree {
  const root = NavigationTree.of(baseNavigationTree);
  for (const [id, component] of Object.entries(components)) {
    // Undefined for factories without a page, which is the usual case.
    const page = PAGES[component.factoryId];
    if (page) {
      const { alias } = component;
      // The page hangs below the live view, and its link ends in the component id: evse1 gets
      // `evse/evse1`. Two components of one factory thus have separate pages.
      root.setChild(NavigationId.LIVE, new NavigationTree(id, `${page.link}/${id}`, { name: page.icon }, alias, 'label', [], root));
    }
  }
  return root;
}
