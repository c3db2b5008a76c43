/*
 * Visits the live page of several devices and the popups behind its cards. `popup` covers the rows
 * that need one tap on a card; the others name their own steps. Many selectors exclude `.idle`, so
 * an element without a live value does not pass for a finished screen.
 */
import type { Screen } from './screen.ts';

/**
 * Any direct child of the popup's body is enough, so an opened but empty popup does not count. The
 * card is a selector: 'ax-ratio-card + ax-ratio-card' picks a ratio card that directly follows
 * another.
 */
const popup = (name: string, edgeId: string, card: string): Screen => ({
  name,
  path: `/device/${edgeId}/live`,
  steps: [`${card} .card`],
  shows: 'ion-modal .popup-body > *',
});

/**
 * The order matters, since each tap brings up what the next one needs. 'day of the extension' adds
 * one more tap, to open the calendar.
 */
const PLAN_EXTENSION = [
  'ax-storage-card .card',
  'ax-extension-settings ion-toggle',
  'ax-extension-settings ion-segment-button:last-of-type',
];

export default [
  { name: 'home', path: '/device/edge0/live', shows: 'ax-consumption-card .value:not(.idle)' },
  { name: 'every card', path: '/device/edge5/live', shows: 'ax-fix-active-power-card .pill:not(.idle)' },
  { name: 'offline', path: '/device/edge3/live', steps: ['ax-offline summary'], shows: 'ax-offline details[open]' },
  { name: 'state of the system', path: '/device/edge5/live', steps: ['.state-button'], shows: 'ax-status-single ax-state-badge' },
  { name: 'further pages', path: '/device/edge5/live', steps: ['.navigation-sheet .handle'], shows: '.navigation-sheet .pages button' },
  popup('autarchy', 'edge0', 'ax-ratio-card'),
  popup('self-consumption', 'edge0', 'ax-ratio-card + ax-ratio-card'),
  popup('storage', 'edge0', 'ax-storage-card'),
  { name: 'battery extension', path: '/device/edge0/live', steps: PLAN_EXTENSION, shows: 'ax-extension-settings .field' },
  {
    name: 'day of the extension',
    path: '/device/edge0/live',
    steps: [...PLAN_EXTENSION, 'ax-extension-settings .field'],
    shows: 'ion-datetime.datetime-ready',
  },
  popup('grid', 'edge1', 'ax-grid-card'),
  popup('production', 'edge0', 'ax-production-card'),
  popup('consumption', 'edge0', 'ax-consumption-card'),
  popup('cluster', 'edge0', 'ax-evcs-cluster-card'),
  popup('whole system', 'edge1', 'ax-gravor-card'),
  popup('fixed power', 'edge5', 'ax-fix-active-power-card'),
] satisfies Screen[];
