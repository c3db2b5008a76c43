import { isSwitchedOn } from '@shared/edge/outputs';
import type { ChannelValue } from '@shared/type/channel-value';

const MODES = new Map<ChannelValue, string>([
  ['ON', 'General.on'],
  ['MANUAL_ON', 'General.on'],
  ['OFF', 'General.off'],
  ['MANUAL_OFF', 'General.off'],
  ['MANUAL', 'General.manually'],
  ['AUTOMATIC', 'General.automatic'],
]);

/** The key of a controller's mode, if it is a known one. */
export function modeText(mode: ChannelValue): string | undefined {
  return MODES.get(mode);
}

/** The key of what an output tells, if it tells anything. */
export function outputText(output: ChannelValue, on = 'General.on', off = 'General.off'): string | undefined {
  const isOn = isSwitchedOn(output);
  return isOn === undefined ? undefined : isOn ? on : off;
}
