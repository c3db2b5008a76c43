/*
 * Measures three screens under the settings of edge0 when they have very much to show. Each entry
 * first prepares the simulator through `peer`, then opens one tab and times what happens there
 * with `during` or `untilShown`. The prepared answers have to be in place before the tab opens, so
 * that the page's own request meets them.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import type { Measurement } from '../measuring/measurement.ts';

const SETTINGS = '/device/edge0/settings';
const user = 'admin@example.com';
const numbers = (count: number) => Array.from({ length: count }, (_, index) => index);

export default [
  {
    name: 'the log at 100 lines a second',
    user,
    async take(phone, peer) {
      // One line every 10 ms makes 100 a second, so the ten seconds measured below bring the 1,000
      // lines that the heap figure names.
      await peer('set', { edges: { edge0: { everyMs: 10 } } });
      const tab = await phone.open(`${SETTINGS}/systemlog`, 'ax-system-log li');
      await sleep(5000);
      const heapBefore = await tab.heapMB();
      const { ms, mainThreadMs, longestTaskMs } = await tab.during(() => sleep(10_000));
      return [
        { name: 'for the longest task', value: longestTaskMs, unit: 'ms', aim: 100 },
        { name: 'of the main thread', value: mainThreadMs / (ms / 1000), unit: 'ms/s' },
        { name: 'more heap after 1,000 lines', value: (await tab.heapMB()) - heapBefore, unit: 'MB', aim: 1 },
      ];
    },
  },
  {
    name: '300 factories',
    user,
    async take(phone, peer) {
      const factories = numbers(300).map(number => [
        `${['Simulator', 'Controller.Ess', 'Other'][number % 3]}.Kind${number}`,
        { name: `Kind ${number}`, description: 'One of very many kinds of components', natureIds: [], properties: [] },
      ]);
      await peer('fault', { id: 'many', on: { method: 'getAllComponentFactories' }, result: { factories: Object.fromEntries(factories) } });
      const tab = await phone.open(`${SETTINGS}/component.install`, 'ax-panel');
      // The first two digits are typed outside the timing. The key that is timed makes 299, which
      // stands in the name of the last factory, Kind 299.
      await tab.page.getByRole('searchbox').fill('29');
      const { ms } = await tab.untilShown(() => tab.page.keyboard.press('9'), 'a.entry');
      return [{ name: 'from a key to the filtered list', value: ms, unit: 'ms', aim: 100 }];
    },
  },
  {
    name: '2,000 channels',
    user,
    async take(phone, peer) {
      const channels = numbers(2000).map(number => ({ id: `Cell${number}Voltage`, type: 'INTEGER', accessMode: 'RO', unit: 'mV' }));
      await peer('fault', { id: 'many', on: { method: 'getChannelsOfComponent' }, result: { channels } });
      const tab = await phone.open(`${SETTINGS}/channels?save=ess0/Cell0Voltage`, 'ax-channel-row');
      const { page } = tab;
      // Until the toast has come and gone.
      await sleep(3000);
      const opening = await tab.untilShown(() => page.getByRole('combobox').last().click(), 'ax-choice li');
      // Items are on the screen since the opening, so without the text the wait could end before
      // the list has narrowed.
      const narrowing = await tab.untilShown(() => page.keyboard.press('9'), 'ax-choice li', /Cell1029V/);
      const choosing = await tab.untilShown(() => page.keyboard.press('Enter'), 'ax-channel-adder ion-button');
      return [
        { name: 'to open the choice', value: opening.ms, unit: 'ms', aim: 100 },
        { name: 'from a key to the narrowed choice', value: narrowing.ms, unit: 'ms', aim: 100 },
        { name: 'to choose', value: choosing.ms, unit: 'ms', aim: 100 },
      ];
    },
  },
] satisfies Measurement[];
