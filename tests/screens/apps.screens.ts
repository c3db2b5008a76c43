/*
 * Visits the app settings of edge50: the list, single apps, installing, updating and the oauth
 * page. Install rows that fit one address pattern go through `install`, while the others are
 * written out because their path, query or name differs. A row with steps taps its way on from the
 * opened address before the selector in `shows` is expected.
 */
import type { Screen } from './screen.ts';

const APPS = '/device/edge50/settings/app';
/**
 * Takes the id without its `App.` prefix: 'Heat.CHP' leads to
 * /device/edge50/settings/app/install/App.Heat.CHP?name=App.
 */
const install = (name: string, appId: string, shows: string, steps: string[] = []): Screen => ({
  name,
  path: `${APPS}/install/App.${appId}?name=App`,
  steps,
  shows,
});

export default [
  { name: 'list', path: APPS, shows: 'ax-app-list .update' },
  { name: 'not available', path: APPS, steps: ['summary'], shows: 'ax-app-reasons p' },
  { name: 'single', path: `${APPS}/single/App.Evcs.Keba?name=KEBA`, shows: 'iframe' },
  { name: 'single without page', path: `${APPS}/single/App.TimeOfUseTariff.Provider`, shows: 'ax-app-reasons p' },
  install('relays', 'Heat.HeatPump', 'ax-text-type .warning'),
  install('relay dialog', 'Heat.CHP', 'ion-modal ion-radio', ['ax-safe-input-wrapper button']),
  install('units', 'Heat.CHP', 'ax-input-with-unit-wrapper'),
  install('choice', 'Meter.Consumption', 'ion-select'),
  install('order', 'Evcs.Cluster', 'ax-reorder-array-type ion-select', ['ion-checkbox', '[role=listitem]:last-child > button']),
  { name: 'instances', path: `${APPS}/update/App.Evcs.Keba?name=KEBA`, shows: 'ax-app-instance ion-input' },
  {
    name: 'question before removing',
    path: `${APPS}/update/App.Evcs.Keba?name=KEBA`,
    steps: ['ax-app-instance ion-button[fill=outline]'],
    shows: 'ion-alert button',
  },
  { name: 'unknown app', path: `${APPS}/install/App.None`, shows: '.banner' },
  { name: 'oauth', path: `${APPS}/oauth`, shows: '.provider' },
] satisfies Screen[];
