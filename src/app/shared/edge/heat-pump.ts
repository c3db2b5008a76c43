import type { ChannelValue } from '@shared/type/channel-value';
import { quiet, running, type ShownState } from '@shared/type/state';

/** The states that the two contacts of a heat pump give it, in the order of their numbers, and the channels that count their seconds. */
export const HEAT_PUMP = {
  lock: { ...quiet('Edge.Index.Widgets.HeatPump.lock'), time: 'LockStateTime' },
  regular: { ...quiet('Edge.Index.Widgets.HeatPump.normalOperation'), time: 'RegularStateTime' },
  recommendation: { ...running('Edge.Index.Widgets.HeatPump.switchOnRec'), time: 'RecommendationStateTime' },
  forceOn: { ...running('Edge.Index.Widgets.HeatPump.switchOnCom'), time: 'ForceOnStateTime' },
} as const;

const STATES = new Map<ChannelValue, ShownState>([
  [-1, quiet('Edge.Index.Widgets.HeatPump.undefined')],
  ...Object.values(HEAT_PUMP).map((state, status) => [status, state] as const),
]);

/** What the channel "Status" tells, if it is a known state. */
export function heatPumpState(status: ChannelValue): ShownState | undefined {
  return STATES.get(status);
}
