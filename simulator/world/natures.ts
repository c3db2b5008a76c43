/*
 * Defines which channels a component gets from each of its natures and how their values are worked
 * out. The channels keep no state: their functions receive a situation and derive everything from
 * its flows, devices, properties and time, so reading the same moment again gives the same values.
 * Readings merges the common channels, then those of the natures, then those of the factory, with
 * later ones replacing earlier ones of the same name. Some channels read others through the
 * situation, as the state does with the alarms.
 */
import { visitAt, VOLTAGE } from '../physics/car.ts';
import { evenly, phasesOf, type Phases } from '../physics/phases.ts';
import { ripple, seedOf } from '../physics/ripple.ts';
import { steeringAt } from '../physics/site.ts';
import { alarm, type Channels, choice, counter, measured, perPhase, type Situation } from './channels.ts';

/**
 * These strings are the keys of NATURE_CHANNELS and are also used to look up the components that
 * implement a nature. A nature may lack an entry there, as the battery does; it then adds no
 * channels.
 */
export const NATURE = {
  meter: 'io.ardenix.edge.meter.api.ElectricityMeter',
  olderMeter: 'io.ardenix.edge.meter.api.SymmetricMeter',
  phaseMeter: 'io.ardenix.edge.meter.api.AsymmetricMeter',
  storage: 'io.ardenix.edge.ess.api.SymmetricEss',
  phaseStorage: 'io.ardenix.edge.ess.api.AsymmetricEss',
  hybridStorage: 'io.ardenix.edge.ess.api.HybridEss',
  storageCluster: 'io.ardenix.edge.ess.api.MetaEss',
  battery: 'io.ardenix.edge.battery.api.Battery',
  batteryInverter: 'io.ardenix.edge.batteryinverter.api.ManagedSymmetricBatteryInverter',
  string: 'io.ardenix.edge.ess.dccharger.api.EssDcCharger',
  pvInverter: 'io.ardenix.edge.pvinverter.api.ManagedSymmetricPvInverter',
  station: 'io.ardenix.edge.evcs.api.Evcs',
  stationCluster: 'io.ardenix.edge.evcs.api.MetaEvcs',
  olderStation: 'io.ardenix.edge.evcs.api.DeprecatedEvcs',
  output: 'io.ardenix.edge.io.api.DigitalOutput',
  input: 'io.ardenix.edge.io.api.DigitalInput',
  timedata: 'io.ardenix.edge.timedata.api.Timedata',
  scheduler: 'io.ardenix.edge.scheduler.api.Scheduler',
  controller: 'io.ardenix.edge.controller.api.Controller',
  thresholdController: 'io.ardenix.impl.controller.channelthreshold.ChannelThresholdController',
} as const;

function total(phases: Phases): number {
  return phases[0] + phases[1] + phases[2];
}

/** What a meter measures on each phase. Several grid meters share the connection: the first carries most of it. */
function meteredPhases({ id, flows, devices, gridMeters }: Situation): Phases {
  // A meter that isn't at the grid connection shows the power the flows hold under its id, spread
  // over the phases, or 0 if they hold none.
  if (!gridMeters.includes(id)) {
    return evenly(flows.powers[id] ?? 0);
  }
  const { grid } = phasesOf(flows, devices);
  // The first meter takes whatever the others leave, so rounding can't make the sum differ from
  // the grid's power. With two meters and 3000 W on a phase, the second shows 750 W and the first
  // 2250 W. A single meter shows all 3000 W, as nothing is subtracted.
  const others = grid.map(power => Math.round(power / (2 * gridMeters.length))) as Phases;
  return id === gridMeters[0] ? (grid.map((power, phase) => power - others[phase] * (gridMeters.length - 1)) as Phases) : others;
}

/** Millivolts of the three phases. */
function voltages({ id, now }: Situation): Phases {
  // The seed comes from the id and the phase, so phases differ from one another, yet voltage and
  // current channels read at the same time are based on the same voltages.
  return [0, 1, 2].map(phase => 231_000 + Math.round(2_500 * ripple(seedOf(id) + phase, now, 60_000))) as Phases;
}

/** Milliamperes of the three phases. */
function currents(situation: Situation): Phases {
  const volts = voltages(situation);
  // Watts divided by millivolts give kiloamperes, hence the factor of a million: 2310 W at 231000
  // mV are 10000 mA. The sign of the power is kept.
  return meteredPhases(situation).map((power, phase) => Math.round((power / volts[phase]) * 1_000_000)) as Phases;
}

/**
 * The total counters clamp the sum of the phases, while the counters per phase clamp each phase
 * alone. With 500, -200 and 0 W, the total grows by 300 Wh an hour but L1 by 500, so the phases
 * needn't add up to the total.
 */
const METER: Channels = {
  ActivePower: measured('W', 'Wirkleistung', situation => total(meteredPhases(situation))),
  ...perPhase('ActivePower', 'W', 'Wirkleistung', meteredPhases),
  Voltage: measured('mV', 'Spannung', situation => Math.round(total(voltages(situation)) / 3)),
  ...perPhase('Voltage', 'mV', 'Spannung', voltages),
  Current: measured('mA', 'Strom', situation => total(currents(situation))),
  ...perPhase('Current', 'mA', 'Strom', currents),
  // A meter counts what it measures as positive as production, also what the site buys or a consumer uses.
  ActiveProductionEnergy: counter('Wh', 'Energie in Zählrichtung', situation => Math.max(0, total(meteredPhases(situation)))),
  ...Object.fromEntries(
    [1, 2, 3].map(phase => [
      `ActiveProductionEnergyL${phase}`,
      counter('Wh', `Energie in Zählrichtung L${phase}`, situation => Math.max(0, meteredPhases(situation)[phase - 1])),
    ]),
  ),
  ActiveConsumptionEnergy: counter('Wh', 'Energie gegen die Zählrichtung', situation => Math.max(0, -total(meteredPhases(situation)))),
};

/** At the storage's connection: the battery's power, and the sun's that a hybrid storage passes on. */
function storagePower({ id, flows, implementing }: Situation): number {
  // Only the first hybrid storage passes the sun's power on; otherwise several of them would count
  // it more than once.
  return (flows.powers[id] ?? 0) + (implementing(NATURE.hybridStorage)[0] === id ? flows.productionDc : 0);
}

function deviceOf({ id, devices }: Situation) {
  return devices.find(candidate => candidate.id === id);
}

/**
 * Charging is negative, so a device with a power of 5000 W may go from -5000 to 5000 W. Without a
 * device, the capacity and the upper limits are null, but the allowed charge power is zero.
 */
const STORAGE: Channels = {
  Soc: measured('%', 'Ladezustand', ({ id, flows }) => flows.charge[id] ?? null),
  Capacity: measured('Wh', 'Kapazität', situation => deviceOf(situation)?.capacity ?? null),
  GridMode: choice('Netzmodus', { Undefined: 0, 'On-Grid': 1, 'Off-Grid': 2 }, ({ read }) => read('_sum/GridMode')),
  MaxApparentPower: measured('VA', 'Größte Scheinleistung', situation => deviceOf(situation)?.power ?? null),
  AllowedChargePower: measured('W', 'Erlaubte Ladeleistung', situation => -(deviceOf(situation)?.power ?? 0)),
  AllowedDischargePower: measured('W', 'Erlaubte Entladeleistung', situation => deviceOf(situation)?.power ?? null),
  ActivePower: measured('W', 'Wirkleistung', storagePower),
};

export const CHARGE_STATES = {
  Undefined: -1,
  Starting: 0,
  'Not ready for charging': 1,
  'Ready for charging': 2,
  Charging: 3,
  Error: 4,
  'Authorization rejected': 5,
  'Energy limit reached': 6,
  'Charging finished': 7,
};

const PLUGS = {
  Undefined: -1,
  Unplugged: 0,
  'Plugged on EVCS': 1,
  'Plugged on EVCS and locked': 3,
  'Plugged on EVCS and on EV': 5,
  'Plugged on EVCS and on EV and locked': 7,
};

function charge({ id, flows }: Situation): number {
  return flows.powers[id] ?? 0;
}

/**
 * The order of the checks decides: without a visiting car nothing else counts, and a car that
 * draws power is charging even if it has nearly reached its need or limit.
 */
function chargeState(situation: Situation): keyof typeof CHARGE_STATES {
  const { id, now, flows } = situation;
  const station = deviceOf(situation);
  const visit = station && visitAt(station, now);
  if (!visit) {
    return 'Not ready for charging';
  }
  if (charge(situation) > 0) {
    return 'Charging';
  }
  // One watt-hour of tolerance lets a session of 19999 Wh satisfy a need of 20000. A station
  // without a session has undefined here, which compares as false.
  const hasGot = (energy: number) => flows.sessions[id] >= energy - 1;
  if (hasGot(visit.need)) {
    return 'Charging finished';
  }
  // A limit of 0 or none at all becomes Infinity and is never reached.
  return hasGot(steeringAt(station, now).energyLimit || Infinity) ? 'Energy limit reached' : 'Ready for charging';
}

function phaseCount(situation: Situation): number {
  return deviceOf(situation)?.phases ?? 3;
}

/**
 * The smallest power is derived from a current in milliamperes: the default of 6000 on three
 * phases gives 18 times VOLTAGE. The power limit shown is the present power rounded to hundreds,
 * so 3680 W appears as 3700 W. Its access mode has to follow the spread to replace the one from
 * measured().
 */
const STATION: Channels = {
  ChargePower: measured('W', 'Ladeleistung', charge),
  Status: choice('Ladestatus', CHARGE_STATES, situation => CHARGE_STATES[chargeState(situation)]),
  Plug: choice('Stecker', PLUGS, ({ id, flows }) => (id in flows.sessions ? 7 : PLUGS.Unplugged)),
  Phases: measured('', 'Phasen', phaseCount),
  EnergySession: measured('Wh', 'Energie seit Ladebeginn', ({ id, flows }) => flows.sessions[id] ?? 0),
  MinimumHardwarePower: measured(
    'W',
    'Kleinste Ladeleistung',
    situation => (Number(situation.properties['minHwCurrent'] ?? 6000) / 1000) * VOLTAGE * phaseCount(situation),
  ),
  MaximumHardwarePower: measured('W', 'Größte Ladeleistung', situation => deviceOf(situation)?.power ?? null),
  MaximumPower: measured('W', 'Größte Leistung des Fahrzeugs', situation => deviceOf(situation)?.power ?? null),
  SetChargePowerLimit: {
    ...measured('W', 'Vorgegebene Ladeleistung', situation => Math.round(charge(situation) / 100) * 100),
    accessMode: 'RW',
  },
  Alias: measured('', 'Name', ({ properties }) => String(properties['alias'] ?? ''), 'STRING'),
  ActiveConsumptionEnergy: counter('Wh', 'Geladene Energie', charge),
};

const ALARMS: Channels = {
  ...alarm('MaintenanceDue', 'INFO', 'Eine Wartung ist fällig.'),
  ...alarm('ValueImplausible', 'WARNING', 'Ein Messwert ist nicht plausibel.'),
  ...alarm('CommunicationFailed', 'FAULT', 'Die Kommunikation mit dem Gerät ist gestört.'),
};

/**
 * The numbers rise with severity, because State takes the highest level among the active alarms:
 * an INFO together with a WARNING gives 2, and no alarm gives 0.
 */
export const STATES = { Ok: 0, Info: 1, Warning: 2, Fault: 3 };
const LEVELS = { INFO: STATES.Info, WARNING: STATES.Warning, FAULT: STATES.Fault };

/** What every component with a factory has. */
export const COMMON_CHANNELS: Channels = {
  State: choice('Zustand', STATES, ({ id, read }) =>
    Math.max(0, ...Object.entries(ALARMS).map(([channelId, { level }]) => (read(`${id}/${channelId}`) ? LEVELS[level!] : 0))),
  ),
  ...ALARMS,
};

/** The channels that each nature brings along; later ones of a component take the place of earlier ones. */
export const NATURE_CHANNELS: Record<string, Channels> = {
  [NATURE.meter]: METER,
  [NATURE.olderMeter]: METER,
  [NATURE.storage]: STORAGE,
  [NATURE.phaseStorage]: perPhase('ActivePower', 'W', 'Wirkleistung', situation => evenly(storagePower(situation))),
  [NATURE.hybridStorage]: {
    DcDischargePower: measured('W', 'Entladeleistung der Batterie', ({ id, flows }) => flows.powers[id] ?? null),
  },
  [NATURE.string]: {
    ActualPower: measured('W', 'Erzeugung', ({ id, flows }) => flows.powers[id] ?? null),
    Voltage: measured('mV', 'Spannung', ({ id, now }) => 380_000 + Math.round(20_000 * ripple(seedOf(id), now, 90_000))),
    Current: measured('mA', 'Strom', ({ id, flows }) => Math.round(((flows.powers[id] ?? 0) / 380) * 1000)),
    ActualEnergy: counter('Wh', 'Erzeugte Energie', ({ id, flows }) => flows.powers[id] ?? 0),
  },
  [NATURE.station]: STATION,
};
