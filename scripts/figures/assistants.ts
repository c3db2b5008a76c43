/*
 * Measures how busy the assistant screen keeps the browser while all its subscribed channels
 * change once a second, and whether leaving it ends the subscriptions. The channel addresses come
 * from the simulator's log, so the load follows what the screen asks for.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import type { Measurement } from '../measuring/measurement.ts';

const SECONDS = 10;

export default [
  {
    name: 'the Brana assistant, every value changing each second',
    at: '2025-06-18T13:30:00+02:00',
    async take(phone, peer) {
      // The last logged request counts, so the same function tells the channels before and after
      // leaving. Addresses that end in "/State" are left out.
      const subscribed = async (): Promise<string[]> => {
        const { entries } = await peer('log', { dir: 'in', method: 'subscribeChannels' });
        return JSON.parse(entries.at(-1)!.text).params.payload.params.channels.filter((address: string) => !address.endsWith('/State'));
      };
      const tab = await phone.open('/device/edge60/settings/branaServiceAssistant', '[aria-busy=false] canvas');
      // Until the counts of towers and modules have been read.
      await tab.page.locator('ion-select + ion-select').waitFor();
      await sleep(2000);
      const addresses = await subscribed();
      const { ms, mainThreadMs, longestTaskMs } = await tab.during(async () => {
        for (let second = 0; second < SECONDS; second++) {
          // The first address goes 1000, 2000, 3000, the second 1007, 2014, 3021: no value repeats
          // from one second to the next.
          const values = Object.fromEntries(addresses.map((address, index) => [address, (1000 + 7 * index) * (second + 1)]));
          // The huge everyMs keeps the site's own beat from adding messages.
          await Promise.all([peer('set', { edges: { edge60: { values, everyMs: 1e9 } } }), sleep(1000)]);
        }
      });
      await tab.page.locator('ax-header').getByLabel('Zurück').click();
      await sleep(2000);
      return [
        { name: 'channels', value: addresses.length, unit: '' },
        { name: 'of the main thread', value: mainThreadMs / (ms / 1000), unit: 'ms/s', aim: 80 },
        { name: 'for the longest task', value: longestTaskMs, unit: 'ms', aim: 100 },
        { name: 'channels still subscribed after leaving', value: (await subscribed()).length, unit: '', aim: 0 },
      ];
    },
  },
] satisfies Measurement[];
