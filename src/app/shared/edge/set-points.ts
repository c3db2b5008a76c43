import { ChannelRegister } from '@shared/type/register';
import type { EdgeComponent } from './edge-config';
import { listIn } from './lists';

const STORAGE = 'Ess0';

/** The power that another system wants from the storage. Screens show it whether it was ever written or not. */
export const MAIN_SET_POINT = 'Ess0SetActivePowerEquals';

const NAMES = new Map([
  [MAIN_SET_POINT, 'MODBUS_TCP_API_READ_WRITE.SET_ACTIVE_POWER_EQUALS'],
  ['Ess0SetActivePowerGreaterOrEquals', 'MODBUS_TCP_API_READ_WRITE.SET_ACTIVE_POWER_GREATER_OR_EQUALS'],
  ['Ess0SetActivePowerLessOrEquals', 'MODBUS_TCP_API_READ_WRITE.SET_ACTIVE_POWER_LESS_OR_EQUALS'],
]);

/** The channels of a Modbus interface that show what other systems write: the main set-point, then those written so far. */
export function setPointsOf(controller: EdgeComponent | undefined): string[] {
  return [MAIN_SET_POINT, ...listIn(controller, 'writeChannels').filter(id => !id.includes(MAIN_SET_POINT))];
}

/** The key of a set-point's name. Only those of active power have one. */
export function getTranslatedChannel(channelId: string): string | undefined {
  return NAMES.get(channelId);
}

/** "(SetActivePowerEquals/706)", or the channel's id where its register is unknown. */
export function registerLabel(channelId: string): string {
  const isStorage = channelId.startsWith(STORAGE);
  const name = isStorage && Object.values(ChannelRegister).find(name => typeof name === 'string' && channelId.includes(name));
  return `(${name ? `${name}/${ChannelRegister[name as keyof typeof ChannelRegister]}` : channelId})`;
}
