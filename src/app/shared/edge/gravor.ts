/*
 * Translates the number of a state into a text and the manner in which it is shown, by one fixed
 * table.
 */
import type { ChannelValue } from '@shared/type/channel-value';
import { quiet, running, type ShownState, warning } from '@shared/type/state';

const STATES = new Map<ChannelValue, ShownState>([
  [10, running('General.STATE_MACHINE.GO_RUNNING')],
  [11, running('General.STATE_MACHINE.RUNNING')],
  [20, quiet('General.STATE_MACHINE.GO_STOPPED')],
  [21, quiet('General.STATE_MACHINE.STOPPED')],
  [30, warning('General.STATE_MACHINE.ERROR')],
]);

/** What the state machine of a Gravor system tells. */
export function gravorState(state: ChannelValue): ShownState {
  // Null or a number without an entry, such as 12, counts as undefined.
  return STATES.get(state) ?? quiet('General.STATE_MACHINE.UNDEFINED');
}
