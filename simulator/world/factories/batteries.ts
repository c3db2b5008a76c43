/*
 * Builds the channel tables of batteries, inverters, storage systems and cooling units, and the
 * factories of the larger batteries. The tables hold readers, not values: a reader gets the
 * Situation of one component and computes its answer from that. For a battery the path runs from
 * its id to the storage system that uses it, from there to charge and power, and then to the
 * voltages of the single cells, from which pack voltage, current and extremes follow. The module
 * keeps no changing state, but its tables share channel objects, so adapt a channel by copying it.
 */
import { type CellState, cellVoltage, type Chemistry, IRON_PHOSPHATE, NICKEL_COBALT } from '../../physics/cells.ts';
import { ripple, seedOf } from '../../physics/ripple.ts';
import { type Channel, type Channels, choice, flag, measured, type Situation } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { type Factory, MODBUS, yesOrNo } from './factory.ts';

const CELLS_PER_MODULE = 14;
/** The largest Brana. */
const [TOWERS, MODULES] = [5, 15];

/**
 * Gives the indices from zero: count(3) is [0, 1, 2], and count(0) is empty.
 */
const count = (length: number) => Array.from({ length }, (_, index) => index);
/**
 * The declared type follows the JavaScript type of the value: 'V5.56' becomes a STRING, and any
 * number an INTEGER, so pass whole numbers only.
 */
const fixed = (unit: string, text: string, value: number | string) =>
  measured(unit, text, () => value, typeof value === 'string' ? 'STRING' : 'INTEGER');
/**
 * The reading is constant, and the options hold just that one state beside Undefined. RUNNING, for
 * example, offers { Undefined: -1, Running: 11 } and reads 11.
 */
const state = (text: string, name: string, value: number) => choice(text, { Undefined: -1, [name]: value }, () => value);
const RUNNING = state('Betriebszustand', 'Running', 11);

/** The storage system that a battery or an inverter is part of. */
function storageOf({ id, implementing, read }: Situation): string | undefined {
  // The id may be that of a battery or of an inverter, so both settings of a storage system are
  // compared with it. The first match wins, and without one the result is undefined.
  return implementing(NATURE.storage).find(
    ess => read(`${ess}/_PropertyBatteryId`) === id || read(`${ess}/_PropertyBatteryInverterId`) === id,
  );
}

/** A battery that no storage system uses rests half full. */
function stateOf(situation: Situation): CellState & { power: number; mostPower: number } {
  const { flows, devices, now } = situation;
  const ess = storageOf(situation) ?? '';
  // The fallbacks give a component without a storage system a power of 0 and keep the divisor of
  // load at 5_000, so that its load is 0 instead of NaN.
  const [power, mostPower] = [flows.powers[ess] ?? 0, devices.find(({ id }) => id === ess)?.power ?? 5_000];
  // The load keeps the sign of the power: -2_500 W of at most 5_000 W is -0.5. Callers that need
  // only the strain take the absolute value.
  return { charge: flows.charge[ess] ?? 50, load: power / mostPower, now, power, mostPower };
}

/** The voltages of all cells, module after module and tower after tower. */
function cellsOf(situation: Situation, chemistry: Chemistry): number[] {
  const { towers, modules, weakCell } = situation.rack;
  // Turns the position of the weak cell into its index in the flat list. With 10 modules per
  // tower, tower 1, module 2, cell 3 is (1 * 10 + 2) * 14 + 3 = 171. Without a weak cell, no index
  // matches.
  const weak = weakCell && (weakCell.tower * modules + weakCell.module) * CELLS_PER_MODULE + weakCell.cell;
  // The state is worked out once for the whole pack, so the cells share one charge, load and time.
  // Adding the index to the seed lets the cells differ from each other, and the factor moves the
  // seeds of different components apart.
  const [cellState, seed] = [stateOf(situation), seedOf(situation.id) * 1_000];
  return count(towers * modules * CELLS_PER_MODULE).map(index => cellVoltage(chemistry, cellState, seed + index, index === weak));
}

/**
 * Full load adds 6 °C, whether charging or discharging: atRest 20 at a load of -0.5 gives 23
 * before the ripple. Channels of the same component share seed, load and time, so its smallest and
 * largest cell temperature, at rest 20 and 23, move together and stay 3 °C apart.
 */
function temperature(text: string, atRest: number): Channel {
  return measured('°C', text, situation =>
    Math.round(atRest + 6 * Math.abs(stateOf(situation).load) + ripple(seedOf(situation.id), situation.now, 600_000)),
  );
}

/** What every battery tells. Its towers stand side by side, the cells of each are in a row. */
function batteryChannels(chemistry: Chemistry): Channels {
  // The towers are in parallel, so the sum of all cells is divided by their number, and by 1000 to
  // get from mV to V. With 10 modules per tower and every cell at 3_300 mV this is 462 V, for one
  // tower as for five. The reduce has no start value and throws on an empty list, so a rack needs
  // at least one tower and one module.
  const volts = (situation: Situation) => cellsOf(situation, chemistry).reduce((sum, cell) => sum + cell) / situation.rack.towers / 1000;
  // The voltage of one tower if each of its cells had this many millivolts: 10 modules at 3_600 mV
  // give 504 V.
  const whenAllAt = (text: string, cell: number) =>
    measured('V', text, ({ rack }) => Math.round((rack.modules * CELLS_PER_MODULE * cell) / 1000));
  // Power divided by the tower's voltage at the cell voltage chemistry[2]; the factor 1000 offsets
  // its millivolts. If that entry were 3_300, then 5_000 W and 10 modules would give 10.8, rounded
  // to 11 A. The limit depends on the greatest power and not on the present one, so it stays
  // steady while the battery works.
  const limit = (text: string, share: number) =>
    measured('A', text, situation =>
      Math.round((share * stateOf(situation).mostPower * 1000) / (situation.rack.modules * CELLS_PER_MODULE * chemistry[2])),
    );
  // Shares of the ordinary current limit. None is below 1, so no protection limit falls under
  // ChargeMaxCurrent or DischargeMaxCurrent. Each reason is used for both directions, which makes
  // twelve channels such as BpChargeBms and BpDischargeMinVoltage.
  const protection = Object.entries({ Bms: 1, MinVoltage: 1.5, MaxVoltage: 1.4, MinTemperature: 1.3, MaxTemperature: 1.2, Increase: 1.1 });
  return {
    Soc: measured('%', 'Ladezustand', situation => Math.round(stateOf(situation).charge)),
    Voltage: measured('V', 'Spannung', situation => Math.round(volts(situation))),
    Current: measured('A', 'Strom', situation => Math.round(stateOf(situation).power / volts(situation))),
    ChargeMaxVoltage: whenAllAt('Ladeschlussspannung', chemistry[4] + 100),
    DischargeMinVoltage: whenAllAt('Entladeschlussspannung', chemistry[0] - 100),
    ChargeMaxCurrent: limit('Größter Ladestrom', 1),
    DischargeMaxCurrent: limit('Größter Entladestrom', 1),
    ...Object.fromEntries(
      ['BpCharge', 'BpDischarge'].flatMap(way => protection.map(([reason, share]) => [way + reason, limit('Schutzgrenze', share)])),
    ),
    BpForceCharge: fixed('A', 'Erzwungener Ladestrom', 0),
    BpForceDischarge: fixed('A', 'Erzwungener Entladestrom', 0),
    MinCellVoltage: measured('mV', 'Kleinste Zellspannung', situation => Math.min(...cellsOf(situation, chemistry))),
    MaxCellVoltage: measured('mV', 'Größte Zellspannung', situation => Math.max(...cellsOf(situation, chemistry))),
    MinCellTemperature: temperature('Kleinste Zelltemperatur', 20),
    MaxCellTemperature: temperature('Größte Zelltemperatur', 23),
    StateMachine: RUNNING,
  };
}

function cellChannel(tower: number, module: number, cell: number): [string, Channel] {
  const read = (situation: Situation) => {
    const { towers, modules } = situation.rack;
    // The channels exist for the largest rack, so positions that this rack lacks read null. The
    // check on module matters even where the index would exist: with 10 modules per tower, module
    // 10 of tower 0 would give index 140, which is the first cell of tower 1. The index must
    // follow the order in cellsOf and use the rack's own module count, not MODULES.
    return tower < towers && module < modules
      ? cellsOf(situation, IRON_PHOSPHATE)[(tower * modules + module) * CELLS_PER_MODULE + cell]
      : null;
  };
  // All three numbers count from zero and only the cell is padded, as in
  // Tower0Module3Cell007Voltage.
  return [`Tower${tower}Module${module}Cell${String(cell).padStart(3, '0')}Voltage`, measured('mV', 'Zellspannung', read)];
}

const IRON_BATTERY = batteryChannels(IRON_PHOSPHATE);

/**
 * Adds 5 * 15 * 14 = 1050 cell channels, whatever the size of the actual rack.
 */
export const BRANA_BATTERY: Channels = {
  ...IRON_BATTERY,
  ...Object.fromEntries(
    count(TOWERS).flatMap(tower => count(MODULES).flatMap(module => count(CELLS_PER_MODULE).map(cell => cellChannel(tower, module, cell)))),
  ),
};

/**
 * BatteryMode takes the sign of the storage system's power plus one as an index into [3, 1, 2]:
 * negative power reads as Charging, zero as Standby and positive as Discharging. GridMode is
 * passed on from the sum component, while the versions and settings are constant.
 */
export const GOODWE_INVERTER: Channels = {
  RadiatorTemperature: temperature('Kühlkörper', 38),
  AirTemperature: temperature('Umgebung', 29),
  ArmFmVersion: fixed('', 'ARM-Version', 27),
  ArmBetaVersion: fixed('', 'ARM-Betaversion', 236),
  DspFmVersionMaster: fixed('', 'DSP-Version', 10),
  DspBetaVersion: fixed('', 'DSP-Betaversion', 0),
  GoodweType: state('Modell', 'Tirvane KRV 10 DAH', 30),
  BatteryMode: choice(
    'Batteriemodus',
    { Standby: 1, Discharging: 2, Charging: 3 },
    situation => [3, 1, 2][Math.sign(stateOf(situation).power) + 1],
  ),
  GridMode: choice('Netzmodus', { Undefined: 0, 'On-Grid': 1, 'Off-Grid': 2 }, ({ read }) => read('_sum/GridMode')),
  BackUpEnable: state('Notstrom', 'Aktiviert', 1),
  SafetyCountryCode: state('Ländereinstellung', 'Germany', 2),
  DredCmd: state('Rundsteuerempfänger', 'DRED4', 8),
};

export const KACO_INVERTER: Channels = {
  S1Vr: fixed('', 'Firmware', 'V5.56'),
  S64201CurrentState: state('Netzzustand', 'Grid connected', 11),
  StateMachine: RUNNING,
};

/**
 * The commanded active power is derived from the measured one, rounded to 10 W: 4_567 W reads as
 * 4_570. A null reading counts as 0. The reactive power only ripples around its command of 0.
 */
export const MANAGED_STORAGE: Channels = {
  StateMachine: state('Betriebszustand', 'Started', 12),
  DebugSetActivePower: measured('W', 'Vorgegebene Wirkleistung', ({ id, read }) => Math.round(Number(read(`${id}/ActivePower`)) / 10) * 10),
  DebugSetReactivePower: fixed('var', 'Vorgegebene Blindleistung', 0),
  ReactivePower: measured('var', 'Blindleistung', ({ id, now }) => Math.round(40 * ripple(seedOf(id), now, 5_000))),
};

/** A compressor cools while the batteries work. */
const isCooling = ({ flows }: Situation) => flows.discharge !== 0;

/**
 * Only the first compressor and the inlet temperature change. Both ask isCooling, so they switch
 * together: the water enters at 23 °C while the batteries charge or discharge and at 20 °C
 * otherwise, and leaves at 19 °C.
 */
export const COOLING_UNIT: Channels = {
  HeaterRunningState: flag('Heizung', () => false),
  Compressor1RunningState: flag('Verdichter 1', isCooling),
  Compressor2RunningState: flag('Verdichter 2', () => false),
  PumpRunningState: flag('Pumpe', () => true),
  WaterInletTemp: measured('°C', 'Wasser am Einlass', situation => (isCooling(situation) ? 23 : 20)),
  WaterOutletTemp: fixed('°C', 'Wasser am Auslass', 19),
  WaterInletPressure: fixed('mbar', 'Druck am Einlass', 1_150),
  WaterOutletPressure: fixed('mbar', 'Druck am Auslass', 1_820),
};

/**
 * Returns a copy, so a channel that other tables share keeps its own access mode.
 */
const writable = (channel: Channel): Channel => ({ ...channel, accessMode: 'RW' });
const command = (text: string): Channel => ({ ...measured('', text, () => null), accessMode: 'WO' });

function thresholds(values: Record<string, number>): Channels {
  // The unit comes from the id alone, so renaming a threshold can change it. Ids with neither
  // word, such as WarnParameterInsulationAlarm, get no unit.
  const unitOf = (id: string) => (id.includes('Voltage') ? 'mV' : id.includes('Temperature') ? '°C' : '');
  return Object.fromEntries(Object.entries(values).map(([id, value]) => [id, writable(fixed(unitOf(id), 'Grenzwert', value))]));
}

function idOfCell(text: string, pick: (...voltages: number[]) => number): Channel {
  return measured('', text, situation => {
    const cells = cellsOf(situation, IRON_PHOSPHATE);
    // Counts from zero through the whole pack, and the first of several equal cells wins: [3301,
    // 3298, 3298] with Math.min gives 1. The pick must return one of its arguments, or the result
    // is -1.
    return cells.indexOf(pick(...cells));
  });
}

/**
 * This channel and the two below appear in both Soltaro versions under different ids, so a change
 * here reaches both.
 */
const MODULE_COUNT = writable(measured('', 'Anzahl der Module', ({ rack }) => rack.modules));
const CONTACTOR = writable(choice('Vorladung', { 'Cut off': 0, 'Connection initiating': 1, 'On grid': 3 }, () => 3));
const UNIT_ID = fixed('', 'Unit-ID', 1);

/**
 * Voltage must come after the spread, because it replaces the pack voltage in V with the sum of
 * the cells in mV: 140 cells at 3_300 mV read 462_000 instead of 462. The Cluster1 voltages reuse
 * the channels of IRON_BATTERY and therefore agree with MinCellVoltage and MaxCellVoltage.
 */
const SOLTARO: Channels = {
  ...IRON_BATTERY,
  Voltage: measured('mV', 'Spannung', situation => cellsOf(situation, IRON_PHOSPHATE).reduce((sum, cell) => sum + cell)),
  Cluster1MinCellVoltage: IRON_BATTERY['MinCellVoltage'],
  Cluster1MaxCellVoltage: IRON_BATTERY['MaxCellVoltage'],
  Cluster1MinCellVoltageId: idOfCell('Zelle mit der kleinsten Spannung', Math.min),
  Cluster1MaxCellVoltageId: idOfCell('Zelle mit der größten Spannung', Math.max),
  Cluster1MinCellTemperatureId: fixed('', 'Kälteste Zelle', 3),
  Cluster1MaxCellTemperatureId: fixed('', 'Wärmste Zelle', 118),
  AutoSetSlavesId: command('Spannungssensoren adressieren'),
  AutoSetSlavesTemperatureId: command('Temperatursensoren adressieren'),
  SystemReset: writable(flag('Neustart', () => false)),
  SetSoc: command('Ladezustand setzen'),
  EmsCommunicationTimeout: writable(fixed('', 'Watchdog', 90)),
  VoltageLowProtection: {
    ...writable(fixed('mV', 'Abschaltspannung', 560_000)),
    refusal: 'The battery does not take this value while it runs',
  },
};

const SOLTARO_PROPERTIES = [...MODBUS, yesOrNo('ReduceTasks', 'Weniger Register lesen', false)];

/** Older Edges misspell the channel of the firmware's third number. */
const knowsPatch = ({ version }: Situation) => version.localeCompare('2025.2.2', 'en', { numeric: true }) >= 0;

/** The batteries of the larger systems. */
export const BATTERIES: Record<string, Factory> = {
  'Bms.Soltaro.SingleRack.VersionB': {
    name: 'BMS Soltaro Single Rack Version B',
    natures: [NATURE.battery],
    properties: SOLTARO_PROPERTIES,
    channels: {
      ...SOLTARO,
      WorkParameterNumberOfModules: MODULE_COUNT,
      BmsContactorControl: CONTACTOR,
      SetEmsAddress: UNIT_ID,
      ...thresholds({
        StopParameterCellUnderVoltageProtection: 2700,
        StopParameterCellUnderVoltageRecover: 2750,
        StopParameterCellOverVoltageProtection: 3700,
        StopParameterCellOverVoltageRecover: 3650,
        StopParameterCellVoltageDifferenceProtection: 500,
        StopParameterCellVoltageDifferenceProtectionRecover: 500,
        WarnParameterInsulationAlarm: 200,
        WarnParameterInsulationAlarmRecover: 300,
        StopParameterInsulationProtection: 100,
        StopParameterInsulationProtectionRecover: 150,
        StopParameterCellUnderTemperatureProtection: -10,
        StopParameterCellUnderTemperatureRecover: -5,
        StopParameterCellOverTemperatureProtection: 55,
        StopParameterCellOverTemperatureRecover: 50,
        StopParameterCellTemperatureDifferenceProtection: 15,
        StopParameterCellTemperatureDifferenceProtectionRecover: 10,
      }),
    },
  },
  'Bms.Soltaro.SingleRack.VersionC': {
    name: 'BMS Soltaro Single Rack Version C',
    natures: [NATURE.battery],
    properties: SOLTARO_PROPERTIES,
    channels: {
      ...SOLTARO,
      WorkParameterPcsCommunicationRate: MODULE_COUNT,
      PreChargeControl: CONTACTOR,
      EmsAddress: UNIT_ID,
      Sleep: { ...writable(flag('Ruhezustand', () => false)), category: 'STATE', level: 'INFO' },
      ...thresholds({
        Level1CellUnderVoltageProtection: 2800,
        Level1CellUnderVoltageRecover: 2850,
        Level2CellUnderVoltageProtection: 2700,
        Level2CellUnderVoltageRecover: 2750,
        Level1CellOverVoltageProtection: 3650,
        Level1CellOverVoltageRecover: 3600,
        Level2CellOverVoltageProtection: 3700,
        Level2CellOverVoltageRecover: 3650,
        Level1CellVoltageDifferenceProtection: 500,
        Level1CellVoltageDifferenceProtectionRecover: 500,
        Level2CellVoltageDifferenceProtection: 1000,
        Level2CellVoltageDifferenceProtectionRecover: 1000,
        Level1InsulationProtection: 200,
        Level1InsulationProtectionRecover: 300,
        Level2InsulationProtection: 100,
        Level2InsulationProtectionRecover: 150,
        Level1CellUnderTemperatureProtection: -5,
        Level1CellUnderTemperatureRecover: 0,
        Level2CellUnderTemperatureProtection: -10,
        Level2CellUnderTemperatureRecover: -5,
        Level1CellOverTemperatureProtection: 50,
        Level1CellOverTemperatureRecover: 45,
        Level2CellOverTemperatureProtection: 55,
        Level2CellOverTemperatureRecover: 50,
      }),
    },
  },
  'Battery.EnfasBms': {
    name: 'BMS Enfas',
    natures: [NATURE.battery],
    properties: MODBUS,
    channels: {
      ...batteryChannels(NICKEL_COBALT),
      PackShuntTemperature: temperature('Shunt', 27),
      SoftwareVersionMajor: measured('', 'Firmware', ({ properties }) => (properties['enabled'] ? 2 : null)),
      SoftwareVersionMinor: fixed('', 'Firmware', 0),
      SoftwareVersionPatch: measured('', 'Firmware', situation => (knowsPatch(situation) ? 14 : null)),
      SoftwareVersionPath: measured('', 'Firmware', situation => (knowsPatch(situation) ? null : 9)),
    },
  },
};
