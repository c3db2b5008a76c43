/*
 * Compares the start of a site with controllers to that of a plain one, and times the drawing of a
 * year in a chart. The first takes its figures from `tab.start`, which `open` has filled. The
 * second holds the answer at the simulator and releases it within `during`, so that asking for it
 * is not counted.
 */
import type { Measurement } from '../measuring/measurement.ts';

const VALUE = 'ax-live .value, ax-live b';
/**
 * A text of zeros or dashes does not end the wait.
 */
const FIGURE = { text: /[1-9]/ };
const DRAWN = 'ax-chart-view [aria-busy=false]';
const QUERY = { method: 'queryHistoricTimeseriesData' };

export default [
  {
    name: 'start of a site with every controller',
    async take(phone) {
      const start = async (edgeId: string) => {
        const tab = await phone.open(`/device/${edgeId}/live`, VALUE, FIGURE);
        // Tabs of one phone share the cache, so the next start would otherwise find its files
        // there. The figures of this start are already taken.
        await (await tab.page.context().newCDPSession(tab.page)).send('Network.clearBrowserCache');
        await tab.page.close();
        return tab.start;
      };
      // The first tab of a browser starts slower than the others.
      await start('edge7');
      const plain = await start('edge7');
      const full = await start('edge20');
      // With 1,000 ms for the plain home and 1,080 ms for the full one, the comparison gives 108,
      // within its aim of 110.
      return [
        { name: 'to the first figure of a home without controllers', value: plain.ms, unit: 'ms' },
        { name: 'to the first figure', value: full.ms, unit: 'ms' },
        { name: 'per cent of the home', value: (100 * full.ms) / plain.ms, unit: '', aim: 110 },
        { name: 'until then', value: full.kB, unit: 'kB', aim: 250 },
      ];
    },
  },
  {
    name: 'a year of prices',
    at: '2025-12-31T23:55:00+01:00',
    viewport: { width: 1000, height: 640 },
    async take(phone, peer) {
      const tab = await phone.open('/device/edge23/history/ctrlEssTimeOfUseTariff0/scheduleChart', DRAWN, { slowDown: 1 });
      const { page } = tab;
      await page.locator('.legend button').last().click();
      await tab.liftNetworkLimit();
      // Has to stand before the click on the year, or the answer could pass unheld.
      await peer('fault', { id: 'year', on: QUERY, hold: true });
      await page.locator('ax-pickdate .period').click();
      await page.getByRole('button', { name: 'Jahr', exact: true }).click();
      await peer('log', { dir: 'in', ...QUERY, count: 2, waitMs: 60_000 });
      // What the page does while the answer travels is no part of it: the spinner stands still.
      await page.emulateMedia({ reducedMotion: 'reduce' });
      await page.waitForTimeout(1000);
      // The fixed second of waiting is part of `ms`, so only the main thread's time is used from
      // this cost.
      const first = await tab.during(async () => {
        await peer('release', { id: 'year' });
        // Looking for the chart meanwhile would be counted too.
        await page.waitForTimeout(1000);
        await page.locator(DRAWN).waitFor();
      });
      const entry = page.locator('.legend button').first();
      // This click switches the series off. The timed one switches it on again, with the data
      // already in the page.
      await entry.click();
      const again = await tab.untilShown(() => entry.click(), '.legend [aria-pressed=true]:first-child');
      return [
        {
          name: 'of the main thread to receive, read and draw 35,040 slots of five series, on an unlimited line',
          value: first.mainThreadMs,
          unit: 'ms',
          aim: 160,
        },
        { name: 'to draw them alone', value: again.mainThreadMs, unit: 'ms', aim: 160 },
      ];
    },
  },
] satisfies Measurement[];
