/*
 * Joins the site modules and the people who use the sites into one scenario. The named and the
 * ordinary sites are made first, because the installer's role map needs their ids. Accounts know
 * sites by id alone, so an Edge that gets another id has to change in the role maps too, unless
 * the map is taken from the keys of its module.
 */
import type { Scenario } from '../world.ts';
import { account, on } from './accounts.ts';
import { ANALYSIS_SITE } from './analysis-site.ts';
import { APP_SITES } from './app-sites.ts';
import { FRESH_SITES } from './fresh-sites.ts';
import { HISTORY_SITES, HISTORY_USERS } from './history-sites.ts';
import { LOAD_SITES } from './load-sites.ts';
import { SERVICE_SITES } from './service-sites.ts';
import { namedSites, ordinarySites } from './sites.ts';
import { STORAGE_SITES, STORAGE_USERS } from './storage-sites.ts';

/**
 * Counts named and ordinary sites together. The sites of the other modules are not the
 * installer's.
 */
const INSTALLER_SITES = 45;

/** A Backend with people and sites of every kind. */
export function demo(now: number): Scenario {
  const named = namedSites(now);
  const installed = Object.keys(named);
  // Nine named sites leave 36 ordinary ones, `edge100` to `edge135`. Another named site takes the
  // place of the last ordinary one, so the total stays at 45.
  const ordinary = ordinarySites(INSTALLER_SITES - installed.length);
  // On a shared id the later spread would silently replace the earlier site, so each module needs
  // ids of its own: named sites have 0 to 8, ordinary ones start at 100.
  return {
    users: {
      'admin@example.com': account('Ada Admin', 'admin', {}),
      'installer@example.com': account('Ina Installateur', 'installer', on('installer', ...installed, ...Object.keys(ordinary))),
      'new-installer@example.com': account('Nils Neumeister', 'installer', {}),
      'owner@example.com': account('Olga Eigner', 'owner', on('owner', 'edge0')),
      'owner3@example.com': account('Otto Drei', 'owner', on('owner', 'edge0', 'edge3', 'edge5')),
      'new-owner@example.com': account('Nora Neu', 'owner', {}),
      'guest@example.com': account('Gast Gerber', 'guest', on('guest', 'edge0', 'edge1'), { language: 'EN' }),
      'demo@example.com': account('Demo Demo', 'guest', on('guest', 'edge5')),
      'company@example.com': account('Karla Kern', 'owner', on('owner', 'edge1', 'edge4'), {
        information: {
          firstname: 'Karla',
          lastname: 'Kern',
          email: 'company@example.com',
          phone: '+49 30 5550199',
          address: { street: 'Hobelgasse 1', zip: '54321', city: 'Beispielhausen', country: 'at' },
          company: { name: 'Schreinerei Kern GmbH' },
        },
      }),
      ...HISTORY_USERS,
      ...STORAGE_USERS,
      'loads@example.com': account('Lena Last', 'owner', on('owner', ...Object.keys(LOAD_SITES))),
      'apps@example.com': account('Arno Apfel', 'owner', on('owner', ...Object.keys(APP_SITES))),
      'analysis@example.com': account('Anna Winter', 'owner', on('owner', 'edge66')),
      'plain@example.com': account('Paula Plan', 'owner', on('owner', 'edge2'), { settings: {} }),
    },
    edges: {
      ...named,
      ...HISTORY_SITES,
      ...STORAGE_SITES,
      ...LOAD_SITES,
      ...APP_SITES,
      ...SERVICE_SITES,
      edge66: ANALYSIS_SITE,
      ...FRESH_SITES,
      ...ordinary,
    },
  };
}
