import type { Screen } from './screen.ts';

const popup = (name: string, edgeId: string, card: string): Screen => ({
  name,
  path: `/device/${edgeId}/live`,
  steps: [`${card} .card`],
  shows: 'ion-modal .popup-body > *',
});

export default [
  { name: 'home', path: '/device/edge0/live', shows: 'ax-consumption .value:not(.idle)' },
  popup('fixed power', 'edge5', 'ax-controller-ess-fix-active-power'),
] satisfies Screen[];
