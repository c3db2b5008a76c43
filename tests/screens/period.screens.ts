/*
 * Opens the range calendar through the period popover, and checks that an offline site shows its
 * notice in the history.
 */
import type { Screen } from './screen.ts';

export default [
  {
    name: 'calendar',
    path: '/device/edge0/history',
    steps: ['ax-pickdate .period', 'ax-pickdate-popover [aria-expanded]', 'td .other:enabled'],
    shows: 'ax-range-calendar',
  },
  { name: 'history of an offline site', path: '/device/edge3/history', shows: 'ax-offline' },
] satisfies Screen[];
