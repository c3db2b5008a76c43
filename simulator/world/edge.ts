import type { Json, JsonObject, Value } from '../json.ts';
import { isObject, merge } from '../json.ts';
import { type Device, type Flows, Site, type SitePlan } from '../physics/site.ts';
import type { Channels, Situation } from './channels.ts';
import { FACTORIES } from './factories.ts';
import { NATURE, NATURE_CHANNELS } from './natures.ts';
import { SINGLETONS } from './singletons.ts';

export interface EdgeRecord {
  comment: string;
  producttype: string;
  version?: string;
  isOnline: boolean;
  lastmessage: string;
  sumState: 'OK' | 'INFO' | 'WARNING' | 'FAULT';
  firstSetupProtocol?: string;
}

export interface ComponentRecord {
  factoryId: string;
  alias: string;
  properties: JsonObject;
  channels?: JsonObject;
}

export interface FactoryRecord {
  name: string;
  description: string;
  natureIds: string[];
  properties: JsonObject[];
}

export interface EdgeConfig {
  components: Record<string, ComponentRecord>;
  factories: Record<string, FactoryRecord>;
}

export interface EdgePlan extends SitePlan {
  record: EdgeRecord;
  components: Record<string, ComponentRecord>;
  /** What differs from the usual size of a device. */
  sizes?: Record<string, Partial<Device>>;
}

/** What an Edge begins with that is only described from outside. */
export const EMPTY_SITE: EdgePlan = {
  habit: 'family',
  mean: 400,
  record: { comment: '', producttype: '', version: '2025.4.1', isOnline: true, lastmessage: '', sumState: 'OK' },
  components: {},
};

const USUAL_SIZES: Record<Device['kind'], Partial<Device>> = {
  panels: { power: 5_000 },
  string: { power: 5_000 },
  consumer: { power: 2_000 },
  station: { power: 11_000 },
  storage: { power: 5_000, capacity: 10_000 },
};

/** What an Edge below this version delivers in its configuration, newer ones tell on request. */
const REDUCED_CONFIG_SINCE = [2024, 6, 1];

function isReduced(version = '0.0.0'): boolean {
  const parts = version.split('-')[0].split('.').map(Number);
  const difference = REDUCED_CONFIG_SINCE.map((part, index) => (parts[index] ?? 0) - part).find(part => part !== 0);
  return (difference ?? 0) >= 0;
}

/** One simulated site with everything its Edge holds. */
export class Edge {
  readonly id: string;
  readonly record: EdgeRecord;
  config: EdgeConfig = { components: {}, factories: {} };
  /** Channels that were set from outside; they stay until they are given back. */
  readonly values: Record<string, Value> = {};
  everyMs = 1000;
  readonly #plan: EdgePlan;
  #site!: Site;
  #devices: Device[] = [];
  #mirrored: Record<string, JsonObject> = {};
  #flows: Flows | null = null;

  constructor(id: string, plan: EdgePlan) {
    this.id = id;
    this.#plan = plan;
    this.record = structuredClone(plan.record);
    this.config.components = structuredClone(plan.components);
    this.changed(0);
    this.mirrorProperties();
  }

  /** To be called after each change of the configuration. */
  changed(now: number): void {
    this.#completeFactories();
    const before = new Map(this.#devices.map(device => [device.id, device]));
    this.#devices = Object.keys(this.config.components).flatMap(id => {
      const kind = this.#kindOf(id);
      if (!kind) {
        return [];
      }
      const device: Device = { id, kind, power: 0, ...USUAL_SIZES[kind], ...this.#plan.sizes?.[id] };
      if (!this.#isRunning(id)) {
        device.offSince = before.get(id)?.offSince ?? now;
      }
      return [device];
    });
    this.#site = new Site(this.id, this.#plan, this.#devices);
    this.#flows = null;
  }

  /** The properties as the `_Property...` channels show them, a moment after they were changed. */
  mirrorProperties(): void {
    this.#mirrored = Object.fromEntries(Object.entries(this.config.components).map(([id, { properties }]) => [id, { ...properties }]));
  }

  /** The configuration as this Edge's version delivers it. */
  deliveredConfig(): EdgeConfig {
    return this.config;
  }

  flowsAt(now: number): Flows {
    if (this.#flows?.at !== now) {
      this.#flows = this.#site.flowsAt(now);
    }
    return this.#flows;
  }

  /** A channel's value, null when there is no such channel. */
  read(address: string, now: number): Value {
    if (address in this.values) {
      return this.values[address];
    }
    const [id, channelId] = address.split('/');
    if (channelId?.startsWith('_Property')) {
      return mirroredValue(this.#mirrored[id], channelId.slice('_Property'.length));
    }
    const channel = this.channelsOf(id)[channelId];
    return channel ? channel.read(this.#situation(id, now)) : null;
  }

  /** Everything the Edge holds at this moment. */
  allValues(now: number): Record<string, Value> {
    const values: Record<string, Value> = {};
    for (const id of Object.keys(this.config.components)) {
      for (const channelId of Object.keys(this.channelsOf(id))) {
        values[`${id}/${channelId}`] = this.read(`${id}/${channelId}`, now);
      }
    }
    return { ...values, ...this.values };
  }

  /** Every channel that a component has. */
  channelsOf(id: string): Channels {
    const component = this.config.components[id];
    if (!component) {
      return {};
    }
    if (!component.factoryId) {
      return SINGLETONS[id]?.channels ?? {};
    }
    const natures = this.config.factories[component.factoryId]?.natureIds ?? [];
    return Object.assign({}, ...natures.map(nature => NATURE_CHANNELS[nature]), FACTORIES[component.factoryId]?.channels) as Channels;
  }

  patch(patch: { record?: JsonObject; config?: JsonObject; values?: JsonObject; everyMs?: Json }, now: number): void {
    merge(this.record, patch.record ?? {});
    for (const [address, value] of Object.entries(patch.values ?? {})) {
      if (value === null) {
        delete this.values[address];
      } else {
        this.values[address] = value as Value;
      }
    }
    if (typeof patch.everyMs === 'number') {
      this.everyMs = patch.everyMs;
    }
    if (isObject(patch.config)) {
      merge(this.config, patch.config);
      this.changed(now);
    }
  }

  #situation(id: string, now: number): Situation {
    return {
      id,
      properties: this.config.components[id].properties,
      flows: this.flowsAt(now),
      devices: this.#devices,
      componentIds: Object.keys(this.config.components),
      gridMeters: Object.keys(this.config.components).filter(other => this.#isGridMeter(other)),
      read: address => this.read(address, now),
      implementing: nature => this.implementing(nature),
    };
  }

  implementing(nature: string): string[] {
    return Object.keys(this.config.components).filter(id => this.#natures(id).includes(nature) && this.#isRunning(id));
  }

  #natures(id: string): string[] {
    return this.config.factories[this.config.components[id]?.factoryId]?.natureIds ?? [];
  }

  #isRunning(id: string): boolean {
    return this.config.components[id].properties['enabled'] !== false;
  }

  #isGridMeter(id: string): boolean {
    const { factoryId, properties } = this.config.components[id];
    return (
      this.#natures(id).includes(NATURE.meter) && (properties['type'] === 'GRID' || /Grid-?Meter/.test(factoryId)) && this.#isRunning(id)
    );
  }

  #kindOf(id: string): Device['kind'] | null {
    const natures = this.#natures(id);
    const { factoryId, properties } = this.config.components[id];
    if (natures.includes(NATURE.stationCluster) || natures.includes(NATURE.storageCluster)) {
      return null;
    }
    if (natures.includes(NATURE.storage)) {
      return 'storage';
    }
    if (natures.includes(NATURE.string)) {
      return 'string';
    }
    if (natures.includes(NATURE.station)) {
      return 'station';
    }
    if (properties['type'] === 'PRODUCTION' || /PvMeter|ProductionMeter/.test(factoryId)) {
      return 'panels';
    }
    return properties['type'] === 'CONSUMPTION_METERED' ? 'consumer' : null;
  }

  #completeFactories(): void {
    const used = new Set(Object.values(this.config.components).map(({ factoryId }) => factoryId));
    for (const [id, plan] of Object.entries(FACTORIES)) {
      if (!this.config.factories[id] && (used.has(id) || !isReduced(this.record.version))) {
        this.config.factories[id] = {
          name: plan.name,
          description: plan.name,
          natureIds: plan.natures,
          properties: structuredClone(plan.properties ?? []) as unknown as JsonObject[],
        };
      }
    }
  }
}

function mirroredValue(properties: JsonObject | undefined, channelName: string): Value {
  // "evcs.ids" is mirrored as "EvcsIds"; capitals decide nothing else.
  const key = Object.keys(properties ?? {}).find(name => name.replaceAll(/\W/g, '').toLowerCase() === channelName.toLowerCase());
  const value = key === undefined ? null : properties![key];
  return typeof value === 'boolean' ? Number(value) : typeof value === 'object' ? value && JSON.stringify(value) : value;
}
