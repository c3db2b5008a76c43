import { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValue } from '@shared/type/channel-value';
import type { EdgeComponent } from './edge-config';
import { listIn } from './lists';

/** The channel that a property of a controller names. Of a list, the first one counts. */
export function channelIn(controller: EdgeComponent | undefined, property: string): ChannelAddress | undefined {
  const [address] = listIn(controller, property);
  return address?.includes('/') ? ChannelAddress.fromString(address) : undefined;
}

/** The relay that a controller switches. */
export function outputOf(controller: EdgeComponent | undefined): ChannelAddress | undefined {
  return channelIn(controller, 'outputChannelAddress');
}

/** What a controller compares with its thresholds. */
export function inputOf(controller: EdgeComponent | undefined): ChannelAddress | undefined {
  return channelIn(controller, 'inputChannelAddress');
}

/** Undefined while an output tells neither. */
export function isSwitchedOn(output: ChannelValue): boolean | undefined {
  return output === 1 || output === true ? true : output === 0 || output === false ? false : undefined;
}
