import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { quiet, running, type ShownState, warning } from '@shared/type/state';
import type { Value } from '@shared/type/value';

export enum ChargeState {
  UNDEFINED = -1,
  STARTING = 0,
  NOT_READY_FOR_CHARGING = 1,
  READY_FOR_CHARGING = 2,
  CHARGING = 3,
  ERROR = 4,
  AUTHORIZATION_REJECTED = 5,
  ENERGY_LIMIT_REACHED = 6,
  CHARGING_FINISHED = 7,
}

export enum ChargePlug {
  UNDEFINED = -1,
  UNPLUGGED = 0,
  PLUGGED_ON_EVCS = 1,
  PLUGGED_ON_EVCS_AND_LOCKED = 3,
  PLUGGED_ON_EVCS_AND_ON_EV = 5,
  PLUGGED_ON_EVCS_AND_ON_EV_AND_LOCKED = 7,
}

const STATES: Record<ChargeState, ShownState> = {
  [ChargeState.UNDEFINED]: warning('Edge.Index.Widgets.EVCS.error'),
  [ChargeState.STARTING]: running('Edge.Index.Widgets.EVCS.starting'),
  [ChargeState.NOT_READY_FOR_CHARGING]: quiet('Edge.Index.Widgets.EVCS.notReadyForCharging'),
  [ChargeState.READY_FOR_CHARGING]: quiet('Edge.Index.Widgets.EVCS.readyForCharging'),
  [ChargeState.CHARGING]: running('Edge.Index.Widgets.EVCS.charging'),
  [ChargeState.ERROR]: warning('Edge.Index.Widgets.EVCS.error'),
  [ChargeState.AUTHORIZATION_REJECTED]: quiet('Edge.Index.Widgets.EVCS.notCharging'),
  [ChargeState.ENERGY_LIMIT_REACHED]: quiet('Edge.Index.Widgets.EVCS.chargeLimitReached'),
  [ChargeState.CHARGING_FINISHED]: quiet('Edge.Index.Widgets.EVCS.carFull'),
};

/** What card and popup ask of every station, besides its power. */
export const STATION_CHANNELS = [
  'Phases',
  'Plug',
  'Status',
  'State',
  'EnergySession',
  'MinimumHardwarePower',
  'MaximumHardwarePower',
  'SetChargePowerLimit',
];

/** What a station is doing, if there are words for it. Without a controller, nothing is enabled or disabled. */
export function getState(enabledCharging: boolean | undefined, state: Value, plug: Value): ShownState | undefined {
  if (enabledCharging === false) {
    return quiet('Edge.Index.Widgets.EVCS.chargingStationDeactivated');
  }
  if (plug == null && state == null) {
    return quiet('Edge.Index.Widgets.EVCS.notCharging');
  }
  if (plug != null && plug !== ChargePlug.PLUGGED_ON_EVCS_AND_ON_EV_AND_LOCKED) {
    return quiet('Edge.Index.Widgets.EVCS.cableNotConnected');
  }
  return STATES[state as ChargeState];
}

/** Whether there is a charge whose energy is worth telling. */
export function hasSession(power: Value, state: Value): boolean {
  return (power ?? 0) > 0 || state === ChargeState.READY_FOR_CHARGING || state === ChargeState.CHARGING_FINISHED;
}

/** W: with less, no car charges on three phases. */
const LEAST_ON_THREE_PHASES = 4200;

/** Until a car has charged, a station doesn't know. */
export function phaseCount(phases: Value, mostPower: Value): number {
  return phases || (mostPower && mostPower < LEAST_ON_THREE_PHASES ? 1 : 3);
}

export function controllersOf(config: EdgeConfig, stationId: string | undefined): EdgeComponent[] {
  return config.getComponentsByFactory('Controller.Evcs').filter(({ properties }) => properties['evcs.id'] === stationId);
}
