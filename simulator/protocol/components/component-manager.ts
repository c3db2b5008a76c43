/*
 * Answers questions about the components of an Edge and the factories they are made from, and
 * changes nothing. The channel lists start from edge.listChannels and are narrowed by category or
 * by the beginning of the id. Factory descriptions come from the catalogue and are the same for
 * each Edge. Listing all factories takes an admin; the other methods are open to guests.
 */
import { describeFactory, FACTORIES } from '../../world/catalogue.ts';
import { spreadsheet } from '../documents.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

/**
 * Digital inputs are answered in the order of the requested ids, with an empty list for a
 * component that has none. The export reads all its values at the same now, so its rows show one
 * moment.
 */
export const COMPONENT_MANAGER: Record<string, EdgeMethod> = {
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
};
