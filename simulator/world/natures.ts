import { evenly, phasesOf, type Phases } from '../physics/phases.ts';
import { ripple, seedOf } from '../physics/ripple.ts';
import { type Channels, counter, measured, perPhase, type Situation } from './channels.ts';

export const NATURE = {
  meter: 'io.ardenix.edge.meter.api.ElectricityMeter',
  olderMeter: 'io.ardenix.edge.meter.api.SymmetricMeter',
  storage: 'io.ardenix.edge.ess.api.SymmetricEss',
  phaseStorage: 'io.ardenix.edge.ess.api.AsymmetricEss',
  hybridStorage: 'io.ardenix.edge.ess.api.HybridEss',
  storageCluster: 'io.ardenix.edge.ess.api.MetaEss',
  string: 'io.ardenix.edge.ess.dccharger.api.EssDcCharger',
  pvInverter: 'io.ardenix.edge.pvinverter.api.ManagedSymmetricPvInverter',
  battery: 'io.ardenix.edge.battery.api.Battery',
  batteryInverter: 'io.ardenix.edge.batteryinverter.api.ManagedSymmetricBatteryInverter',
  station: 'io.ardenix.edge.evcs.api.Evcs',
  stationCluster: 'io.ardenix.edge.evcs.api.MetaEvcs',
  olderStation: 'io.ardenix.edge.evcs.api.DeprecatedEvcs',
  chargePoint: 'io.ardenix.edge.evse.api.chargepoint.EvseChargePoint',
  vehicle: 'io.ardenix.edge.evse.api.electricvehicle.EvseElectricVehicle',
  output: 'io.ardenix.edge.io.api.DigitalOutput',
  input: 'io.ardenix.edge.io.api.DigitalInput',
  thermometer: 'io.ardenix.edge.thermometer.api.Thermometer',
  timedata: 'io.ardenix.edge.timedata.api.Timedata',
  predictor: 'io.ardenix.edge.predictor.api.oneday.Predictor24Hours',
  scheduler: 'io.ardenix.edge.scheduler.api.Scheduler',
  controller: 'io.ardenix.edge.controller.api.Controller',
  thresholdController: 'io.ardenix.impl.controller.channelthreshold.ChannelThresholdController',
} as const;

/** What a meter measures, on each phase. Several grid meters share the connection: the first carries most of it. */
function meteredPhases({ id, flows, devices, gridMeters }: Situation): Phases {
  if (!gridMeters.includes(id)) {
    return evenly(flows.powers[id] ?? 0);
  }
  const { grid } = phasesOf(flows, devices);
  const others = grid.map(power => Math.round(power / (2 * gridMeters.length))) as Phases;
  return id === gridMeters[0] ? (grid.map((power, phase) => power - others[phase] * (gridMeters.length - 1)) as Phases) : others;
}

function total(phases: Phases): number {
  return phases[0] + phases[1] + phases[2];
}

/** Millivolts of the three phases. */
function voltages({ id, flows }: Situation): Phases {
  return [0, 1, 2].map(phase => 231_000 + Math.round(2_500 * ripple(seedOf(id) + phase, flows.at, 60_000))) as Phases;
}

/** Milliamperes of the three phases. */
function currents(situation: Situation): Phases {
  const volts = voltages(situation);
  return meteredPhases(situation).map((power, phase) => Math.round((power / volts[phase]) * 1_000_000)) as Phases;
}

const METER: Channels = {
  ActivePower: measured('W', 'Wirkleistung', situation => total(meteredPhases(situation))),
  ...perPhase('ActivePower', 'W', 'Wirkleistung', meteredPhases),
  Voltage: measured('mV', 'Spannung', situation => Math.round(total(voltages(situation)) / 3)),
  ...perPhase('Voltage', 'mV', 'Spannung', voltages),
  Current: measured('mA', 'Strom', situation => total(currents(situation))),
  ...perPhase('Current', 'mA', 'Strom', currents),
  // Seen from the meter: energy towards the site counts as production.
  ActiveProductionEnergy: counter('Wh', 'Erzeugte oder bezogene Energie', situation => Math.max(0, total(meteredPhases(situation)))),
  ActiveConsumptionEnergy: counter('Wh', 'Verbrauchte oder eingespeiste Energie', situation =>
    Math.max(0, -total(meteredPhases(situation))),
  ),
};

/** At the storage's connection: the battery's power, and the sun's that a hybrid storage passes on. */
function storagePower({ id, flows, devices, implementing }: Situation): number {
  const isHybrid = implementing(NATURE.hybridStorage)[0] === id;
  return (flows.powers[id] ?? 0) + (isHybrid && devices.some(({ kind }) => kind === 'string') ? flows.productionDc : 0);
}

function sizeOf({ id, devices }: Situation): { power: number; capacity: number } {
  const device = devices.find(candidate => candidate.id === id);
  return { power: device?.power ?? 0, capacity: device?.capacity ?? 0 };
}

const STORAGE: Channels = {
  Soc: measured('%', 'Ladezustand', ({ id, flows }) => flows.charge[id] ?? null),
  Capacity: measured('Wh', 'Kapazität', situation => sizeOf(situation).capacity),
  MaxApparentPower: measured('VA', 'Größte Scheinleistung', situation => sizeOf(situation).power),
  AllowedChargePower: measured('W', 'Erlaubte Ladeleistung', situation => -sizeOf(situation).power),
  AllowedDischargePower: measured('W', 'Erlaubte Entladeleistung', situation => sizeOf(situation).power),
  ActivePower: measured('W', 'Wirkleistung', storagePower),
  ActiveChargeEnergy: counter('Wh', 'Geladene Energie', situation => Math.max(0, -storagePower(situation))),
  ActiveDischargeEnergy: counter('Wh', 'Entladene Energie', situation => Math.max(0, storagePower(situation))),
};

/** The channels that each nature brings along. */
export const NATURE_CHANNELS: Record<string, Channels> = {
  [NATURE.meter]: METER,
  [NATURE.olderMeter]: METER,
  [NATURE.storage]: STORAGE,
  [NATURE.phaseStorage]: perPhase('ActivePower', 'W', 'Wirkleistung', situation => evenly(storagePower(situation))),
  [NATURE.hybridStorage]: {
    DcDischargePower: measured('W', 'Entladeleistung der Batterie', ({ id, flows }) => flows.powers[id] ?? null),
    DcChargeEnergy: counter('Wh', 'In die Batterie geladene Energie', ({ id, flows }) => Math.max(0, -(flows.powers[id] ?? 0))),
    DcDischargeEnergy: counter('Wh', 'Aus der Batterie entladene Energie', ({ id, flows }) => Math.max(0, flows.powers[id] ?? 0)),
  },
  [NATURE.string]: {
    ActualPower: measured('W', 'Erzeugung', ({ id, flows }) => flows.powers[id] ?? null),
    Voltage: measured('mV', 'Spannung', ({ id, flows }) => 380_000 + Math.round(20_000 * ripple(seedOf(id), flows.at, 90_000))),
    Current: measured('mA', 'Strom', ({ id, flows }) => Math.round(((flows.powers[id] ?? 0) / 380) * 1000)),
    ActualEnergy: counter('Wh', 'Erzeugte Energie', ({ id, flows }) => flows.powers[id] ?? 0),
  },
};
