import type { EdgeComponent } from '@shared/edge/edge-config';
import { type Phase, THREE_PHASE } from '@shared/edge/phase';
import { ChannelAddress } from '@shared/type/channel-address';
import type { Value } from '@shared/type/value';

export const PHASE_POWERS = THREE_PHASE.map(phase => `ActivePower${phase}`);

/** Channels of the meter that a controller watches. None if it names no meter. */
export function meterChannels(controller: EdgeComponent | undefined, channelIds: readonly string[]): ChannelAddress[] {
  const meterId = controller?.properties['meter.id'];
  return typeof meterId === 'string' && meterId ? channelIds.map(channelId => new ChannelAddress(meterId, channelId)) : [];
}

/** The first phase with the highest power. One without a value counts as 0 W, but is never named. */
export function mostStressedPhase(powers: readonly Value[]): { name: Phase | undefined; value: number } {
  const highest = Math.max(...THREE_PHASE.map((_, index) => powers[index] ?? 0));
  return { name: THREE_PHASE.find((_, index) => powers[index] === highest), value: Math.max(highest, 0) };
}
