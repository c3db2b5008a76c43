/*
 * Checks the start of the page, in which the page itself paints a ring with the first values
 * before the framework and the screens' code arrive. Most tests hold back a piece of code, begin
 * to open the page without waiting for it, and change something at the peer or cut the line
 * meanwhile. Only then do they release the code and await the opening. The peer's log tells what
 * has already been asked or answered, and so fixes the order of events.
 */
import { holdCode } from './late-code.ts';
import { expect, type Site, test } from './site.ts';
import { goBack, moveTo } from './ways.ts';

const LIVE = '/device/edge0/live';
// Texts by which the files of the framework's start and of the live screen are known.
const MAIN = 'app-root';
const LIVE_SCREEN = 'ax-energy-monitor-chart';

/**
 * Gives the list of channels of each request, the newest last. A list that is empty means that
 * everything was released.
 */
async function subscriptions(site: Site, count = 1): Promise<string[][]> {
  const entries = await site.log({ dir: 'in', method: 'subscribeChannels', count, waitMs: 10_000 });
  return entries.map(({ text }) => JSON.parse(text).params.payload.params.channels);
}

test('after a start on the live screen, the loading screen leads on', async ({ page, site }) => {
  await site.open(LIVE, 'owner3@example.com');
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'owner3@example.com' }).click();
  await page.getByText('2025.4.1').click();
  await expect(page).toHaveURL(/changelog$/);
  await goBack(page);
  await expect(page.getByRole('link', { name: 'Familie Sommer' })).toBeVisible();
});

// In the first row only the name changes. In the second the site starts offline, and its return
// comes together with the new name.
for (const { what, before, change } of [
  { what: 'a new name', before: {}, change: {} },
  { what: "the site's return", before: { record: { isOnline: false } }, change: { record: { isOnline: true } } },
]) {
  test(`${what} is not lost while the framework loads`, async ({ page, site }) => {
    await site.peer('set', { edges: { edge0: before } });
    const letStart = await holdCode(page, MAIN);
    // This is awaited only after the code is released, since the opening may depend on it.
    const opening = site.open(LIVE);
    // The subscription has been answered although the framework is still held, so the page is
    // already listening by itself.
    await site.log({ dir: 'out', method: 'subscribeChannels', count: 1, waitMs: 10_000 });
    await site.peer('set', { edges: { edge0: { ...change, config: { components: { meter1: { alias: 'Scheunendach' } } } } } });
    // The new configuration has to be on its way before the framework may start. Otherwise the
    // framework could simply ask for it later, and nothing would be put to the test.
    await site.log({ dir: 'out', method: 'edgeConfig', count: 1, waitMs: 5000 });
    letStart();
    await opening;
    await expect(page.locator('ax-production-card')).toContainText(/Scheunendach\s*[\d,]+ kW/);
  });
}

test("the monitor's values go on while the live screen's code is late", async ({ page, site }) => {
  const letCome = await holdCode(page, LIVE_SCREEN);
  const opening = site.open(LIVE);
  await expect.poll(async () => (await subscriptions(site)).at(-1)).toContain('_sum/State');
  // Marks the present end of the log, so that values sent before the break don't count below.
  const { last } = await site.peer('log', {});
  await site.peer('connection', { drop: 'rst' });
  await site.log({ dir: 'out', method: 'currentData', after: last, count: 1, waitMs: 10_000 });
  // Every request has to name the grid's power, the one after the reconnect included. A single
  // list without it would have let the monitor run dry.
  for (const channels of await subscriptions(site)) {
    expect(channels).toContain('_sum/GridActivePower');
  }
  letCome();
  await opening;
  // In the pattern \s also matches a no-break space between figure and unit.
  await expect(page.locator('ax-energy-monitor-card')).toContainText(/\d\skW/);
});

for (const slow of ['authenticateWithToken', 'getEdge']) {
  test(`who leaves a live address before ${slow} is answered keeps no channels`, async ({ page, site }) => {
    // The answer is held until the user has gone elsewhere. It then comes late, for a screen that
    // is no longer shown.
    await site.peer('fault', { id: 'slow', on: { method: slow }, times: 1, hold: true });
    await site.open(LIVE, 'owner3@example.com');
    await expect(page.locator('ax-live')).toBeAttached();
    await moveTo(page, '/changelog');
    await expect(page.getByRole('heading', { name: /^Version/ }).first()).toBeVisible();
    await site.peer('release', { id: 'slow' });
    // Whatever the late answer sets off, the last request has to leave no channel subscribed.
    await expect.poll(async () => (await subscriptions(site)).at(-1)).toEqual([]);
  });
}

test('who returns to the site that he left before it was open has it subscribed anew', async ({ page, site }) => {
  // Only the newest request counts. Once that for edge5 has followed, the first one for edge0
  // can't satisfy the last check any more.
  const subscribed = async () => (await site.log({ dir: 'in', method: 'subscribeEdges' })).at(-1)?.text;
  await site.peer('fault', { id: 'slow', on: { method: 'getEdge' }, times: 1, hold: true });
  await site.open(LIVE, 'owner3@example.com');
  await expect(page.locator('ax-live')).toBeAttached();
  await expect.poll(subscribed).toContain('edge0');
  await moveTo(page, '/device/edge5/live');
  await expect.poll(subscribed).toContain('edge5');
  await site.peer('release', { id: 'slow' });
  await page.goBack();
  await expect.poll(subscribed).toContain('edge0');
});

for (const [width, height] of [
  [390, 900],
  [800, 900],
  [1280, 900],
  [1920, 900],
  // held sideways
  [667, 375],
  [844, 390],
]) {
  test(`at ${width} px the page itself paints the ring, in the chosen colours and where the monitor will be`, async ({ page, site }) => {
    await page.setViewportSize({ width, height });
    // The theme has to be stored before the page's own scripts run, because the ring is painted by
    // them and not by the framework.
    await page.addInitScript(() => localStorage.setItem('THEME', 'dark'));
    const letStart = await holdCode(page, MAIN);
    const opening = site.open(LIVE);
    const ring = page.locator('#ring .monitor');
    await expect(ring).toContainText('kW');
    await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
    // The ring is gone once the framework has taken over, so it is measured while that is still
    // held.
    const painted = (await ring.boundingBox())!;
    letStart();
    await opening;
    await expect(ring).toHaveCount(0);
    const monitor = (await page.locator('ax-energy-monitor-card .monitor').boundingBox())!;
    // Left, top and width may differ by less than two pixels, or the monitor would visibly jump.
    // The measure is passed along so that a failure names it.
    for (const measure of ['x', 'y', 'width'] as const) {
      expect(Math.abs(monitor[measure] - painted[measure]), measure).toBeLessThan(2);
    }
  });
}

test('before the framework has come, the page tells the first values in the language of the login, as long as they flow', async ({
  page,
  site,
}) => {
  const letStart = await holdCode(page, MAIN);
  const opening = site.open(LIVE, 'guest@example.com');
  const ring = page.locator('#ring');
  await expect(ring).toContainText(/Consumption\s*\d+\.?\d*\skW/);
  // The peer counts in watts: 7700 become 7.7 kW, with a dot because this user's language is
  // English.
  await site.peer('set', { edges: { edge0: { values: { '_sum/ConsumptionActivePower': 7700 } } } });
  await expect(ring).toContainText(/Consumption\s*7\.7\skW/);
  // Without refusing new connections, the page would soon be back and its values with it.
  await site.peer('connection', { accept: false, drop: 'fin' });
  await expect(ring).not.toContainText('kW');
  // Only the figures go; the drawing itself stays.
  await expect(ring.locator('.monitor')).toBeVisible();
  // The line has to be open again before the framework starts, which needs it to get its values.
  await site.peer('connection', { accept: true });
  letStart();
  await opening;
  await expect(page.locator('ax-energy-monitor-card')).toContainText(/Consumption\s*7\.7\skW/);
});

test('while the texts for the language of the login are late, the monitor goes on in the words of the page', async ({ page, site }) => {
  const letStart = await holdCode(page, MAIN);
  // The file with the English texts is known by this label. It stays held while the framework is
  // let in, so the two arrive one after the other.
  const letSpeak = await holdCode(page, 'Sign Out');
  const opening = site.open(LIVE, 'guest@example.com');
  await expect(page.locator('#ring')).toContainText('Consumption');
  letStart();
  await opening;
  const monitor = page.locator('ax-energy-monitor-card');
  await expect(page.locator('ax-grid-card')).toContainText('kW');
  // A positive value is bought and a negative one sold. The words carry the direction, so -6600 is
  // shown as 6.6 kW without a sign.
  for (const [GridActivePower, words] of [
    [7700, /Buy from grid\s*7\.7\skW/],
    [-6600, /Sell to grid\s*6\.6\skW/],
  ] as const) {
    await site.peer('set', { edges: { edge0: { values: { '_sum/GridActivePower': GridActivePower } } } });
    await expect(monitor).toContainText(words);
  }
  letSpeak();
  // The word in the card shows that the texts have arrived. Only after that does the last check
  // tell whether the monitor has kept its wording.
  await expect(page.locator('ax-grid-card')).toContainText('Grid');
  await expect(monitor).toContainText(/Sell to grid\s*6\.6\skW/);
});

test('on the way back, the page forgets the values of the site that is left', async ({ page, site }) => {
  await site.open('/overview', 'owner3@example.com');
  await page.getByRole('link', { name: 'Familie Sommer' }).click();
  await expect(page.locator('ax-energy-monitor-card')).toContainText('kW');
  // The hold begins after the first load, so it meets only the reload.
  const letStart = await holdCode(page, MAIN);
  const reload = page.reload();
  await expect(page.locator('#ring')).toContainText('kW');
  // The step back is made while the framework is still held, so it is the page itself that has to
  // clear its ring.
  await page.evaluate(() => history.back());
  await expect(page.locator('#ring')).not.toContainText('kW');
  letStart();
  await reload;
});

for (const { what, method, error, isOnline = true, leadsTo } of [
  { what: 'a refused login', method: 'authenticateWithToken', error: { code: 1003, message: 'No' }, leadsTo: 'ax-login' },
  { what: 'a refused configuration', method: 'getEdgeConfig', error: { code: 1, message: 'No' }, leadsTo: 'ax-live .banner' },
  { what: 'a site that is offline', method: 'subscribeChannels', isOnline: false, leadsTo: 'ax-offline' },
]) {
  test(`with ${what}, the page shows no value for even a moment, and no ring on the login`, async ({ page, site }) => {
    // A value that flashes up briefly could slip between two looks of an expect. The observer runs
    // inside the page from the start and leaves a lasting mark on the html element instead.
    await page.addInitScript(() => {
      const watch = new MutationObserver(() => {
        const ring = document.getElementById('ring');
        // Two things are marked: a ring that shows a figure, and a ring that is still there when
        // the login becomes visible.
        if (ring?.textContent.includes('kW') || (ring && document.querySelector('ax-login:not(.ion-page-invisible)'))) {
          // Setting the mark is itself a change of an attribute, so the watch ends first.
          watch.disconnect();
          document.documentElement.classList.add('told');
        }
      });
      // Attributes are watched because the login becomes visible by losing a class.
      watch.observe(document, { subtree: true, childList: true, attributes: true });
    });
    await site.peer('set', { edges: { edge0: { record: { isOnline } } } });
    // The offline site needs no fault, as its record alone says that it is offline.
    if (error) {
      await site.peer('fault', { id: what, on: { method }, error });
    }
    const letStart = await holdCode(page, MAIN);
    const opening = site.open(LIVE);
    // The answer has to be out before the framework starts, so that the page meets it on its own.
    await site.log({ dir: 'out', method, count: 1, waitMs: 10_000 });
    letStart();
    await opening;
    await expect(page.locator(leadsTo)).toBeVisible();
    await expect(page.locator('html')).not.toHaveClass(/told/);
  });
}

test('the list is there although the line breaks while its code is late, and its second page waits for the scrolling', async ({
  page,
  site,
}) => {
  // The first request for the list is never answered. The break below takes it along, and the page
  // has to ask again.
  await site.peer('fault', { id: 'lost', on: { method: 'getEdges' }, times: 1, hold: true });
  const letCome = await holdCode(page, 'ax-overview');
  const opening = site.open('/overview', 'installer@example.com');
  // The outlet shows that the framework runs, while the code of the list is still held.
  await page.locator('ion-router-outlet').waitFor({ state: 'attached' });
  await site.log({ dir: 'in', method: 'getEdges', count: 1, waitMs: 10_000 });
  await site.peer('connection', { drop: 'rst' });
  // The second login has been answered, so the line is up again before the list's code arrives.
  await site.log({ dir: 'out', method: 'authenticateWithToken', count: 2, waitMs: 10_000 });
  letCome();
  await opening;
  await expect(page.locator('ax-overview li')).toHaveCount(20);
  // A third request is given 1.5 seconds to appear, and must not. The two are the lost one and its
  // repetition; the second page is not asked for until someone scrolls.
  expect(await site.log({ dir: 'in', method: 'getEdges', count: 3, waitMs: 1500 })).toHaveLength(2);
});
