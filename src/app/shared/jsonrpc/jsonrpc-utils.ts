import type { ChannelAddress } from '@shared/type/channel-address';
import type { Value } from '@shared/type/value';

/** Chart values above this and below 0 are noise of the meters. */
export const THRESHOLD = -0.5;

export function roundSlightlyNegativeValues(value: Value): Value {
  return value != null && value > THRESHOLD && value < 0 ? 0 : value;
}

export function normalizeQueryData(values: readonly Value[]): Value[] {
  return values.map(roundSlightlyNegativeValues);
}

/** The addresses as texts, each once, at its first place. */
export function channelsToStringArray(channels: readonly ChannelAddress[]): string[] {
  return [...new Set(channels.map(channel => channel.toString()))];
}
