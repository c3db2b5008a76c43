// The look of the screens that only another build of the client shows, or shows otherwise.
import { walk } from './look.ts';
import type { Screen } from './screens/screen.ts';
import { test } from './site.ts';

test.describe(() => {
  // Options given to test.use hold for this group only, so the second group runs with its own
  // client and without this scenario.
  test.use({ client: 'edge', scenario: 'edge-mode' });

  // Two of the selectors match only once data has come: a value without the class idle, and a
  // legend inside something that is no longer busy.
  walk('served by an Edge', [
    { name: 'login', path: '/login', user: null, shows: 'ax-login form' },
    { name: 'live', path: '/device/edge0/live', user: 'owner', shows: 'ax-consumption-card .value:not(.idle)' },
    { name: 'history', path: '/device/edge0/history', user: 'owner', shows: '[aria-busy=false] .legend button' },
    { name: 'settings', path: '/device/edge0/settings', user: 'admin', shows: 'ax-settings-menu .divider' },
    { name: 'user', path: '/user', user: 'admin', shows: 'ax-general-settings small' },
  ]);
});

test.describe(() => {
  test.use({ client: 'development' });

  const path = '/device/edge32/cards';
  // popup('room heating', 'ax-controller-io-heating-room', '.schedule .value') clicks
  // 'ax-controller-io-heating-room .card' and then looks for 'ion-modal .schedule .value'. The
  // path is that of edge32, so an entry for another device has to put its own path after the
  // spread, where the later key wins.
  const popup = (name: string, card: string, shows: string): Screen => ({
    name,
    path,
    steps: [`${card} .card`],
    shows: `ion-modal ${shows}`,
  });

  walk('galleries', [
    { name: 'list with a search', path: '/forms', steps: ['form:has-text("select-extended") button'], shows: 'ion-modal ion-radio' },
    { name: 'forms with the lasting hint', path: '/forms', steps: ['button:text("Lasting hint")'], shows: 'ion-toast button' },
    { name: 'cards', path, shows: 'ax-controller-io-heating-room h2' },
    { name: 'card of digital inputs', path: '/device/edge50/cards', shows: 'ax-digital-input-card .value' },
    { ...popup('digital inputs', 'ax-digital-input-card', '.value'), path: '/device/edge50/cards' },
    popup('charge point', 'ax-controller-evse-single', 'ax-schedule-chart:last-of-type .legend button'),
    popup('room heating', 'ax-controller-io-heating-room', '.schedule .value'),
  ]);
});
