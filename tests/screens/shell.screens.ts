import type { Screen } from './screen.ts';

export default [
  { name: 'login', path: '/login', user: null, shows: 'ax-login form' },
  { name: 'registration', path: '/login', user: null, steps: ['ax-registration button'], shows: 'ax-registration-modal input' },
  { name: 'sites', path: '/overview', shows: 'ax-filter ion-select' },
  { name: 'product filter', path: '/overview', steps: ['ax-filter ion-select'], shows: 'ion-select-popover ion-checkbox' },
  { name: 'no sites', path: '/overview', user: 'new-installer@example.com', shows: 'ax-overview .state' },
  { name: 'menu', path: '/device/edge0/live', steps: ['ax-header .icon-button'], shows: 'ax-menu a' },
  { name: 'user', path: '/user', user: 'company@example.com', shows: 'ax-contact-details ion-select' },
  { name: 'changelog', path: '/changelog', shows: 'ax-changelog .card' },
  {
    name: 'choice of theme',
    path: '/device/edge0/live',
    before: site => site.peer('set', { users: { 'admin@example.com': { settings: { theme: null } } } }),
    shows: 'ax-theme-selection-popover img',
  },
] satisfies Screen[];
