/*
 * Lets a client subscribe to an Edge's channels and system log, and set channel values.
 * Subscriptions are kept on the connection under the Edge's id, while set values are kept on the
 * Edge itself, under `component/channel`.
 */
import { CODE, PeerError } from '../../errors.ts';
import type { Value } from '../../json.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

export const CHANNELS: Record<string, EdgeMethod> = {
  subscribeChannels: forRole('guest', { count: 'number', channels: ['text'] }, ({ connection, edge }, { count, channels }) => {
    const current = connection.channels.get(edge.id);
    // Only a higher count replaces the list: after count 5, a request with count 3 changes nothing
    // but is still answered as a success.
    if (!current || count > current.count) {
      connection.channels.set(edge.id, { count, addresses: channels });
    }
    return {};
  }),

  subscribeSystemLog: forRole('owner', { subscribe: 'flag' }, ({ connection, edge }, { subscribe }) => {
    connection.logs[subscribe ? 'add' : 'delete'](edge.id);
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
      const refusal = edge.readings.channelsOf(componentId)[channelId]?.refusal;
      if (refusal) {
        throw new PeerError(CODE.refused, refusal);
      }
      // The empty text needs its own check because `Number('')` is 0, not NaN.
      if (value != null && type !== 'STRING' && (value === '' || Number.isNaN(Number(value)))) {
        throw new PeerError(CODE.invalidParams, `Channel [${address}] takes a number`);
      }
      // Null or a missing value takes back what was set before.
      if (value === undefined || value === null) {
        delete edge.setValues[address];
      } else {
        edge.setValues[address] = type === 'STRING' ? String(value) : (Number(value) as Value);
      }
      return {};
    },
  ),
};
