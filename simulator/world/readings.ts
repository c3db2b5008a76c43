import type { Json, JsonObject, Value } from '../json.ts';
import { type Device, type Flows, Site, type SitePlan } from '../physics/site.ts';
import { FACTORIES } from './catalogue.ts';
import type { Channel, Channels, Rack, Situation } from './channels.ts';
import { type EdgeConfig, gridMetersOf, implementing, isEnabled, naturesOf } from './config.ts';
import { COMMON_CHANNELS, NATURE_CHANNELS } from './natures.ts';
import { SINGLETON_CHANNELS } from './singletons.ts';

/** What the readings depend on besides the configuration. */
export interface Surroundings {
  name: string;
  plan: SitePlan & { alarms?: string[]; rack?: Rack; record?: { version?: string } };
  devices: Device[];
  /** When users last changed a component. */
  changedAt: Record<string, number>;
  /** The properties as the `_Property...` channels show them. */
  mirrored(): Record<string, JsonObject>;
}

/** What the channels of a site show, at any time, under one configuration. */
export class Readings {
  readonly #config: EdgeConfig;
  readonly #surroundings: Surroundings;
  readonly #site: Site;
  readonly #channels = new Map<string, Channels>();
  readonly #situations = new Map<string, Situation>();
  readonly #beingRead = new Set<string>();
  /** The moment that is read, and what is set from outside for it. */
  #time = 0;
  #setValues: Record<string, Value> = {};
  #lastFlows: Flows | null = null;

  constructor(config: EdgeConfig, surroundings: Surroundings) {
    this.#config = config;
    this.#surroundings = surroundings;
    this.#site = new Site(surroundings.name, surroundings.plan, surroundings.devices);
  }

  flowsAt(time: number): Flows {
    if (this.#lastFlows?.at !== time) {
      this.#lastFlows = this.#site.flowsAt(time);
    }
    return this.#lastFlows;
  }

  /** A channel's value, null when there is no such channel. Values that are set from outside go first. */
  read(address: string, time: number, setValues: Record<string, Value> = {}): Value {
    this.#time = time;
    this.#setValues = setValues;
    return this.#read(address);
  }

  /** How fast a counter grows, per hour; null for a channel that is none. */
  rate(address: string, time: number): number | null {
    this.#time = time;
    this.#setValues = {};
    const [id, channelId] = address.split('/');
    return this.#channelOf(id, channelId)?.rate?.(this.#situationOf(id)) ?? null;
  }

  /** The channels of a component, except those that mirror its properties. */
  channelsOf(id: string): Channels {
    let channels = this.#channels.get(id);
    if (!channels) {
      channels = this.#collectChannels(id);
      this.#channels.set(id, channels);
    }
    return channels;
  }

  /** All channels of a component as the Edge describes them. */
  describeChannels(id: string): JsonObject {
    const described: JsonObject = {};
    for (const [channelId, channel] of Object.entries(this.channelsOf(id))) {
      described[channelId] = description(channel);
    }
    for (const [name, value] of Object.entries(this.#config.components[id].properties)) {
      const type = typeof value === 'boolean' ? 'BOOLEAN' : typeof value === 'number' ? 'INTEGER' : 'STRING';
      described[mirrorName(name)] = { type, accessMode: 'RO', unit: '', category: 'ARDENIX_TYPE', text: '', persistencePriority: 'LOW' };
    }
    return described;
  }

  #collectChannels(id: string): Channels {
    const component = Object.hasOwn(this.#config.components, id) ? this.#config.components[id] : null;
    if (!component?.factoryId) {
      return (component && SINGLETON_CHANNELS[id]) ?? {};
    }
    const natures = naturesOf(this.#config, id).map(nature => NATURE_CHANNELS[nature]);
    return Object.assign({}, COMMON_CHANNELS, ...natures, FACTORIES[component.factoryId]?.channels);
  }

  #channelOf(id: string, channelId: string): Channel | null {
    const channels = this.channelsOf(id);
    return Object.hasOwn(channels, channelId) ? channels[channelId] : null;
  }

  #read(address: string): Value {
    if (Object.hasOwn(this.#setValues, address)) {
      return this.#setValues[address];
    }
    const [id, channelId = ''] = address.split('/');
    if (channelId.startsWith('_Property')) {
      return valueOf(propertyOf(this.#surroundings.mirrored()[id], channelId));
    }
    const channel = this.#channelOf(id, channelId);
    // A controller may watch what it switches itself.
    if (!channel || this.#beingRead.has(address)) {
      return null;
    }
    this.#beingRead.add(address);
    try {
      return channel.read(this.#situationOf(id));
    } finally {
      this.#beingRead.delete(address);
    }
  }

  #situationOf(id: string): Situation {
    let situation = this.#situations.get(id);
    if (!situation) {
      situation = this.#createSituation(id);
      this.#situations.set(id, situation);
    }
    return situation;
  }

  /** Made once for each component; its time and flows are those of the moment that is read. */
  #createSituation(id: string): Situation {
    const { plan, devices, changedAt } = this.#surroundings;
    const config = this.#config;
    const ids = Object.keys(config.components);
    const controllers = ids.filter(other => isEnabled(config, other) && FACTORIES[config.components[other].factoryId]?.switchesOn);
    const time = () => this.#time;
    const flows = () => this.flowsAt(this.#time);
    return {
      id,
      get now() {
        return time();
      },
      get flows() {
        return flows();
      },
      properties: config.components[id].properties,
      changedAt: changedAt[id] ?? 0,
      devices,
      rack: plan.rack ?? { towers: 1, modules: 5 },
      version: plan.record?.version ?? '0.0.0',
      componentIds: ids,
      gridMeters: gridMetersOf(config),
      read: address => this.#read(address),
      isAlarm: address => plan.alarms?.includes(address) ?? false,
      implementing: nature => implementing(config, nature),
      isSwitchedOn: address =>
        controllers.some(other => FACTORIES[config.components[other].factoryId].switchesOn!(this.#situationOf(other)).includes(address)),
    };
  }
}

function description({ type, accessMode, unit, category, text, options, level }: Channel): JsonObject {
  return { type, accessMode, unit, category, text, persistencePriority: 'HIGH', ...(options && { options }), ...(level && { level }) };
}

/** "evcs.ids" is mirrored as the channel "_PropertyEvcsIds". */
function mirrorName(property: string): string {
  return `_Property${property.replaceAll(/(?:^|\W)(\w)/g, (_, letter: string) => letter.toUpperCase())}`;
}

function propertyOf(properties: JsonObject = {}, channelId: string): Json {
  const name = Object.keys(properties).find(candidate => mirrorName(candidate) === channelId);
  return name === undefined ? null : properties[name];
}

/** Channels know numbers and texts: yes is 1, no is 0. */
function valueOf(property: Json): Value {
  if (typeof property === 'boolean') {
    return Number(property);
  }
  return typeof property === 'object' ? property && JSON.stringify(property) : property;
}
