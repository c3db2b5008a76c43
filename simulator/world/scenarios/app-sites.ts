/*
 * Plans two household sites on the same set of devices. `edge50` adds two relay boards and four
 * installed apps, two of them with the same `appId` and told apart by alias and properties. The
 * demo scenario reads the keys of `APP_SITES` both for its sites and for the Edges of one owner,
 * so an entry added here appears in both places.
 */
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';

/**
 * `edge51` uses this very object and `edge50` a shallow copy, so the component objects inside
 * belong to both sites.
 */
const HOME = {
  ...BASE,
  meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' }),
  charger0: component('GoodWe.Charger.Two-String', 'Dach'),
  ess0: component('Ess.Generic.ManagedSymmetric', 'Batteriespeicher'),
};

/** Sites with something to install: apps and an update, and a package for one that is too old for both. */
export const APP_SITES: Record<string, EdgePlan> = {
  edge50: {
    habit: 'family',
    mean: 450,
    record: record('Familie Apfel', 'brana-10'),
    components: { ...HOME, io0: component('IO.KMtronic', 'Relaisboard'), io1: component('IO.WAGO', 'Schaltschrank') },
    host: { latestVersion: '2025.6.1' },
    apps: [
      { appId: 'App.Evcs.Keba', alias: 'Carport', properties: { IP: '192.168.25.11', READ_ONLY: false, MIN_CURRENT: 6 } },
      { appId: 'App.Evcs.Keba', alias: 'Garage', properties: { IP: '192.168.25.12', READ_ONLY: true } },
      { appId: 'App.LoadControl.ManualRelay', alias: 'Poolpumpe', properties: { OUTPUT: 'io0/Relay1' } },
      { appId: 'App.TimeOfUseTariff.Hourly', alias: 'Stromtarif', properties: { ZONE: 'DE' } },
    ],
  },
  edge51: {
    habit: 'family',
    mean: 300,
    record: record('Alte Mühle', 'brana', { version: '2021.1.0', firstSetupProtocol: '2021-02-01' }),
    components: HOME,
    host: { latestVersion: '2021.2.0' },
  },
};
