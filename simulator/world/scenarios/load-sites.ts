/*
 * Plans a car park and a guest house whose controllers switch charging stations, relays and
 * heaters. Both start from the same home and add their own devices, controllers and sizes. The
 * parts refer to each other by text: a controller names a relay as `io0/Relay3` or a station as
 * `evcs1`, and `sizes` is keyed by component id, so a renamed component has to be renamed in all
 * these places. `edge31` is the car park again with another record, and a change to the car park
 * reaches both sites.
 */
import type { JsonObject } from '../../json.ts';
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';

/**
 * Both plans spread this into their own components, so the component objects are shared between
 * the sites. `sizes` is not part of it: each plan sets the power of `charger0` itself, 18_000 for
 * the car park and 24_000 for the guest house.
 */
const HOME = {
  ...BASE,
  meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' }),
  charger0: component('GoodWe.Charger.Two-String', 'Dach'),
  ess0: component('Ess.Generic.ManagedSymmetric', 'Batteriespeicher'),
};

/** Stations of every kind, each with a car that wants to be charged. */
const CAR_PARK: EdgePlan = {
  habit: 'family',
  mean: 500,
  record: record('Fahrschule Blitz', 'brana-20'),
  components: {
    ...HOME,
    evcs0: component('Evcs.Keba.KeContact', 'Hof'),
    evcs1: component('Evcs.HardyBarth', 'Rollerplatz'),
    evcs2: component('Evcs.Keba.KeContact', 'Mietergarage', { readOnly: true }),
    evcs3: component('Evcs.HardyBarth', 'Gästeparkplatz'),
    ctrlEvcs0: component('Controller.Evcs', 'Laderegelung Hof', { chargeMode: 'EXCESS_POWER', forceChargeMinPower: 1400 }),
    ctrlEvcs1: component('Controller.Evcs', 'Laderegelung Rollerplatz', {
      'evcs.id': 'evcs1',
      forceChargeMinPower: 2300,
      enabledCharging: false,
    }),
  },
  sizes: {
    charger0: { power: 18_000 },
    evcs0: { isAlwaysOccupied: true },
    evcs1: { isAlwaysOccupied: true, phases: 1, power: 3_680 },
  },
};

/**
 * Makes a controller that switches a relay of the board `io1`, so a site that uses it needs a
 * component of that id; here the guest house has one. Its three controllers take relays 1 to 3,
 * and `Wegbeleuchtung` has relay 8 of the same board. Give a new controller a free number, or two
 * of them will switch one relay.
 */
function threshold(alias: string, output: number, properties: JsonObject) {
  // The address is a list here, while the other controllers of this module take plain text: output
  // 2 gives `['io1/Relay2']`. `properties` comes last and could replace it.
  return component('Controller.IO.ChannelSingleThreshold', alias, { outputChannelAddress: [`io1/Relay${output}`], ...properties });
}

/** Everything that heats or switches. What runs shows in the consumption. */
const GUEST_HOUSE: EdgePlan = {
  habit: 'family',
  mean: 900,
  record: record('Pension Seeblick', 'brana-30'),
  components: {
    ...HOME,
    io0: component('IO.KMtronic', 'Relaisboard Heizraum'),
    io1: component('IO.KMtronic', 'Relaisboard Garten'),
    ctrlChannelThreshold0: component('Controller.ChannelThreshold', 'Entfeuchter', { outputChannelAddress: 'io0/Relay3' }),
    ctrlChpSoc0: component('Controller.CHP.SoC', 'Blockheizkraftwerk', { outputChannelAddress: 'io0/Relay2' }),
    ctrlEvseSingle0: component('Evse.Controller.Single', 'Ladepunkt'),
    ctrlIoFixDigitalOutput0: component('Controller.Io.FixDigitalOutput', 'Poolpumpe'),
    ctrlIoFixDigitalOutput1: component('Controller.Io.FixDigitalOutput', 'Wegbeleuchtung', {
      outputChannelAddress: 'io1/Relay8',
      isOn: true,
    }),
    ctrlIoHeatingElement0: component('Controller.IO.HeatingElement', 'Heizstab'),
    ctrlIoHeatingRoom0: component('Controller.IO.Heating.Room', 'Frühstücksraum'),
    ctrlIoHeatPump0: component('Controller.Io.HeatPump.SgReady', 'Wärmepumpe', {
      automaticLockCtrlEnabled: true,
      automaticLockGridBuyPower: 1500,
    }),
    ctrlIoThreshold0: threshold('Brunnenpumpe', 1, { inputChannelAddress: '_sum/GridActivePower', threshold: -3000, invert: true }),
    ctrlIoThreshold1: threshold('Teichfilter', 2, { threshold: 80, switchedLoadPower: 0 }),
    ctrlIoThreshold2: threshold('Dachlüfter', 3, { inputChannelAddress: 'charger0/ActualPower', threshold: 9000 }),
  },
  sizes: {
    charger0: { power: 24_000 },
    ess0: { power: 10_000, capacity: 22_000 },
    ctrlChannelThreshold0: { power: 350 },
    ctrlIoFixDigitalOutput0: { power: 1_200 },
    ctrlIoFixDigitalOutput1: { power: 60 },
    ctrlIoHeatingElement0: { power: 6_000 },
    ctrlIoHeatingRoom0: { power: 1_800 },
    ctrlIoHeatPump0: { power: 3_000 },
    ctrlIoThreshold0: { power: 1_000 },
    ctrlIoThreshold1: { power: 150 },
  },
};

/** Sites whose controllers decide when cars charge and loads run. */
export const LOAD_SITES: Record<string, EdgePlan> = {
  edge30: CAR_PARK,
  edge31: { ...CAR_PARK, record: record('Fahrschule Blitz, Filiale', 'brana-20', { version: '2024.4.1' }) },
  edge32: GUEST_HOUSE,
};
