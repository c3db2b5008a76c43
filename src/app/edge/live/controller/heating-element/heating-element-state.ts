/*
 * Works out from the relays of a heating element how many phases heat, and turns that number into
 * a state to show. Card and popup share these functions, so that they count alike.
 */
import type { EdgeComponent } from '@shared/edge/edge-config';
import { ACTIVE, INACTIVE } from '@shared/edge/modes';
import { channelIn, isSwitchedOn } from '@shared/edge/outputs';
import { THREE_PHASE } from '@shared/edge/phase';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import { running, type ShownState } from '@shared/type/state';
import type { Value } from '@shared/type/value';

export enum Status {
  Undefined = -1,
  Inactive = 0,
  Active = 1,
  ActiveForced = 2,
}

/** One relay for each phase. */
export function outputsOf(element: EdgeComponent | undefined): ChannelAddress[] {
  // A phase without a channel drops out, so the list may be shorter than three, or empty.
  return THREE_PHASE.map(phase => channelIn(element, `outputChannelPhase${phase}`)).filter(channel => !!channel);
}

/** How many phases heat; null so long as none of the relays has told. */
export function levelOf(element: EdgeComponent | undefined, values: ChannelValues): number | null {
  // On, unknown and off give 1. Three unknown ones give null, and so does an empty list.
  const outputs = outputsOf(element).map(output => isSwitchedOn(values[output.toString()]));
  return outputs.some(isOn => isOn !== undefined) ? outputs.filter(Boolean).length : null;
}

export function heatingState(level: Value, status?: Value): ShownState | undefined {
  // Catches null and 0 together, which the next line separates: 0 is known to be inactive, null is
  // not known at all.
  if (!level) {
    return level === 0 ? INACTIVE : undefined;
  }
  return status === Status.ActiveForced ? running('Edge.Index.Widgets.Heatingelement.activeForced') : ACTIVE;
}
