/*
 * Defines the channels of the two components that have no factory: the sums over the site and its
 * settings. Powers come from the flows of the moment, limits from the power of the devices, and
 * counters take one direction of a signed flow, so that buying and selling, or charging and
 * discharging, never cancel out. Positive means bought from the grid or discharged. Some channels
 * read others instead: the State of the sum is the highest State of the other components, leaving
 * itself out so that it doesn't ask for its own value, and the off-grid stopwatch runs on the
 * GridMode next to it.
 */
import { phasesOf } from '../physics/phases.ts';
import type { Device } from '../physics/site.ts';
import { type Channels, choice, counter, measured, perPhase, type Situation, stopwatch } from './channels.ts';
import { STATES } from './natures.ts';

/**
 * Adds the power of the devices of these kinds, rather than picking the largest: two stations with
 * 11_000 and 22_000 give 33_000. Without a matching device it is 0.
 */
function greatest(devices: Device[], ...kinds: Device['kind'][]): number {
  return devices.filter(({ kind }) => kinds.includes(kind)).reduce((sum, { power }) => sum + power, 0);
}

/** The site's state of charge: the storages' by their size. */
function stateOfCharge({ devices, flows }: Situation): number | null {
  const storages = devices.filter(({ kind }) => kind === 'storage');
  // Each storage needs a capacity. If one had none, the sum would be NaN, which counts as false
  // below, and the whole site would show null.
  const capacity = storages.reduce((sum, storage) => sum + storage.capacity!, 0);
  // Weighs each charge by capacity: 50 % of 10_000 and 90 % of 30_000 give 80 %, not the plain
  // mean of 70 %. The capacity inside the callback is that of one storage, the divisor that of
  // all. No storage means null, which also avoids dividing by zero.
  return capacity ? Math.round(storages.reduce((sum, { id, capacity }) => sum + flows.charge[id] * capacity!, 0) / capacity) : null;
}

/**
 * The least span of the grid's limits in both directions. Larger devices widen it: panels with
 * 30_000 lower the minimum to -30_000, while panels with 10_000 leave it at -17_000.
 */
const CONNECTION_POWER = 17_000;

/** The site as a whole: sums over its components. */
const SUM: Channels = {
  State: choice('Zustand', STATES, ({ componentIds, read }) =>
    Math.max(0, ...componentIds.filter(id => id !== '_sum').map(id => Number(read(`${id}/State`) ?? 0))),
  ),
  GridMode: choice('Netzmodus', { Undefined: 0, 'On-Grid': 1, 'Off-Grid': 2 }, ({ flows }) => (flows.isOffGrid ? 2 : 1)),
  GridModeOffGridTime: stopwatch('Dauer des Inselbetriebs', ({ read }) => read('_sum/GridMode') === 2),

  EssSoc: measured('%', 'Ladezustand', stateOfCharge),
  EssActivePower: measured('W', 'Speicherleistung', ({ flows, devices }) =>
    devices.some(({ kind }) => kind === 'storage') ? flows.discharge + flows.productionDc : null,
  ),
  ...perPhase('EssActivePower', 'W', 'Speicherleistung', ({ flows, devices }) => phasesOf(flows, devices).storage),
  EssDischargePower: measured('W', 'Entladeleistung der Batterien', ({ flows }) => flows.discharge),
  EssMaxApparentPower: measured('VA', 'Größte Scheinleistung', ({ devices }) => greatest(devices, 'storage')),
  EssMinDischargePower: measured('W', 'Größte Ladeleistung', ({ devices }) => -greatest(devices, 'storage')),
  EssMaxDischargePower: measured('W', 'Größte Entladeleistung', ({ devices }) => greatest(devices, 'storage')),
  EssDcChargeEnergy: counter('Wh', 'In die Batterien geladene Energie', ({ flows }) => Math.max(0, -flows.discharge)),
  EssDcDischargeEnergy: counter('Wh', 'Aus den Batterien entladene Energie', ({ flows }) => Math.max(0, flows.discharge)),

  GridActivePower: measured('W', 'Netzleistung', ({ flows }) => flows.grid),
  ...perPhase('GridActivePower', 'W', 'Netzleistung', ({ flows, devices }) => phasesOf(flows, devices).grid),
  GridMinActivePower: measured(
    'W',
    'Größte Einspeisung',
    ({ devices }) => -Math.max(CONNECTION_POWER, greatest(devices, 'panels', 'string')),
  ),
  GridMaxActivePower: measured('W', 'Größter Bezug', ({ devices }) => Math.max(CONNECTION_POWER, greatest(devices, 'consumer', 'station'))),
  GridBuyActiveEnergy: counter('Wh', 'Bezogene Energie', ({ flows }) => Math.max(0, flows.grid)),
  GridSellActiveEnergy: counter('Wh', 'Eingespeiste Energie', ({ flows }) => Math.max(0, -flows.grid)),

  ProductionActivePower: measured('W', 'Erzeugung', ({ flows }) => flows.productionAc + flows.productionDc),
  ProductionAcActivePower: measured('W', 'Erzeugung AC', ({ flows }) => flows.productionAc),
  ...perPhase('ProductionAcActivePower', 'W', 'Erzeugung AC', ({ flows, devices }) => phasesOf(flows, devices).production),
  ProductionDcActualPower: measured('W', 'Erzeugung DC', ({ flows }) => flows.productionDc),
  ProductionMaxActivePower: measured('W', 'Größte Erzeugung', ({ devices }) => greatest(devices, 'panels', 'string')),
  ProductionActiveEnergy: counter('Wh', 'Erzeugte Energie', ({ flows }) => flows.productionAc + flows.productionDc),
  ProductionDcActiveEnergy: counter('Wh', 'Erzeugte Energie DC', ({ flows }) => flows.productionDc),

  ConsumptionActivePower: measured('W', 'Verbrauch', ({ flows }) => flows.consumption),
  ...perPhase('ConsumptionActivePower', 'W', 'Verbrauch', ({ flows, devices }) => phasesOf(flows, devices).consumption),
  ConsumptionMaxActivePower: measured('W', 'Größter Verbrauch', ({ devices }) => 8_000 + greatest(devices, 'consumer', 'station')),
  ConsumptionActiveEnergy: counter('Wh', 'Verbrauchte Energie', ({ flows }) => flows.consumption),
};

/** Components that every Edge has exactly once. They have no factory. */
export const SINGLETON_CHANNELS: Record<string, Channels> = {
  _sum: SUM,
  _meta: {
    State: choice('Zustand', STATES, () => STATES.Ok),
    IsEssChargeFromGridAllowed: measured(
      '',
      'Laden aus dem Netz erlaubt',
      ({ read }) => read('_meta/_PropertyIsEssChargeFromGridAllowed'),
      'BOOLEAN',
    ),
  },
};
