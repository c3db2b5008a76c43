import type { Screen } from './screen.ts';

export default [{ name: 'menu', path: '/device/edge0/settings', shows: 'ax-settings .divider' }] satisfies Screen[];
