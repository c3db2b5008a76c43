/*
 * Describes apps that set up a whole storage system at once, with fixed component ids such as ess0
 * and battery0. For the Brana models one list of inputs yields both the form fields and the
 * chargers, which keeps the property names on both sides equal. Maxil brings its own fields and
 * components; both ways end in system, which adds the check of the product type. The table and its
 * fields are built once on loading, while the components are made later from the filled form.
 */
import type { JsonObject } from '../../json.ts';
import type { ComponentRecord } from '../config.ts';
import { component } from '../plans.ts';
import type { AppDefinition } from './app.ts';

type Components = Record<string, ComponentRecord>;

/**
 * The entries of more come after the label and would replace it if they held a key of that name.
 */
function field(key: string, type: string, label: string, more: JsonObject = {}): JsonObject {
  return { key, type, templateOptions: { label, ...more } };
}

const yesOrNo = (key: string, label: string) => field(key, 'checkbox', label);
const figure = (key: string, label: string) => field(key, 'input', label, { type: 'number' });
/**
 * The values serve as their own labels, so the form shows them exactly as they are stored.
 */
const choice = (key: string, label: string, ...values: string[]) =>
  field(key, 'select', label, { options: values.map(value => ({ value, label: value })) });

const GRID_FIELDS = [
  choice('SAFETY_COUNTRY', 'Ländereinstellung', 'GERMANY', 'AUSTRIA', 'SWITZERLAND', 'SWEDEN', 'CZECH', 'HOLLAND', 'GREECE_MAINLAND'),
  choice('FEED_IN_TYPE', 'Begrenzung der Einspeisung', 'NO_LIMITATION', 'DYNAMIC_LIMITATION', 'EXTERNAL_LIMITATION'),
  figure('MAX_FEED_IN_POWER', 'Größte Einspeisung [W]'),
  yesOrNo('HAS_ESS_LIMITER_14A', 'Dimmung nach § 14a EnWG'),
];

const BRANA_FIELDS = [
  ...GRID_FIELDS,
  field('FEED_IN_SETTING', 'input', 'Blindleistung'),
  yesOrNo('NA_PROTECTION_ENABLED', 'Zentraler NA-Schutz'),
  yesOrNo('HAS_EMERGENCY_RESERVE', 'Notstrom'),
  yesOrNo('EMERGENCY_RESERVE_ENABLED', 'Notstromreserve einhalten'),
  figure('EMERGENCY_RESERVE_SOC', 'Notstromreserve [%]'),
  yesOrNo('SHADOW_MANAGEMENT_DISABLED', 'Schattenmanagement deaktivieren'),
];

const FIRST_GENERATION_FIELDS = [yesOrNo('RIPPLE_CONTROL_RECEIVER_ACTIV', 'Rundsteuerempfänger')];

const METER_FIELDS = [
  choice('GRID_METER_CATEGORY', 'Netzzähler', 'SMART_METER', 'COMMERCIAL_METER', 'INTEGRATED_METER'),
  figure('CT_RATIO_FIRST', 'Primärstrom der Wandler [A]'),
];

/** For each input of the inverter, the names of its two properties. */
type Inputs = [isUsed: string, alias: string][];

/**
 * Counts from 1 in the names although n starts at 0: strings(2) gives HAS_DC_PV1 with DC_PV1_ALIAS
 * and HAS_DC_PV2 with DC_PV2_ALIAS.
 */
const strings = (count: number): Inputs => Array.from({ length: count }, (_, n) => [`HAS_DC_PV${n + 1}`, `DC_PV${n + 1}_ALIAS`]);
/**
 * Same pairs with another naming, where the alias comes first: HAS_MPPT_1 goes with ALIAS_MPPT_1.
 */
const trackers = (count: number): Inputs => Array.from({ length: count }, (_, n) => [`HAS_MPPT_${n + 1}`, `ALIAS_MPPT_${n + 1}`]);

function controllers(properties: JsonObject): Components {
  // Only the dynamic limitation switches the limit on. With 7000 in MAX_FEED_IN_POWER it gives a
  // limit of 7000; under either other choice the same entry is ignored and 0 is set.
  const isLimited = properties['FEED_IN_TYPE'] === 'DYNAMIC_LIMITATION';
  return {
    ...(properties['HAS_ESS_LIMITER_14A'] === true && { ctrlEssLimiter14a0: component('Controller.Ess.Limiter14a', 'Dimmung nach § 14a') }),
    ctrlGridOptimizedCharge0: component('Controller.Ess.GridOptimizedCharge', 'Netzdienliche Beladung', {
      sellToGridLimitEnabled: isLimited,
      maximumSellToGridPower: isLimited ? Number(properties['MAX_FEED_IN_POWER']) : 0,
    }),
    ctrlBalancing0: component('Controller.Symmetric.Balancing', 'Eigenverbrauchsoptimierung'),
    ctrlPrepareBatteryExtension0: component('Controller.Ess.PrepareBatteryExtension', 'Batterieerweiterung'),
  };
}

function branaComponents(properties: JsonObject, inputs: Inputs): Components {
  // The index counts unused inputs too, so a charger's id tells its input: if only the second is
  // used, the result is charger1, called "PV 2" unless it has an alias. flatMap removes one level
  // of brackets, which leaves the pairs of id and component that Object.fromEntries needs below.
  const chargers = inputs.flatMap(([isUsed, alias], index) =>
    properties[isUsed] ? [[`charger${index}`, component('GoodWe.Charger.Two-String', String(properties[alias] ?? `PV ${index + 1}`))]] : [],
  );
  // Prepared in any case, but added below only if HAS_EMERGENCY_RESERVE is true. Without an entry
  // for the reserve, 5 percent is set.
  const reserve = component('Controller.Ess.EmergencyCapacityReserve', 'Notstromreserve', {
    isReserveSocEnabled: properties['EMERGENCY_RESERVE_ENABLED'] === true,
    reserveSoc: Number(properties['EMERGENCY_RESERVE_SOC'] ?? 5),
  });
  // The answers are turned into the words that the inverter's properties use. Shadow management is
  // asked the other way round: a tick, or true, means DISABLE, and a missing answer means ENABLE.
  return {
    modbus0: component('Bridge.Modbus.Serial', 'Interne Schnittstelle'),
    meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' }),
    battery0: component('Battery.Tirvane.Brana', 'Batterie'),
    batteryInverter0: component('GoodWe.BatteryInverter', 'Batterie-Wechselrichter', {
      safetyCountry: properties['SAFETY_COUNTRY'] ?? 'GERMANY',
      feedInSetting: properties['FEED_IN_SETTING'] ?? 'UNDEFINED',
      backupEnable: properties['HAS_EMERGENCY_RESERVE'] ? 'ENABLE' : 'DISABLE',
      mpptForShadowEnable: properties['SHADOW_MANAGEMENT_DISABLED'] ? 'DISABLE' : 'ENABLE',
    }),
    ess0: component('Ess.Generic.ManagedSymmetric', 'Speichersystem'),
    ...Object.fromEntries(chargers),
    ...(properties['HAS_EMERGENCY_RESERVE'] === true && { ctrlEmergencyCapacityReserve0: reserve }),
    ctrlEssSurplusFeedToGrid0: component('Controller.Ess.Hybrid.Surplus-Feed-To-Grid', 'Überschusseinspeisung'),
    ...controllers(properties),
  };
}

/** An Edge that is fresh from the factory takes any system. Once it is commissioned, it is known what stands there. */
function system(
  name: string,
  producttype: string,
  fields: JsonObject[],
  components: (properties: JsonObject) => Components,
): AppDefinition {
  return {
    name,
    categories: ['INTEGRATED_SYSTEM'],
    cardinality: 'SINGLE_IN_CATEGORY',
    // Each call hands out the same array, and the objects of GRID_FIELDS are shared between
    // systems as well. Whoever wants to alter a field for one Edge has to copy it first.
    fields: () => fields,
    // A setup password lets any system through. Otherwise the product type must be equal to the
    // letter, so "brana" does not cover "brana-6", unlike the pattern in the shop.
    misfits: ({ commissioning, record }) =>
      commissioning.setupPassword || record.producttype === producttype ? [] : [`Nur für ein Speichersystem <b>${name}</b>.`],
    components: ({ properties }) => components(properties),
  };
}

/**
 * ownFields replaces the meter questions instead of adding to them: a model that passes its own
 * list no longer asks for the grid meter category or the transformer current.
 */
function brana(name: string, producttype: string, inputs: Inputs, ownFields = METER_FIELDS): AppDefinition {
  // Two fields for each input, so strings(3) adds six. Their keys are the ones branaComponents
  // reads, because both get the same inputs.
  const inputFields = inputs.flatMap(([isUsed, alias], index) => [
    yesOrNo(isUsed, `MPPT ${index + 1} belegt`),
    field(alias, 'input', `MPPT ${index + 1}: Bezeichnung`),
  ]);
  return system(name, producttype, [...BRANA_FIELDS, ...ownFields, ...inputFields], properties => branaComponents(properties, inputs));
}

/** The apps with which whole storage systems are commissioned. */
export const STORAGE_SYSTEM_APPS: Record<string, AppDefinition> = {
  'App.TIRVANE.Brana': brana('Tirvane Brana 10', 'brana', strings(2), FIRST_GENERATION_FIELDS),
  'App.TIRVANE.Brana6': brana('Tirvane Brana 6', 'brana-6', strings(2)),
  'App.TIRVANE.Brana10.Gen2': brana('Tirvane Brana 10 (Gen 2)', 'brana-10', strings(3)),
  'App.TIRVANE.Brana15': brana('Tirvane Brana 15', 'brana-15', strings(3)),
  'App.TIRVANE.Brana.20': brana('Tirvane Brana 20', 'brana-20', trackers(2)),
  'App.TIRVANE.Brana.30': brana('Tirvane Brana 30', 'brana-30', trackers(3)),
  'App.TIRVANE.Maxil.92': system(
    'Tirvane Maxil 92',
    'maxil-92',
    [...GRID_FIELDS, choice('BATTERY_TARGET', 'Batterie', 'AUTO', 'START')],
    properties => ({
      modbus0: component('Bridge.Modbus.Serial', 'Interne Schnittstelle'),
      modbus1: component('Bridge.Modbus.Tcp', 'Kommunikation mit dem Wechselrichter', { ip: '172.16.0.100' }),
      meter0: component('Meter.KDK.2PUCT', 'Netzzähler', { type: 'GRID' }),
      battery0: component('Battery.Tirvane.Brana', 'Batterie', { startStop: properties['BATTERY_TARGET'] ?? 'AUTO' }),
      batteryInverter0: component('Battery-Inverter.Kaco.BlueplanetGridsave', 'Batterie-Wechselrichter', { 'modbus.id': 'modbus1' }),
      ess0: component('Ess.Generic.ManagedSymmetric', 'Speichersystem'),
      ...controllers(properties),
    }),
  ),
};
