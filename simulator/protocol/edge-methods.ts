import type { Json, Value } from '../json.ts';
import { CODE, PeerError } from '../errors.ts';
import { describeFactory } from '../world/catalogue.ts';
import type { Edge } from '../world/edge.ts';
import { type Period, type Resolution, slotsOf, UNITS } from '../world/history.ts';
import { component } from '../world/plans.ts';
import { spreadsheet } from './documents.ts';
import { type EdgeMethod, forRole } from './edge-method.ts';
import type { Shaped } from './shape.ts';

const PROPERTIES = [{ name: 'text', value: 'any' }] as const;

/** Forms send numbers and yes or no as text, too; the Edge keeps them as what they are. */
function typed(value: Json, like: Json): Json {
  if (typeof like === 'boolean' && (value === 'true' || value === 'false')) {
    return value === 'true';
  }
  return typeof like === 'number' && typeof value === 'string' && value.trim() !== '' && !Number.isNaN(Number(value))
    ? Number(value)
    : value;
}

function write(edge: Edge, componentId: string, properties: Shaped<typeof PROPERTIES>): void {
  const component = edge.componentOf(componentId);
  const defined = component.factoryId ? edge.config.factories[component.factoryId]?.properties : [];
  const changes = properties.map(({ name, value }) => {
    const definition = defined?.find(({ id }) => id === name);
    if (!definition && !Object.hasOwn(component.properties, name)) {
      throw new PeerError(CODE.invalidParams, `Component [${componentId}] has no property [${name}]`);
    }
    return [name, typed(value, definition?.['defaultValue'] ?? component.properties[name] ?? null)] as const;
  });
  Object.assign(component.properties, Object.fromEntries(changes));
  component.alias = String(component.properties['alias'] || componentId);
}

const PERIOD = { timezone: 'text', fromDate: 'text', toDate: 'text', channels: ['text'] } as const;
const SLOTS = { ...PERIOD, resolution: { value: 'number', unit: 'text' } } as const;
const WHOLE_PERIOD: Resolution = { value: 1000, unit: 'Years' };

function slots(period: Period, { value, unit }: { value: number; unit: string }): number[] {
  const known = UNITS.find(candidate => candidate === unit);
  try {
    if (known) {
      return slotsOf(period, { value, unit: known });
    }
  } catch {
    // No such zone or date.
  }
  throw new PeerError(CODE.invalidParams, `Invalid period ${JSON.stringify({ ...period, value, unit })}`);
}

function timestamps(starts: number[]): string[] {
  return starts.slice(0, -1).map(start => new Date(start).toISOString());
}

const EXPORTED = ['GridActivePower', 'ProductionActivePower', 'ConsumptionActivePower', 'EssActivePower', 'EssSoc'].map(id => `_sum/${id}`);

/** What an Edge answers. */
export const EDGE_METHODS: Record<string, EdgeMethod> = {
  getEdgeConfig: forRole('guest', {}, ({ edge }) => edge.deliveredConfig()),

  subscribeChannels: forRole('guest', { count: 'number', channels: ['text'] }, ({ connection, edge }, { count, channels }) => {
    const current = connection.channels.get(edge.id);
    if (!current || count > current.count) {
      connection.channels.set(edge.id, { count, addresses: channels });
    }
    return {};
  }),

  subscribeSystemLog: forRole('owner', { subscribe: 'flag' }, ({ connection, edge }, { subscribe }) => {
    connection.logs[subscribe ? 'add' : 'delete'](edge.id);
    return {};
  }),

  createComponentConfig: forRole('installer', { factoryPid: 'text', properties: PROPERTIES }, (call, { factoryPid, properties }) => {
    const { edge } = call;
    const id = String(properties.find(({ name }) => name === 'id')?.value ?? '');
    if (!id || Object.hasOwn(edge.config.components, id)) {
      throw new PeerError(CODE.refused, id ? `Component [${id}] exists already` : 'The component needs an id');
    }
    edge.config.factories[factoryPid] ??= describeFactory(factoryPid);
    edge.config.components[id] = component(factoryPid, id);
    try {
      write(
        edge,
        id,
        properties.filter(({ name }) => name !== 'id'),
      );
    } catch (refusal) {
      delete edge.config.components[id];
      throw refusal;
    }
    edge.touch(id, call.now);
    call.configChanged();
    return {};
  }),

  updateComponentConfig: forRole('owner', { componentId: 'text', properties: PROPERTIES }, (call, { componentId, properties }) => {
    write(call.edge, componentId, properties);
    call.edge.touch(componentId, call.now);
    call.configChanged();
    return {};
  }),

  deleteComponentConfig: forRole('installer', { componentId: 'text' }, ({ edge, configChanged }, { componentId }) => {
    if (!edge.componentOf(componentId).factoryId) {
      throw new PeerError(CODE.refused, `Component [${componentId}] cannot be deleted`);
    }
    delete edge.config.components[componentId];
    configChanged();
    return {};
  }),

  setChannelValue: forRole(
    'admin',
    { componentId: 'text', channelId: 'text', 'value?': 'any' },
    ({ edge }, { componentId, channelId, value }) => {
      const { type, accessMode } = edge.channelOf(componentId, channelId);
      const address = `${componentId}/${channelId}`;
      if (accessMode === 'RO') {
        throw new PeerError(CODE.refused, `Channel [${address}] is read-only`);
      }
      if (value === undefined || value === null) {
        delete edge.setValues[address];
      } else {
        edge.setValues[address] = type === 'STRING' ? String(value) : (Number(value) as Value);
      }
      return {};
    },
  ),

  queryHistoricTimeseriesData: forRole('guest', SLOTS, ({ edge, now }, { channels, resolution, ...period }) => {
    const starts = slots(period, resolution);
    return { timestamps: timestamps(starts), data: edge.history.values(channels, starts, now) };
  }),

  queryHistoricTimeseriesEnergyPerPeriod: forRole('guest', SLOTS, ({ edge, now }, { channels, resolution, ...period }) => {
    const starts = slots(period, resolution);
    return { timestamps: timestamps(starts), data: edge.history.growth(channels, starts, now) };
  }),

  queryHistoricTimeseriesEnergy: forRole('guest', PERIOD, ({ edge, now }, { channels, ...period }) => {
    const growth = edge.history.growth(channels, slots(period, WHOLE_PERIOD), now);
    return { data: Object.fromEntries(channels.map(address => [address, growth[address][0]])) };
  }),

  queryHistoricTimeseriesExportXlxs: forRole(
    'guest',
    { timezone: 'number', fromDate: 'text', toDate: 'text' },
    ({ edge, now }, { timezone, ...dates }) => {
      const hours = timezone / 3600;
      const zone = `Etc/GMT${hours < 0 ? '-' : '+'}${Math.abs(Math.trunc(hours))}`;
      const starts = slots({ ...dates, timezone: zone }, { value: 15, unit: 'Minutes' });
      const data = edge.history.values(EXPORTED, starts, now);
      const rows = timestamps(starts).map((time, index) => [time, ...EXPORTED.map(address => data[address][index])]);
      return { payload: spreadsheet([['Zeit', ...EXPORTED], ...rows]) };
    },
  ),
};
