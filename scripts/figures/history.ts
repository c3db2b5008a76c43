/*
 * Measures the history screen: how fast a chart follows its answer, how much code the screen
 * costs, and whether changing the period leaks memory. The simulator holds answers back or logs
 * them, which gives each measurement a definite moment to start from or wait for. All share one
 * user and one fixed time.
 */
import type { Page } from '@playwright/test';
import type { Simulator } from '../../simulator/client.ts';
import type { Measurement } from '../measuring/measurement.ts';
import type { Tab } from '../measuring/phone.ts';

const SITE = '/device/edge10';
const DATA = 'queryHistoricTimeseriesData';
/**
 * Legend buttons in a chart that is no longer busy: the sign that data has been drawn.
 */
const DRAWN = 'ax-energy-chart [aria-busy=false] .legend button';
const WORLD = { user: 'history@example.com', at: '2025-06-10T23:00:00+02:00' };

const stepBack = (page: Page) => page.locator('ax-pickdate > button').first().click();

/** Everything else is on the screen already when the series comes. */
async function answerToChart(tab: Tab, peer: Simulator['peer'], count: number): Promise<number> {
  // The log counts from the start, so the second chart waits for a count of 2. Only when the query
  // has arrived is there an answer to release.
  await peer('log', { dir: 'in', method: DATA, count, waitMs: 30_000 });
  await tab.page.locator('ax-history .waiting').first().waitFor({ state: 'detached' });
  await tab.page.waitForTimeout(1000);
  // The release lies inside the measured span, so that loading and the other tiles don't count.
  const { messageToScreenMs } = await tab.during(async () => {
    await peer('release', { id: 'series' });
    await tab.page.waitForTimeout(1000);
    await tab.page.locator(DRAWN).first().waitFor();
  });
  return messageToScreenMs;
}

const drawing: Measurement['take'] = async (phone, peer) => {
  // The hold must be set before the page opens, or the first answer would slip through.
  await peer('fault', { id: 'series', on: { method: DATA }, hold: true });
  const tab = await phone.open(`${SITE}/history`, 'ax-grid-tile');
  const first = await answerToChart(tab, peer, 1);
  await stepBack(tab.page);
  return [
    { name: 'from the answer to the first chart', value: first, unit: 'ms', aim: 150 },
    { name: 'and to the next one', value: await answerToChart(tab, peer, 2), unit: 'ms', aim: 150 },
  ];
};

/** How many of the files that had come before the first value hold something of the history. */
async function earlyFiles(): Promise<number> {
  // This runs inside the page, where `seen` is a global. Files that began to load after the first
  // value don't count.
  const early = performance.getEntriesByType('resource').filter(({ name, startTime }) => name.endsWith('.js') && startTime < seen.shownAt);
  const texts = await Promise.all(early.map(async ({ name }) => (await fetch(name)).text()));
  return texts.filter(text => /"ax-(chart-view|history|energy-tile)"/.test(text)).length;
}

export default [
  { name: 'a day on a phone', ...WORLD, take: drawing },
  { name: 'a day on a wide screen', ...WORLD, viewport: { width: 1280, height: 900 }, take: drawing },
  {
    name: 'code',
    ...WORLD,
    async take(phone) {
      const tab = await phone.open(`${SITE}/live`, 'ax-live .value, ax-live b', { text: /[1-9]/ });
      const early = await tab.page.evaluate(earlyFiles);
      // Whatever still loads for the live screen must be done, or its kB would be counted for the
      // history.
      await tab.page.waitForLoadState('networkidle');
      const { kB } = await tab.untilShown(() => tab.page.locator('ax-header nav button').last().click(), DRAWN);
      return [
        { name: 'of its files before the first live value', value: early, unit: '', aim: 0 },
        { name: 'for the history screen', value: kB, unit: 'kB', aim: 150 },
      ];
    },
  },
  {
    name: '50 changes of period',
    ...WORLD,
    async take(phone, peer) {
      const tab = await phone.open(`${SITE}/history`, DRAWN, { slowDown: 1 });
      // Opening the screen has made the first query, so the first step back waits for the second
      // answer.
      let count = 1;
      const heapAfter = async (changes: number) => {
        for (let change = 0; change < changes; change++) {
          await stepBack(tab.page);
          await peer('log', { dir: 'out', method: DATA, count: ++count, waitMs: 30_000 });
          await tab.page.locator('ax-energy-chart [aria-busy=false]').waitFor();
        }
        return tab.heapMB();
      };
      // The first ones compile code.
      const before = await heapAfter(10);
      const after = await heapAfter(50);
      // Divides the charts that the library still registers by the canvases on the page. With 2
      // canvases, 2 charts give 1; if 50 old ones were left, 52 / 2 would give 26.
      const charts = await tab.page.evaluate(() => {
        const canvases = document.querySelectorAll('canvas');
        return Object.keys(Reflect.get(canvases[0], 'chart').constructor.instances).length / canvases.length;
      });
      return [
        { name: 'more heap', value: after - before, unit: 'MB', aim: 1 },
        { name: 'chart objects for each canvas', value: charts, unit: '', aim: 1 },
      ];
    },
  },
] satisfies Measurement[];
