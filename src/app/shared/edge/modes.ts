import type { ChannelValue } from '@shared/type/channel-value';
import { quiet, running, type ShownState } from '@shared/type/state';
import { isSwitchedOn } from './outputs';

export const ON = running('General.on');
export const OFF = quiet('General.off');
export const ACTIVE = running('General.active');
export const INACTIVE = quiet('General.inactive');
export const MANUALLY = running('General.manually');
export const AUTOMATIC = running('General.automatic');

/** As the controllers call them. */
const MODES = new Map<ChannelValue, ShownState>([
  ['ON', ON],
  ['MANUAL_ON', ON],
  ['OFF', OFF],
  ['MANUAL_OFF', OFF],
  ['MANUAL', MANUALLY],
  ['AUTOMATIC', AUTOMATIC],
]);

/** How a controller is set, if its mode is a known one. */
export function modeState(mode: ChannelValue): ShownState | undefined {
  return MODES.get(mode);
}

/** What an output does, if it tells anything. */
export function outputState(output: ChannelValue, on = ON, off = OFF): ShownState | undefined {
  const isOn = isSwitchedOn(output);
  return isOn === undefined ? undefined : isOn ? on : off;
}
