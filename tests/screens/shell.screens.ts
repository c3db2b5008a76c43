/*
 * Visits the frame around the devices: login, the overview of sites, menu, user, changelog and
 * theme. A row with `user: null` comes as a stranger, and others name an account whose sites or
 * details differ. Failures of the whole service are set in the simulated world before the page
 * opens.
 */
import type { Screen } from './screen.ts';

export default [
  { name: 'login', path: '/login', user: null, shows: 'ax-login form' },
  { name: 'registration', path: '/login', user: null, steps: ['ax-registration button'], shows: 'ax-registration-modal input' },
  { name: 'code of the app', path: '/login', user: null, steps: ['ax-store-cards button'], shows: 'ax-qr-code svg' },
  {
    name: 'no connection',
    path: '/overview',
    // The peer accepts no connection from the start, so the app never gets past its connection
    // card.
    before: site => site.peer('connection', { accept: false }),
    async steps(page) {
      await page.locator('ax-connection-card .card').waitFor();
      // Moves the page's clock on by eleven seconds without waiting for them. The card must be
      // there first, so that the time passes while it is shown.
      await page.clock.fastForward('00:11');
    },
    shows: '.house.off',
  },
  {
    name: 'outage',
    path: '/overview',
    // `shows` asks for a row of the site list as well as the notice, so the picture is not taken
    // before both are there.
    before: site => site.peer('set', { status: 3 }),
    shows: 'ion-app:has(.card.row) ax-system-outage a',
  },
  { name: 'further site', path: '/overview', steps: ['ax-add-edge button'], shows: 'ion-app:has(.card.row) ax-add-edge a' },
  { name: 'sites', path: '/overview', shows: 'ax-filter ion-select' },
  { name: 'product filter', path: '/overview', steps: ['ax-filter ion-select'], shows: 'ion-select-popover ion-checkbox' },
  { name: 'no sites', path: '/overview', user: 'new-installer@example.com', shows: 'ax-overview .state' },
  { name: 'menu', path: '/device/edge0/live', steps: ['ax-header .icon-button'], shows: 'ax-menu a' },
  { name: 'user', path: '/user', user: 'company@example.com', shows: 'ax-contact-details ion-select' },
  { name: 'choice of language', path: '/user', steps: ['ax-general-settings ion-select'], shows: 'ion-select-popover ion-radio' },
  { name: 'changelog', path: '/changelog', shows: 'ax-changelog .card' },
  {
    name: 'choice of theme',
    path: '/device/edge0/live',
    // With no theme stored for the administrator the app asks for one; the other rows leave this
    // setting alone.
    before: site => site.peer('set', { users: { 'admin@example.com': { settings: { theme: null } } } }),
    shows: 'ax-theme-selection-popover img',
  },
] satisfies Screen[];
