import { CODE, PeerError } from '../errors.ts';
import { isObject, type Json, type JsonObject, merge, type Value } from '../json.ts';
import type { MonthlyStretch } from '../physics/calendar.ts';
import type { Device, SitePlan, Steering } from '../physics/site.ts';
import { AppManager, type InstalledApp } from './apps/app-manager.ts';
import { FACTORIES } from './catalogue.ts';
import type { Rack } from './channels.ts';
import { addMissingFactories, type ComponentRecord, deviceKindOf, type EdgeConfig, isEnabled, isReduced } from './config.ts';
import { History } from './history.ts';
import { type Host, USUAL_HOST } from './host.ts';
import { OAuthConnections } from './oauth.ts';
import { Readings } from './readings.ts';

export interface EdgeRecord {
  comment: string;
  producttype: string;
  version?: string;
  isOnline: boolean;
  /** When an offline Edge was heard last. */
  lastmessage?: string;
  sumState: 'OK' | 'INFO' | 'WARNING' | 'FAULT';
  firstSetupProtocol?: string;
}

export interface EdgePlan extends SitePlan {
  record: EdgeRecord;
  components: Record<string, ComponentRecord>;
  /** What differs from the usual size of a device. */
  sizes?: Record<string, Partial<Device>>;
  /** State channels that are set, as addresses. */
  alarms?: string[];
  /** When nothing was recorded. */
  gaps?: MonthlyStretch[];
  /** One tower of five modules by itself. */
  rack?: Rack;
  commissioning?: Partial<Commissioning>;
  host?: Partial<Host>;
  /** Apps that are installed from the start. They bring their components along. */
  apps?: AppPlan[];
}

type AppPlan = Pick<InstalledApp, 'appId' | 'alias' | 'properties'>;
type PatchedPart = 'record' | 'config' | 'values' | 'everyMs' | 'host' | 'apps';

/** What an Edge begins with that is only described from outside. */
export const EMPTY_SITE: EdgePlan = {
  habit: 'family',
  mean: 400,
  record: { comment: '', producttype: '', version: '2025.4.1', isOnline: true, sumState: 'OK' },
  components: {},
};

const USUAL_SIZES: Record<Device['kind'], { power: number; capacity?: number }> = {
  panels: { power: 5_000 },
  string: { power: 5_000 },
  consumer: { power: 2_000 },
  station: { power: 11_000 },
  load: { power: 1_000 },
  storage: { power: 5_000, capacity: 10_000 },
};

export interface SetupProtocol {
  id: string;
  createDate: string;
  content?: JsonObject;
}

/** What the Backend knows from the day the Edge was installed. */
export interface Commissioning {
  /** The key on the box that gives the Edge to an installer. */
  setupPassword?: string;
  serialNumber?: string;
  emsType?: string;
  protocols: SetupProtocol[];
}

/** One simulated site with everything its Edge holds. */
export class Edge {
  readonly id: string;
  readonly record: EdgeRecord;
  readonly config: EdgeConfig;
  readonly commissioning: Commissioning;
  readonly host: Host;
  readonly oauth = new OAuthConnections();
  readonly apps = new AppManager(this);
  /** Channels that were set from outside; they stay so until they are given back. */
  readonly setValues: Record<string, Value> = {};
  /** The period of the updates. */
  everyMs = 1000;
  readings!: Readings;
  history!: History;
  readonly #plan: EdgePlan;
  #devices: Device[] = [];
  #mirrored: Record<string, JsonObject> = {};
  readonly #changedAt: Record<string, number> = {};

  constructor(id: string, plan: EdgePlan) {
    this.id = id;
    this.#plan = plan;
    this.record = structuredClone(plan.record);
    this.config = { components: structuredClone(plan.components), factories: {} };
    this.commissioning = structuredClone({ protocols: [], ...plan.commissioning });
    this.host = structuredClone({ ...USUAL_HOST, ...plan.host });
    this.configChanged(0);
    for (const { appId, alias, properties } of plan.apps ?? []) {
      this.apps.add(appId, alias, structuredClone(properties));
      this.configChanged(0);
    }
    this.mirrorProperties();
  }

  /** Lets the site follow its configuration from now on. */
  configChanged(now: number): void {
    addMissingFactories(this.config, this.record.version);
    this.#devices = this.#listDevices(now);
    this.readings = new Readings(this.config, {
      name: this.id,
      plan: this.#plan,
      devices: this.#devices,
      changedAt: this.#changedAt,
      mirrored: () => this.#mirrored,
    });
    this.history = new History(this.readings, this.record.firstSetupProtocol, this.#plan.gaps);
  }

  #listDevices(now: number): Device[] {
    const steering = this.#steering();
    const before = new Map(this.#devices.map(device => [device.id, device.steering]));
    return Object.keys(this.config.components).flatMap(id => {
      const { factoryId, properties } = this.config.components[id];
      const load = this.#plan.sizes?.[id] && FACTORIES[factoryId]?.load;
      const kind = load ? 'load' : deviceKindOf(this.config, id);
      if (!kind) {
        return [];
      }
      const past = before.get(id) ?? [];
      const to = steering[id] ?? (load ? { properties: { ...properties } } : {});
      const isSteeredAnew = JSON.stringify(past.at(-1)?.to) !== JSON.stringify(to);
      const size = { ...USUAL_SIZES[kind], ...this.#plan.sizes?.[id] };
      return [{ id, kind, load, ...size, steering: isSteeredAnew ? [...past, { since: now, to }] : past }];
    });
  }

  /** What the enabled controllers want from the devices. */
  #steering(): Record<string, Steering> {
    const steering: Record<string, Steering> = {};
    for (const [id, { factoryId, properties }] of Object.entries(this.config.components)) {
      const wishes = isEnabled(this.config, id) ? FACTORIES[factoryId]?.steers?.(properties, id) : { [id]: { isOff: true } };
      for (const [deviceId, wish] of Object.entries(wishes ?? {})) {
        steering[deviceId] = { ...steering[deviceId], ...wish };
      }
    }
    return steering;
  }

  /** To be called a moment after properties were changed: their channels follow later. */
  mirrorProperties(): void {
    this.#mirrored = Object.fromEntries(Object.entries(this.config.components).map(([id, { properties }]) => [id, { ...properties }]));
  }

  /** Notes that a user changed a component. */
  touch(id: string, now: number): void {
    this.#changedAt[id] = now;
  }

  componentOf(id: string): ComponentRecord {
    if (!Object.hasOwn(this.config.components, id)) {
      throw new PeerError(CODE.refused, `Component [${id}] does not exist`);
    }
    return this.config.components[id];
  }

  /** All channels of a component, each with its id. */
  listChannels(componentId: string): JsonObject[] {
    this.componentOf(componentId);
    return Object.entries(this.readings.describeChannels(componentId)).map(([id, channel]) => ({ id, ...(channel as JsonObject) }));
  }

  channelOf(componentId: string, channelId: string): JsonObject {
    const channel = this.listChannels(componentId).find(({ id }) => id === channelId);
    if (!channel) {
      throw new PeerError(CODE.refused, `Channel [${componentId}/${channelId}] does not exist`);
    }
    return channel;
  }

  /** The configuration as this Edge's version delivers it. */
  deliveredConfig(): EdgeConfig {
    if (isReduced(this.record.version)) {
      return this.config;
    }
    const components = Object.entries(this.config.components).map(([id, component]) => [
      id,
      { ...component, channels: this.readings.describeChannels(id) },
    ]);
    return { ...this.config, components: Object.fromEntries(components) };
  }

  read(address: string, now: number): Value {
    return this.readings.read(address, now, this.setValues);
  }

  /** Everything that the Edge holds at this moment. */
  allValues(now: number): Record<string, Value> {
    const addresses = Object.keys(this.config.components).flatMap(id =>
      Object.keys(this.readings.describeChannels(id)).map(channelId => `${id}/${channelId}`),
    );
    return { ...Object.fromEntries(addresses.map(address => [address, this.read(address, now)])), ...this.setValues };
  }

  /** Changes the Edge from outside. The caller tells whoever watches it. */
  patch({ record, config, values, everyMs, host, apps }: Partial<Record<PatchedPart, Json>>): void {
    merge(this.record, isObject(record) ? record : {});
    merge(this.host, isObject(host) ? host : {});
    merge(this.setValues, isObject(values) ? values : {});
    this.everyMs = typeof everyMs === 'number' ? everyMs : this.everyMs;
    if (Array.isArray(apps)) {
      this.apps.replace(apps as unknown as AppPlan[]);
    }
    merge(this.config, isObject(config) ? config : {});
    for (const component of Object.values(this.config.components)) {
      component.factoryId ??= '';
      component.alias ??= '';
      component.properties ??= {};
    }
  }
}
