/*
 * Plans Edges that carry a setup password and wait for their commissioning. `CORE` keeps those
 * entries of `BASE` whose id starts with `_`, and `timedata0`; `record` supplies the usual record,
 * and `fresh` joins the two with the commissioning data. Single entries then replace what differs,
 * such as rack, sizes or components. Since the filter drops `scheduler0`, `edge82` has to put it
 * back by hand.
 */
import type { EdgePlan, EdgeRecord } from '../edge.ts';
import { BASE, component } from '../plans.ts';

/** An Edge as it leaves the factory knows nothing of any device. */
const CORE = Object.fromEntries(Object.entries(BASE).filter(([id]) => id.startsWith('_') || id === 'timedata0'));

/**
 * Spread into `more`, this replaces the household habit and mean that `fresh` sets. `as const`
 * keeps `habit` the literal `'workshop'` instead of any `string`.
 */
const BUSINESS = { habit: 'workshop', mean: 6_000, sizes: { ess0: { power: 30_000, capacity: 60_000 } } } as const;

/**
 * `more` comes last, so `isOnline: false` or an older version wins over the defaults. No
 * `firstSetupProtocol` is set here, and none of the entries below adds one.
 */
function record(comment: string, producttype: string, more: Partial<EdgeRecord> = {}): EdgeRecord {
  return { comment, producttype, version: '2025.4.1', isOnline: true, sumState: 'OK', ...more };
}

/**
 * Fields in `more` replace the defaults whole, without merging. An entry with `components` of its
 * own must therefore bring the core along, as `edge82` does by spreading `CORE`, while `edge87`
 * passes `CORE` without `_appManager`. The entries that give no components share the one `CORE`
 * object.
 */
function fresh(record: EdgeRecord, commissioning: EdgePlan['commissioning'], more: Partial<EdgePlan> = {}): EdgePlan {
  return { habit: 'family', mean: 400, record, components: CORE, commissioning, ...more };
}

/** Delivered and connected, waiting for an installer who has the key from their label. */
export const FRESH_SITES: Record<string, EdgePlan> = {
  edge80: fresh(
    record('Neue Brana mit zwei Türmen', 'brana-10'),
    { setupPassword: 'BRAN-BRAN-BRAN-BRAN', serialNumber: 'KEF123456780', emsType: 'wyr013' },
    { rack: { towers: 2, modules: 5 } },
  ),
  edge81: fresh(
    record('Neue Brana 30 mit fünf Türmen', 'brana-30'),
    { setupPassword: 'TURM-TURM-TURM-TURM', serialNumber: 'KEF123456781', emsType: 'wyr013' },
    { rack: { towers: 5, modules: 6 }, sizes: { ess0: { power: 30_000, capacity: 84_000 } } },
  ),
  edge82: fresh(
    record('Brana 10 mit Resten einer Konfiguration', 'brana'),
    { setupPassword: 'ALTE-ALTE-ALTE-ALTE', serialNumber: 'KEF123456782', emsType: 'wqa011' },
    {
      components: {
        ...CORE,
        scheduler0: BASE['scheduler0'],
        meter0: component('GoodWe.Grid-Meter', 'Netzzähler'),
        ess0: component('Ess.Generic.ManagedSymmetric', 'Speichersystem'),
      },
    },
  ),
  edge83: fresh(
    record('Neue Maxil 30', 'Maxil 30-Serie'),
    { setupPassword: 'MX30-MX30-MX30-MX30' },
    { ...BUSINESS, rack: { towers: 2, modules: 9 } },
  ),
  edge84: fresh(
    record('Neue Maxil 50', 'Maxil 50-Serie'),
    { setupPassword: 'MX50-MX50-MX50-MX50' },
    { ...BUSINESS, rack: { towers: 1, modules: 20 } },
  ),
  edge85: fresh(
    record('Neue Maxil 92', 'maxil-92'),
    { setupPassword: 'MX92-MX92-MX92-MX92', serialNumber: 'KEF123456785', emsType: 'wyr013' },
    { ...BUSINESS, rack: { towers: 2, modules: 15 } },
  ),
  edge86: fresh(record('Neue Brana ohne Verbindung', 'brana-10', { isOnline: false }), {
    setupPassword: 'OFFL-OFFL-OFFL-OFFL',
    emsType: 'wyr013',
  }),
  edge87: fresh(
    record('Maxil 30 mit alter Software', 'Maxil 30-Serie', { version: '2021.9.1' }),
    { setupPassword: 'V202-V202-V202-V202' },
    {
      ...BUSINESS,
      rack: { towers: 1, modules: 9 },
      components: Object.fromEntries(Object.entries(CORE).filter(([id]) => id !== '_appManager')),
    },
  ),
  edge99: fresh(record('Neue Anlage', 'brana-10'), {
    setupPassword: 'DEMO-DEMO-DEMO-DEMO',
    serialNumber: 'KEF123456789',
    emsType: 'wyr013',
  }),
};
