import { describeFactory, FACTORIES } from '../world/catalogue.ts';
import { evseMode } from '../world/factories/load-controllers.ts';
import { tariffState } from '../world/factories/storage-controllers.ts';
import { scheduleOf } from '../world/schedule.ts';
import { spreadsheet } from './documents.ts';
import { type EdgeMethod, forRole } from './edge-method.ts';

const TARIFF: Record<string, EdgeMethod> = {
  getSchedule: forRole('guest', {}, ({ edge, componentId, now }) =>
    scheduleOf(edge.readings, now, (time, { discharge, charge }) => ({
      state: tariffState(edge.config.components[componentId].properties, time),
      ess: discharge,
      soc: Object.values(charge)[0] ?? null,
    })),
  ),
};

const MODBUS_API: Record<string, EdgeMethod> = {
  getModbusProtocolExportXlsx: forRole('guest', {}, ({ edge }) => ({
    payload: spreadsheet([
      ['Register', 'Kanal'],
      ...Object.keys(edge.readings.channelsOf('_sum')).map((id, index) => [302 + 2 * index, `_sum/${id}`]),
    ]),
  })),
};

/** What single components of an Edge answer: by component id, or by factory for all its components. */
export const COMPONENT_METHODS: Record<string, Record<string, EdgeMethod>> = {
  _componentManager: {
    getChannel: forRole('guest', { componentId: 'text', channelId: 'text' }, ({ edge }, { componentId, channelId }) => ({
      channel: edge.channelOf(componentId, channelId),
    })),
    getChannelsOfComponent: forRole('guest', { componentId: 'text' }, ({ edge }, { componentId }) => ({
      channels: edge.listChannels(componentId),
    })),
    getStateChannelsOfComponent: forRole('guest', { componentId: 'text' }, ({ edge }, { componentId }) => ({
      channels: edge
        .listChannels(componentId)
        .filter(({ category }) => category === 'STATE')
        .map(({ id, text, level }) => ({ id, text, level })),
    })),
    getDigitalInputChannelsOfComponents: forRole('guest', { componentIds: ['text'] }, ({ edge }, { componentIds }) => ({
      channelsPerComponent: componentIds.map(componentId => ({
        componentId,
        channels: edge.listChannels(componentId).filter(({ id }) => String(id).startsWith('DigitalInput')),
      })),
    })),
    getAllComponentFactories: forRole('admin', {}, () => ({
      factories: Object.fromEntries(Object.keys(FACTORIES).map(id => [id, describeFactory(id)])),
    })),
    getPropertiesOfFactory: forRole('guest', { factoryId: 'text' }, (_, { factoryId }) => {
      const factory = describeFactory(factoryId);
      return { factory, properties: factory.properties };
    }),
    channelExportXlsx: forRole('guest', { componentId: 'text' }, ({ edge, now }, { componentId }) => ({
      payload: spreadsheet([
        ['Kanal', 'Wert', 'Einheit', 'Beschreibung'],
        ...edge
          .listChannels(componentId)
          .map(({ id, unit, text }) => [String(id), edge.read(`${componentId}/${String(id)}`, now), String(unit), String(text)]),
      ]),
    })),
  },
  _host: {
    executeSystemCommand: forRole(
      'admin',
      { command: 'text', runInBackground: 'flag', timeoutSeconds: 'number', username: 'text', password: 'text' },
      // Nothing is run: the simulated host only tells what it was asked for.
      (_, { command, username }) => ({ stdout: [`${username}@edge:~$ ${command}`], stderr: [] }),
    ),
    executeSystemRestart: forRole('owner', { type: 'text' }, () => ({})),
  },
  'Controller.Ess.Time-Of-Use-Tariff': TARIFF,
  'Controller.Ess.Time-Of-Use-Tariff.Discharge': TARIFF,
  'Evse.Controller.Single': {
    getSchedule: forRole('guest', {}, ({ edge, componentId, now }) =>
      scheduleOf(edge.readings, now, time => {
        const mode = evseMode(edge.config.components[componentId].properties, time);
        return { mode, managedConsumption: [0, 4_140, 6_000, 11_000][mode] };
      }),
    ),
  },
  'Controller.Api.ModbusTcp.ReadOnly': MODBUS_API,
  'Controller.Api.ModbusTcp.ReadWrite': MODBUS_API,
};
