import type { Screen } from './screen.ts';

const popup = (name: string, card: string, shows = 'ion-modal .popup-body > *'): Screen => ({
  name,
  path: '/device/edge5/live',
  steps: [`.card:has(h2:text-is("${card}"))`],
  shows,
});

export default [
  popup('peak shaving', 'Lastspitzenkappung'),
  popup('peak shaving by phase', 'Phasengenaue Kappung'),
  popup('peak shaving in a time slot', 'Kappung am Abend'),
  popup('delayed selling', 'Verzögerte Einspeisung'),
] satisfies Screen[];
