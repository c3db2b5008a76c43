/*
 * Visits the settings of a device, on edge0 unless a row names another. `at` builds the address
 * and `refused` makes one request fail, which gives the screens for failed loading. The log and
 * the debug panel need functions, since one has lines pushed by the peer and the other a stored
 * switch and a reload.
 */
import type { Screen } from './screen.ts';

/**
 * The path may carry a query of its own: at('channels?save=ess9/Soc') gives
 * /device/edge0/settings/channels?save=ess9/Soc.
 */
const at = (path: string, edgeId = 'edge0') => `/device/${edgeId}/settings/${path}`;
/**
 * Returns a `before`, so the error is in place when the page sends its first request.
 */
const refused =
  (method: string): Screen['before'] =>
  site =>
    site.peer('fault', { id: 'no', on: { method }, error: { code: 1, message: 'The request has timed out' } });

export default [
  { name: 'menu', path: '/device/edge0/settings', shows: 'ax-settings-menu .divider' },
  { name: 'profile', path: at('profile'), steps: ['ax-profile-entry .entry'], shows: 'ax-setup-protocol ion-button' },
  { name: 'profile of an interface', path: at('profile', 'edge5'), steps: ['.entry:has-text("ctrlApiModbusTcp0")'], shows: '.details' },
  { name: 'offline site', path: at('component.update', 'edge3'), shows: 'ax-offline' },
  { name: 'failed to load', path: at('component.install'), before: refused('getAllComponentFactories'), shows: '.banner' },
  { name: 'rename', path: at('profile/meter1'), shows: 'ion-input input' },
  { name: 'factories', path: at('component.install'), steps: ['ax-panel button'], shows: 'a.entry' },
  {
    name: 'new component',
    path: at('component.install/Controller.Api.MQTT'),
    steps: ['ax-repeat-type button'],
    shows: 'ax-repeat-type input',
  },
  { name: 'list of a form', path: at('component.update/ctrlEvcs0'), steps: ['ax-form ion-select'], shows: 'ion-alert button' },
  { name: 'components', path: at('component.update', 'edge5'), shows: 'a.entry' },
  { name: 'component', path: at('component.update/ctrlEvcs0'), shows: 'ax-form input' },
  {
    name: 'channels',
    path: at('channels?save=_sum/EssSoc,_sum/State,io0/Relay1,ess0/_PropertyEnabled,ess0/Soc'),
    shows: 'ax-channel-row .value:has-text("%")',
  },
  { name: 'choice of a component', path: at('channels'), steps: ['ax-choice input'], shows: 'ax-choice li' },
  { name: 'unknown channel', path: at('channels?save=ess9/Soc'), shows: '.badge.stop' },
  {
    name: 'log',
    path: at('systemlog'),
    async steps(page, site) {
      // A first line shows that the log is running; lines pushed earlier could be missed.
      await page.locator('ax-system-log li').first().waitFor();
      // ERROR has to stay last: `shows` looks for it, and as each push is awaited, the other two
      // levels have been sent by then.
      for (const level of ['DEBUG', 'WARN', 'ERROR']) {
        // The line break in the message makes each entry span more than one line.
        const line = { time: '2025-06-18T13:30:02.000+02:00', level, source: 'modbus0', message: 'No answer from [meter0]\n  at unit 5' };
        await site.peer('push', { edgeId: 'edge0', method: 'systemLog', params: { line } });
      }
    },
    shows: '[data-level=ERROR]',
  },
  { name: 'levels of the log', path: at('systemlog'), steps: ['ax-system-log ion-select'], shows: 'ion-select-popover ion-checkbox' },
  {
    name: 'debug panel',
    path: '/device/edge0/live',
    async steps(page) {
      // The local storage belongs to the origin, so the page must be open before the switch can be
      // written.
      await page.evaluate(() => localStorage.setItem('DEBUGMODE', 'true'));
      // Starts the app again with the switch already stored; the local storage outlives the
      // reload.
      await page.reload();
      await page.locator('ax-header [aria-pressed]').click();
    },
    shows: 'ax-log-panel li',
  },
  { name: 'alerting', path: at('alerting'), steps: ['td ion-checkbox', 'ion-checkbox'], shows: 'ion-radio' },
  { name: 'alerting refused', path: at('alerting'), before: refused('getUserAlertingConfigs'), shows: 'ax-loading-failure' },
  {
    name: 'test tool',
    path: at('jsonrpctest'),
    steps: ['.entry:has(b:text-is("getChannel"))', 'ion-button:has-text("Try")', 'ion-button:has-text("Run")'],
    shows: '.response',
  },
] satisfies Screen[];
