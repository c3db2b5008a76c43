/*
 * Defines the sites that show something special and generates any number of ordinary ones. Most
 * plans are constants, built once at load time from shared components; the offline farm is made on
 * each call, as it depends on the current time. Some plans spread another plan and replace its
 * `record`. `FAMILY_HOME` is also the base of the `cards-500`, `edge-mode` and `hostile`
 * scenarios, so a change to it reaches them as well. The demo scenario calls `namedSites` first
 * and lets `ordinarySites` fill up the rest.
 */
import { HOUR } from '../../physics/calendar.ts';
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';

/**
 * Every `meter0` in this module is this one object, the generated sites included. A site that
 * needs another grid meter should get a new component instead of a change to this one.
 */
const GRID_METER = component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' });

/**
 * The union lets the compiler reject a misspelt `type`. A second meter of type `GRID` is allowed:
 * the workshop has `meter2` for its other connection.
 */
function meter(alias: string, type: 'GRID' | 'PRODUCTION' | 'CONSUMPTION_METERED') {
  return component('Meter.Socomec.Threephase', alias, { type });
}

/**
 * The name hides no type: in `alias: string` the word still means text, because TypeScript looks
 * up types and values separately.
 */
function string(alias: string) {
  return component('GoodWe.Charger.Two-String', alias);
}

/**
 * Shared like the grid meter. Power and capacity are not part of the component but stand in the
 * `sizes` of a plan under `ess0`, so one object can serve a home with a capacity of 13_200 and a
 * farm with 44_000.
 */
const HYBRID = component('Ess.Generic.ManagedSymmetric', 'Batteriespeicher');

/** A home with everything that a family may have: sun on three roofs, a storage, cars and a heat pump. */
export const FAMILY_HOME: EdgePlan = {
  habit: 'family',
  mean: 420,
  record: record('Familie Sommer', 'brana-10'),
  components: {
    ...BASE,
    meter0: GRID_METER,
    meter1: meter('Garagendach', 'PRODUCTION'),
    meter2: meter('Gartenhaus', 'PRODUCTION'),
    meter3: meter('Wärmepumpe', 'CONSUMPTION_METERED'),
    charger0: string('Süddach'),
    charger1: string('Westdach'),
    ess0: HYBRID,
    evcs0: component('Evcs.Keba.KeContact', 'Carport'),
    evcs1: component('Evcs.HardyBarth', 'Garage links'),
    evcs2: component('Evcs.HardyBarth', 'Garage rechts', { ip: '192.168.25.31' }),
    evcsCluster0: component('Evcs.Cluster.SelfConsumption', 'Garagen', { 'evcs.ids': ['evcs1', 'evcs2'] }),
    io0: component('IO.KMtronic', 'Relaisboard'),
    ctrlEvcs0: component('Controller.Evcs', 'Laderegelung Carport', { chargeMode: 'EXCESS_POWER', defaultChargeMinPower: 4140 }),
    ctrlEmergencyCapacityReserve0: component('Controller.Ess.EmergencyCapacityReserve', 'Notstromreserve'),
    ctrlPrepareBatteryExtension0: component('Controller.Ess.PrepareBatteryExtension', 'Batterieerweiterung'),
    ctrlEssLimiter14a0: component('Controller.Ess.Limiter14a', '§ 14a'),
    ctrlGridOptimizedCharge0: component('Controller.Ess.GridOptimizedCharge', 'Netzdienliche Beladung'),
    ctrlEssTimeOfUseTariff0: component('Controller.Ess.Time-Of-Use-Tariff', 'Dynamischer Stromtarif'),
    ctrlIoHeatPump0: component('Controller.Io.HeatPump.SgReady', 'Wärmepumpe'),
  },
  sizes: {
    charger0: { power: 5_600 },
    charger1: { power: 3_200, direction: 80 },
    meter1: { power: 2_400, direction: -30 },
    meter2: { power: 800 },
    meter3: { power: 2_600 },
    ess0: { power: 9_200, capacity: 13_200 },
  },
  commissioning: {
    emsType: 'wyr013',
    serialNumber: '012345670001',
    protocols: [{ id: '4711', createDate: '2024-03-12T15:20:00Z' }],
  },
};

/** A business with two storages, two connections to the grid, and a system to start and stop. */
const WORKSHOP: EdgePlan = {
  habit: 'workshop',
  mean: 14_000,
  record: record('Schreinerei Kern', 'Gravor L', { sumState: 'WARNING' }),
  components: {
    ...BASE,
    meter0: GRID_METER,
    meter1: meter('Halle 1', 'PRODUCTION'),
    meter2: meter('Netzanschluss Halle 2', 'GRID'),
    meter3: meter('Absauganlage', 'CONSUMPTION_METERED'),
    ess0: component('Ess.Generic.OffGrid', 'Speicher 1'),
    ess1: component('Ess.Generic.OffGrid', 'Speicher 2'),
    essCluster0: component('Ess.Cluster', 'Speicherverbund'),
    system0: component('System.Tirvane.Gravor.L', 'Gesamtsystem'),
    ctrlPeakShaving0: component('Controller.Symmetric.PeakShaving', 'Lastspitzenkappung', {
      peakShavingPower: 30_000,
      rechargePower: 15_000,
    }),
  },
  sizes: {
    meter1: { power: 60_000 },
    meter3: { power: 7_500 },
    ess0: { power: 46_000, capacity: 61_000 },
    ess1: { power: 23_000, capacity: 61_000 },
  },
  alarms: ['meter3/ValueImplausible'],
};

/** An older Edge, which tells its channels in the configuration. */
const OLDER_HOME: EdgePlan = {
  habit: 'family',
  mean: 350,
  record: record('Familie Berg', 'brana', { version: '2023.2.4', firstSetupProtocol: '2022-09-01' }),
  components: { ...BASE, meter0: GRID_METER, charger0: string('Dach'), ess0: HYBRID },
};

/**
 * A function and not a constant, so that the last message is equally old whenever the scenario
 * starts.
 */
function offlineFarm(now: number): EdgePlan {
  // 49 hours are two days and one hour: started on a Wednesday at 12:00 UTC, the last message
  // dates from Monday at 11:00. `now` has to be a valid time in milliseconds, since `toISOString`
  // throws on an invalid date.
  return {
    habit: 'farm',
    mean: 1_800,
    record: record('Hof Wiesengrund', 'brana-20', {
      isOnline: false,
      lastmessage: new Date(now - 49 * HOUR).toISOString(),
      sumState: 'FAULT',
    }),
    components: { ...BASE, meter0: GRID_METER, charger0: string('Scheune'), ess0: HYBRID },
    sizes: { charger0: { power: 18_000 }, ess0: { power: 20_000, capacity: 44_000 } },
  };
}

/**
 * Has no meter and no charger besides what `BASE` brings, so code that reads this site cannot
 * count on a `meter0`. The product type holds spaces and an `&`, which have to be escaped in a URL
 * or in markup. The alarm names its component before the slash, so it goes with the id `ess0`.
 */
const STORAGE_ONLY: EdgePlan = {
  habit: 'family',
  mean: 300,
  record: record('Ferienhaus am See', 'Brana 20 & 30', { sumState: 'INFO' }),
  components: { ...BASE, ess0: component('Ess.Generic.OffGrid', 'Speicher') },
  alarms: ['ess0/MaintenanceDue'],
};

/** One of each card, and a component in each state. */
export const SHOWROOM: EdgePlan = {
  habit: 'bakery',
  mean: 2_200,
  record: record('Bäckerei Morgenrot', 'Maxil 30-Serie', { version: '2025.2.2', sumState: 'FAULT' }),
  components: {
    ...BASE,
    meter0: GRID_METER,
    meter1: meter('Backstube', 'PRODUCTION'),
    meter2: meter('Kühlraum', 'CONSUMPTION_METERED'),
    charger0: string('Ladendach'),
    ess0: HYBRID,
    evcs0: component('Evcs.Keba.KeContact', 'Lieferwagen'),
    evcs1: component('Evcs.HardyBarth', 'Kundenparkplatz'),
    io0: component('IO.KMtronic', 'Relaisboard'),
    io1: component('IO.WAGO', 'Schaltschrank'),
    system0: component('System.Tirvane.Gravor.S', 'Gesamtsystem'),
    evcsCluster0: component('Evcs.Cluster.PeakShaving', 'Ladepark', { 'evcs.ids': ['evcs1', 'evcs0'] }),
    evcsCluster1: component('Evcs.Cluster.SelfConsumption', 'Ladepark Sonne', { 'evcs.ids': ['evcs0'] }),
    ctrlEvseSingle1: component('Evse.Controller.Single', 'Ladepunkt 1'),
    ctrlEvseSingle10: component('Evse.Controller.Single', 'Ladepunkt 10', { mode: 'MINIMUM' }),
    ctrlEvseCluster0: component('Evse.Controller.Cluster', 'Ladepunkte', { 'controllers.ids': ['ctrlEvseSingle1', 'ctrlEvseSingle10'] }),
    ctrlApiModbusTcp0: component('Controller.Api.ModbusTcp.ReadWrite', 'Modbus/TCP'),
    ctrlAsymmetricPeakShaving0: component('Controller.Asymmetric.PeakShaving', 'Phasengenaue Kappung'),
    ctrlSymmetricPeakShaving0: component('Controller.Symmetric.PeakShaving', 'Lastspitzenkappung'),
    ctrlTimeslotPeakshaving0: component('Controller.TimeslotPeakshaving', 'Kappung am Abend'),
    ctrlChannelThreshold0: component('Controller.ChannelThreshold', 'ctrlChannelThreshold0', { outputChannelAddress: 'io0/Relay3' }),
    ctrlChpSoc0: component('Controller.CHP.SoC', 'Blockheizkraftwerk', { outputChannelAddress: 'io1/DigitalOutputM1C1' }),
    ctrlDelayedSellToGrid0: component('Controller.Ess.DelayedSellToGrid', 'Verzögerte Einspeisung'),
    ctrlFixActivePower0: component('Controller.Ess.FixActivePower', 'Feste Leistung'),
    ctrlGridOptimizedCharge0: component('Controller.Ess.GridOptimizedCharge', 'Netzdienliche Beladung'),
    ctrlEssTimeOfUseTariff0: component('Controller.Ess.Time-Of-Use-Tariff', 'Dynamischer Stromtarif'),
    ctrlEssTimeOfUseTariffDischarge0: component('Controller.Ess.Time-Of-Use-Tariff.Discharge', 'Stromtarif, ältere Regelung', {
      mode: 'OFF',
    }),
    ctrlChannelSingleThreshold0: component('Controller.IO.ChannelSingleThreshold', 'Kältemaschine'),
    ctrlIoFixDigitalOutput0: component('Controller.Io.FixDigitalOutput', 'Leuchtreklame', { isOn: true }),
    ctrlIoHeatingElement0: component('Controller.IO.HeatingElement', 'Heizstab'),
    ctrlIoHeatingRoom0: component('Controller.IO.Heating.Room', 'Verkaufsraum'),
    ctrlIoHeatPump0: component('Controller.Io.HeatPump.SgReady', 'Wärmepumpe'),
    ctrlBalancing0: component('Controller.Symmetric.Balancing', 'Eigenverbrauch', { enabled: false }),
  },
  sizes: {
    meter1: { power: 9_800 },
    meter2: { power: 1_500 },
    charger0: { power: 14_000 },
    ess0: { power: 15_000, capacity: 28_000 },
    ctrlIoHeatingRoom0: { power: 900 },
  },
  alarms: ['ctrlIoHeatPump0/MaintenanceDue', 'meter2/ValueImplausible', 'evcs1/CommunicationFailed'],
};

/** All channels and factories in the configuration, and the youngest Edge of that kind. */
const LAST_OF_THE_OLDER: EdgePlan = {
  ...FAMILY_HOME,
  record: record('Familie Lindner', 'brana-15', { version: '2024.4.1' }),
};

/**
 * Habit, mean and components come from the older home, but `record` is replaced as a whole, so
 * neither its version nor its `firstSetupProtocol` carries over. The record is written out without
 * the helper and holds just these fields. Its version ends in `-SNAPSHOT`, so code that compares
 * versions meets more than numbers and dots.
 */
const DEVELOPMENT: EdgePlan = {
  ...OLDER_HOME,
  record: { comment: 'Teststand Werkstatt', producttype: 'brana-6', version: '2025.5.0-SNAPSHOT', isOnline: true, sumState: 'OK' },
};

/**
 * `version` is absent, not merely empty, and the one of the older home does not show through,
 * because the spread replaces `record` as a whole. Readers of a record must therefore expect
 * `undefined`.
 */
const WITHOUT_VERSION: EdgePlan = {
  ...OLDER_HOME,
  record: { comment: 'Altes Pumpenhaus', producttype: '', isOnline: true, sumState: 'OK' },
};

/** The sites that show something special. */
export function namedSites(now: number): Record<string, EdgePlan> {
  // The demo accounts refer to several of these ids, so a site cannot move to another id without a
  // change there. Just `edge3` uses `now`; the others are the same objects on each call and must
  // not be changed by whoever receives them.
  return {
    edge0: FAMILY_HOME,
    edge1: WORKSHOP,
    edge2: OLDER_HOME,
    edge3: offlineFarm(now),
    edge4: STORAGE_ONLY,
    edge5: SHOWROOM,
    edge6: LAST_OF_THE_OLDER,
    edge7: DEVELOPMENT,
    edge8: WITHOUT_VERSION,
  };
}

/**
 * The position matters: `Hof` stands at index 2, and `ordinarySites` gives the farm habit where
 * `index % 7` is 2. Moving it or changing the length of the list separates the name from the
 * habit.
 */
const KINDS = ['Familie', 'Familie', 'Hof', 'Familie', 'Gasthaus', 'Familie', 'Gärtnerei'];
/**
 * Thirteen names against seven kinds vary the pairs, yet a comment is not unique: indexes 1 and 14
 * both give `Familie Birke`. Tell sites apart by their id.
 */
const NAMES = ['Ahorn', 'Birke', 'Distel', 'Eiche', 'Fichte', 'Ginster', 'Hasel', 'Iris', 'Kiefer', 'Linde', 'Mohn', 'Nelke', 'Pappel'];
/**
 * Taken in turn, so every sixth site has the same product type.
 */
const PRODUCTS = ['brana-6', 'brana-10', 'brana-15', 'brana-20', 'brana-30', 'Maxil 50-Serie'];

/** Ordinary homes, as an installer has many of them. */
export function ordinarySites(count: number): Record<string, EdgePlan> {
  // Everything follows from the index, with no chance involved: the same count gives the same
  // sites, a larger one adds to the end, and 0 gives none. Index 9 becomes `edge109`, `Hof Linde`,
  // a farm as 9 % 7 is 2, with a mean of 300 + 25 * 9 = 525, the product `brana-20` and a charger
  // of 5_000, as 9 % 9 is 0. Means run from 300 to 550, charger power from 5_000 to 10_600.
  const sites = Array.from({ length: count }, (_, index): [string, EdgePlan] => [
    `edge${100 + index}`,
    {
      habit: index % 7 === 2 ? 'farm' : 'family',
      mean: 300 + 25 * (index % 11),
      record: record(`${KINDS[index % KINDS.length]} ${NAMES[index % NAMES.length]}`, PRODUCTS[index % PRODUCTS.length]),
      components: { ...BASE, meter0: GRID_METER, charger0: string('Dach'), ess0: HYBRID },
      sizes: { charger0: { power: 5_000 + 700 * (index % 9) } },
    },
  ]);
  // The tuple type on the callback above keeps this typed: without it the pairs would be plain
  // arrays, and `fromEntries` would return `any`.
  return Object.fromEntries(sites);
}
