/*
 * Plans three sites that differ in what they can measure, and one owner for all three. The first
 * has production, metered consumption, storage and charging side by side; the second has no
 * storage, and the third adds no meter to `BASE`. Keys in `sizes` are component ids, so a renamed
 * component needs its size renamed as well.
 */
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';
import { account, on } from './accounts.ts';

/**
 * One factory serves every purpose: `type` alone tells a grid meter from a production or a
 * consumption meter.
 */
const meter = (alias: string, type: string) => component('Meter.Socomec.Threephase', alias, { type });
/**
 * A value named `string` does not hide the type `string`, as TypeScript keeps the two apart;
 * `alias: string` still means text.
 */
const string = (alias: string) => component('GoodWe.Charger.Two-String', alias);

/** Something for every chart. Each month the grid fails on the 11th, and the recording on the 12th and on the 20th. */
const ESTATE: EdgePlan = {
  habit: 'farm',
  mean: 1_100,
  record: record('Gut Lindenhof', 'brana-30', { firstSetupProtocol: '2023-10-09' }),
  components: {
    ...BASE,
    meter0: meter('Hausanschluss', 'GRID'),
    meter1: meter('Scheunendach', 'PRODUCTION'),
    meter2: meter('Milchkühlung', 'CONSUMPTION_METERED'),
    meter3: component('Meter.Eastron.SinglePhase', 'Balkonmodul', { type: 'PRODUCTION' }),
    charger0: string('Stall Ost'),
    charger1: string('Stall West'),
    ess0: component('Ess.Generic.ManagedSymmetric', 'Speicher Haus'),
    ess1: component('Ess.Generic.OffGrid', 'Speicher Stall'),
    essCluster0: component('Ess.Cluster', 'Speicherverbund'),
    evcs0: component('Evcs.HardyBarth', 'Hoflader'),
    evcs1: component('Evcs.Keba.KeContact', 'Gästeparkplatz'),
    ctrlEmergencyCapacityReserve0: component('Controller.Ess.EmergencyCapacityReserve', 'Notstromreserve'),
    ctrlEssLimiter14a0: component('Controller.Ess.Limiter14a', '§ 14a'),
  },
  sizes: {
    meter1: { power: 7_000 },
    meter3: { power: 800 },
    charger0: { power: 5_000, direction: -80 },
    charger1: { power: 5_000, direction: 80 },
    ess0: { power: 10_000, capacity: 22_000 },
    ess1: { power: 6_000, capacity: 14_000 },
  },
  outages: [{ dayOfMonth: 11, from: 1, to: 2.5 }],
  gaps: [
    { dayOfMonth: 12, from: 10, to: 12 },
    { dayOfMonth: 20, from: 0, to: 24 },
  ],
};

/** No storage, no day of commissioning, and a version in which all charging stations still tell a `ChargePower` of their own. */
const WITHOUT_STORAGE: EdgePlan = {
  habit: 'family',
  mean: 380,
  record: record('Familie Klee', 'brana', { version: '2024.9.10', firstSetupProtocol: undefined }),
  components: {
    ...BASE,
    meter0: meter('Netzzähler', 'GRID'),
    meter1: meter('Dach', 'PRODUCTION'),
    evcs0: component('Evcs.Keba.KeContact', 'Carport'),
  },
};

/**
 * The other two plans have a `meter0` of type `GRID`. Here a charger and a storage stand alone, so
 * adding a meter would take away what sets this site apart.
 */
const WITHOUT_METER: EdgePlan = {
  habit: 'family',
  mean: 150,
  record: record('Berghütte Gams', 'brana-6'),
  components: { ...BASE, charger0: string('Hüttendach'), ess0: component('Ess.Generic.ManagedSymmetric', 'Speicher') },
};

/**
 * The ids must not occur in another site module, since the demo scenario merges them all into one
 * object.
 */
export const HISTORY_SITES: Record<string, EdgePlan> = { edge10: ESTATE, edge11: WITHOUT_STORAGE, edge12: WITHOUT_METER };

/**
 * Reads its Edge ids from the keys above, so a site added there belongs to this owner at once. It
 * has to stay below `HISTORY_SITES`: a `const` that is read before its own line has run throws.
 */
export const HISTORY_USERS = {
  'history@example.com': account('Hanna Linde', 'owner', on('owner', ...Object.keys(HISTORY_SITES))),
};
