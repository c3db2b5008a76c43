/*
 * Assembles a small world of two accounts and one site, with helpers that fill in what accounts,
 * components and records have in common. Ids tie the parts together: the owner's edge0 is the key
 * of the site, and the keys in sizes are component ids.
 */
import type { JsonObject } from '../json.ts';
import type { ComponentRecord, EdgeRecord } from './edge.ts';
import type { Account, Scenario } from './world.ts';

/** The password of every account in the simulated world. */
export const PASSWORD = 'demo';

/**
 * Splits the name at spaces: "Ada Admin" gives Ada and Admin, and further words would all join the
 * last name.
 */
function account(name: string, globalRole: Account['globalRole'], edges: Account['edges'], more: Partial<Account> = {}): Account {
  const [firstname, ...rest] = name.split(' ');
  const information: JsonObject = {
    firstname,
    lastname: rest.join(' '),
    email: '',
    phone: '+49 30 5550123',
    address: { street: 'Sonnenweg 4', zip: '10115', city: 'Berlin', country: 'de' },
  };
  // more comes last and replaces whole entries, so an information object given there takes the
  // place of the one built above.
  return { password: PASSWORD, name, globalRole, language: 'DE', settings: { theme: 'light' }, edges, information, ...more };
}

/**
 * The alias is stored twice, in the record and among the properties. Properties given by the
 * caller win, so enabled: false is possible.
 */
function component(factoryId: string, alias: string, properties: JsonObject = {}): ComponentRecord {
  return { factoryId, alias, properties: { enabled: true, alias, ...properties } };
}

/**
 * These objects are shared by each scenario that demo returns. Edge clones its planned components,
 * so changes to one site do not reach them.
 */
const SINGLETONS: Record<string, ComponentRecord> = {
  _sum: component('', 'Core.Sum'),
  _meta: component('', 'Core.Meta', { currency: 'EUR', isEssChargeFromGridAllowed: true }),
  _componentManager: component('', 'Core.ComponentManager'),
  _host: component('', 'Core.Host'),
  _appManager: component('', 'Core.AppManager'),
};

function record(comment: string, producttype: string, more: Partial<EdgeRecord> = {}): EdgeRecord {
  return {
    comment,
    producttype,
    version: '2025.4.1',
    isOnline: true,
    lastmessage: '',
    sumState: 'OK',
    firstSetupProtocol: '2023-04-12',
    ...more,
  };
}

/**
 * Devices without an entry in sizes, such as ess0 here, keep the usual size of their kind.
 */
export function demo(): Scenario {
  return {
    users: {
      'admin@example.com': account('Ada Admin', 'admin', {}),
      'owner@example.com': account('Olga Eigner', 'owner', { edge0: 'owner' }),
    },
    edges: {
      edge0: {
        habit: 'family',
        mean: 420,
        record: record('Familie Sommer', 'Brana 10'),
        components: {
          ...SINGLETONS,
          meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' }),
          meter1: component('Meter.Socomec.Threephase', 'Garagendach', { type: 'PRODUCTION' }),
          charger0: component('GoodWe.Charger.Two-String', 'Süddach'),
          charger1: component('GoodWe.Charger.Two-String', 'Westdach'),
          ess0: component('Ess.Generic.ManagedSymmetric', 'Batteriespeicher'),
        },
        sizes: { charger1: { direction: 80, power: 3_200 }, charger0: { power: 5_600 }, meter1: { power: 2_400 } },
      },
    },
  };
}
