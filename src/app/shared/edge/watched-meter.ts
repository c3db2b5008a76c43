import { ChannelAddress } from '@shared/type/channel-address';
import type { EdgeComponent } from './edge-config';
import { THREE_PHASE } from './phase';

export const PHASE_POWERS = THREE_PHASE.map(phase => `ActivePower${phase}`);

/** Channels of the meter that a controller watches. None if it names no meter: a site may refuse a whole request for one wrong address. */
export function meterChannels(controller: EdgeComponent | undefined, channelIds: readonly string[]): ChannelAddress[] {
  const meterId = controller?.properties['meter.id'];
  return typeof meterId === 'string' && meterId ? channelIds.map(channelId => new ChannelAddress(meterId, channelId)) : [];
}
