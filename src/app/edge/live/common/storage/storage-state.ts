import type { EdgeConfig } from '@shared/edge/edge-config';
import { THREE_PHASE } from '@shared/edge/phase';
import type { ChannelValue, ChannelValues, ValueToText } from '@shared/type/channel-value';
import type { Translate } from '@shared/type/translate';
import { stringToDate, toLocaleDateString, toLocaleTimeString } from '@shared/utils/date-utils';
import { CONVERT_WATT_TO_KILOWATT } from '@shared/format/value-texts';
import {
  batteryChannel,
  EMERGENCY_CAPACITY_RESERVE,
  getControllers,
  getDcChargers,
  getStorageId,
  getStorageSystems,
  isOn,
  PREPARE_BATTERY_EXTENSION,
  type StorageSystem,
} from '@shared/edge/storage-systems';

/** What the card shows of one storage system, and which controllers have a say about it. */
export interface StorageOnCard extends StorageSystem {
  readonly socChannel?: string;
  readonly powerChannel?: string;
  readonly reserveController?: string;
  readonly extensionController?: string;
}

/** Keeps the place of the site's own, until its configuration is there. */
export const UNKNOWN_STORAGE: StorageOnCard = { id: '', alias: '', isHybrid: false, hasPhases: false };

export function getStoragesOnCard(config: EdgeConfig): StorageOnCard[] {
  const reserves = getControllersByStorage(config, EMERGENCY_CAPACITY_RESERVE);
  const extensions = getControllersByStorage(config, PREPARE_BATTERY_EXTENSION);
  return getStorageSystems(config).map(storage => ({
    ...storage,
    socChannel: `${storage.id}/Soc`,
    powerChannel: batteryChannel(storage),
    reserveController: reserves.get(storage.id),
    extensionController: extensions.get(storage.id),
  }));
}

/** What the card shows, and what its popup shows besides: so the popup has its values at once. */
export function getChannels(config: EdgeConfig): string[] {
  const phases = THREE_PHASE.map(phase => `ActivePower${phase}`);
  return [
    ...['EssSoc', ...phases.map(phase => `Ess${phase}`)].map(channel => `_sum/${channel}`),
    ...[...getControllersByStorage(config, PREPARE_BATTERY_EXTENSION).values()].flatMap(id => [
      `${id}/CtrlIsBlockingEss`,
      `${id}/CtrlIsChargingEss`,
      `${id}/CtrlIsDischargingEss`,
      `${id}/_PropertyIsRunning`,
      `${id}/_PropertyTargetTimeSpecified`,
      `${id}/_PropertyTargetTime`,
    ]),
    ...[...getControllersByStorage(config, EMERGENCY_CAPACITY_RESERVE).values()].flatMap(id => [
      `${id}/_PropertyReserveSoc`,
      `${id}/_PropertyIsReserveSocEnabled`,
    ]),
    ...getDcChargers(config).map(({ id }) => `${id}/ActualPower`),
    ...getStorageSystems(config).flatMap(({ id, hasPhases }) =>
      ['Soc', 'Capacity', ...(hasPhases ? phases : [])].map(channel => `${id}/${channel}`),
    ),
  ];
}

/** If several act on the same storage system, the last one counts. */
function getControllersByStorage(config: EdgeConfig, factoryId: string): Map<string, string> {
  return new Map(getControllers(config, factoryId).map(controller => [getStorageId(controller), controller.id]));
}

// Further to the right there would be nothing left of the mark.
const LAST_MARK = 98;

/** Where the charge that is kept as a reserve ends on the bar (%). */
export function getReserveMark({ reserveController }: StorageOnCard, values: ChannelValues): number | null {
  const isEnabled = isOn(values[`${reserveController}/_PropertyIsReserveSocEnabled`]);
  const level = Number(values[`${reserveController}/_PropertyReserveSoc`]);
  return isEnabled && level ? Math.min(level, LAST_MARK) : null;
}

/** A storage charges with negative power and discharges with positive one. Each direction has its line, and a storage at rest is at 0 kW. */
export const convertChargePower: ValueToText = power => convertPower(power == null ? null : -Number(power), true);
export const convertDischargePower: ValueToText = power => convertPower(power, false);

function convertPower(power: ChannelValue, isCharge: boolean): string {
  const isShown = Number(power) > 0 || (isCharge && Number(power) === 0);
  return isShown ? CONVERT_WATT_TO_KILOWATT(power) : '-';
}

export interface ExtensionMessage {
  readonly color: 'green' | 'orange';
  readonly text: string;
}

/** How far a storage system is on its way to more batteries. */
export function getBatteryCapacityExtensionStatus(
  { extensionController }: StorageOnCard,
  values: ChannelValues,
  translate: Translate,
): ExtensionMessage | null {
  const read = (channel: string) => values[`${extensionController}/${channel}`];
  if (!isOn(read('_PropertyIsRunning'))) {
    return null;
  }
  const target = read('_PropertyTargetTimeSpecified') ? stringToDate(String(read('_PropertyTargetTime'))) : null;
  if (target) {
    const targetTime = { targetDate: toLocaleDateString(target), targetTime: toLocaleTimeString(target) };
    return { color: 'green', text: translate.instant('Edge.Index.RETROFITTING.TARGET_TIME_SPECIFIED', targetTime) };
  }
  if (isOn(read('CtrlIsBlockingEss'))) {
    return { color: 'green', text: translate.instant('Edge.Index.RETROFITTING.REACHED_TARGET_SOC') };
  }
  return isOn(read('CtrlIsChargingEss')) || isOn(read('CtrlIsDischargingEss'))
    ? { color: 'orange', text: translate.instant('Edge.Index.RETROFITTING.PREPARING') }
    : null;
}
