import type { ChannelValue } from '@shared/type/channel-value';
import { OverrideStatus } from '@shared/type/enums';
import { quiet, running, type ShownState, warning } from '@shared/type/state';

/**
 * Just the two states that stand out.
 */
const STATES = new Map<ChannelValue, ShownState>([
  [OverrideStatus.ACTIVE, running('MODBUS_TCP_API_READ_WRITE.OVERRIDING')],
  [OverrideStatus.ERROR, warning('Edge.Index.Widgets.EVCS.error')],
]);

/**
 * Whatever the map lacks, a missing value included, counts as not overriding, so callers get a
 * state in every case.
 */
export function overrideState(status: ChannelValue): ShownState {
  return STATES.get(status) ?? quiet('MODBUS_TCP_API_READ_WRITE.NOT_OVERRIDING');
}
