/*
 * Builds the plans of four sites around the storage of SHOWROOM, and the two accounts that see
 * them. The first site takes SHOWROOM over whole and adds second instances of two controllers; the
 * others go through one helper that adds the controllers of that site to a common base. The ids of
 * the sites are written once, as keys of the record, and the accounts take theirs from it.
 */
import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';
import { account, on } from './accounts.ts';
import { SHOWROOM } from './sites.ts';

/**
 * Spreads the controllers last, so one with an id already present replaces the earlier component.
 * Without a third argument, as for edge23, the mean is 2_200.
 */
function siteWith(comment: string, controllers: EdgePlan['components'], mean = 2_200): EdgePlan {
  // Anything else in SHOWROOM stays behind, so its controllers can't join the single one under
  // test.
  const { meter0, charger0, ess0 } = SHOWROOM.components;
  return {
    habit: 'workshop',
    mean,
    record: record(comment, 'Maxil 30-Serie'),
    components: { ...BASE, meter0, charger0, ess0, ...controllers },
    sizes: { charger0: { power: 14_000 }, ess0: { power: 15_000, capacity: 44_000 } },
  };
}

/** One site with every controller, some of them twice, and sites on which the storage obeys a single one. */
export const STORAGE_SITES: Record<string, EdgePlan> = {
  edge20: {
    ...SHOWROOM,
    record: record('Versuchsgut Talblick', 'Maxil 30-Serie'),
    components: {
      ...SHOWROOM.components,
      ctrlEssTimeOfUseTariff1: component('Controller.Ess.Time-Of-Use-Tariff', 'Zweiter Stromtarif', {
        mode: 'OFF',
        controlMode: 'DELAY_DISCHARGE',
      }),
      ctrlSymmetricPeakShaving1: component('Controller.Symmetric.PeakShaving', 'Zweite Kappung', {
        peakShavingPower: 9_000,
        rechargePower: 2_000,
      }),
    },
    alarms: [],
  },
  edge21: siteWith('Schlosserei Amboss', { ctrlPeakShaving0: component('Controller.Symmetric.PeakShaving', 'Lastspitzenkappung') }, 7_500),
  edge22: siteWith(
    'Solarscheune Weitfeld',
    { ctrlDelayedSellToGrid0: component('Controller.Ess.DelayedSellToGrid', 'Verzögerte Einspeisung') },
    500,
  ),
  edge23: siteWith('Sennerei Bergluft', {
    _meta: component('', 'Einstellungen', { currency: 'CHF', isEssChargeFromGridAllowed: true }),
    ctrlEssTimeOfUseTariff0: component('Controller.Ess.Time-Of-Use-Tariff', 'Dynamischer Stromtarif'),
  }),
};

/**
 * Being read from the keys, a new site is open to both accounts at once.
 */
export const STORAGE_USERS = {
  'storage-owner@example.com': account('Sven Speicher', 'owner', on('owner', ...Object.keys(STORAGE_SITES))),
  'storage-guest@example.com': account('Gerda Speicher', 'guest', on('guest', ...Object.keys(STORAGE_SITES))),
};
