/*
 * Plays a running page whose later files have vanished from the server, as after a new release.
 * `openAndLoseFiles` opens the live screen, then answers requests for further chunks with 404 and
 * counts page loads. The tests use that count to tell one new start from none, and check that the
 * user is told when a start does not help or is not possible.
 */
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';

const NOTICE = 'Ein Teil der Anwendung konnte nicht geladen werden.';

/** Opens the live screen. From then on its further files are gone: until the page is loaded again, or for good. Counts those loads. */
async function openAndLoseFiles(page: Page, site: Site, lost: 'until reload' | RegExp): Promise<() => number> {
  await site.open('/device/edge0/live');
  await expect(page.locator('ax-evcs-cluster-card')).toContainText(/\d/);
  let loads = 0;
  // Registered after the first opening, which therefore does not count: 1 means one reload.
  page.on('request', request => request.isNavigationRequest() && loads++);
  await page.route('**/chunk-*.js', async route => {
    // With a pattern, the file's text decides, as chunk names do not tell the content. This
    // `fetch` runs in the test process and so does not pass through the route again.
    const isGone = lost === 'until reload' ? loads === 0 : lost.test(await (await fetch(route.request().url())).text());
    await (isGone ? route.fulfill({ status: 404 }) : route.continue());
  });
  // Returns a function because the count goes on after this helper has ended.
  return () => loads;
}

// A route handler may still be waiting for its file when the test ends; its late failure should
// not spoil the result.
test.afterEach(({ page }) => page.unrouteAll({ behavior: 'ignoreErrors' }));

test('a tap on a card of a former release brings the new one', async ({ page, site }) => {
  const loads = await openAndLoseFiles(page, site, 'until reload');
  // Waiting starts before the tap, as a quick reload could otherwise be over before anyone
  // listens.
  const reloaded = page.waitForEvent('load');
  await page.locator('ax-grid-card .card').click();
  await reloaded;
  await page.locator('ax-grid-card .card').click();
  await expect(page.getByRole('dialog', { name: 'Netz' })).toBeVisible();
  expect(loads()).toBe(1);
});

test('a page whose file stays away is tried with one new start, and then the user is told', async ({ page, site }) => {
  const loads = await openAndLoseFiles(page, site, /ax-contact-details/);
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'owner@example.com' }).click();
  await expect(page.getByText(NOTICE)).toBeVisible();
  // Exactly one: the missing file leads to a new start, but not to an endless row of them.
  expect(loads()).toBe(1);
});

test('a site goes on with its values when the page that was to follow cannot come', async ({ page, site }) => {
  await openAndLoseFiles(page, site, /ax-contact-details/);
  // The start page cannot be fetched, so a new start would lose the running page.
  await page.route(/\/$/, route => route.abort());
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'owner@example.com' }).click();
  await expect(page.getByText(NOTICE)).toBeVisible();
  // Sent only after the failure: 4200 W appearing as 4,2 kW proves that the connection still
  // delivers values.
  await site.peer('set', { edges: { edge0: { values: { '_sum/GridActivePower': 4200 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');
});

for (const { where, prepare } of [
  { where: 'while the server is away', prepare: (page: Page) => page.route(/\/$/, route => route.abort()) },
  {
    where: 'within the installation assistant',
    // Changes only the address, without loading or navigating, so the page believes itself inside
    // the assistant.
    prepare: (page: Page) => page.evaluate(() => history.replaceState(history.state, '', '/overview/installation')),
  },
]) {
  test(`${where} the page stays, and the user is told`, async ({ page, site }) => {
    const loads = await openAndLoseFiles(page, site, 'until reload');
    await prepare(page);
    await page.getByRole('button', { name: 'Menü' }).click();
    await expect(page.getByText(NOTICE)).toBeVisible();
    expect(loads()).toBe(0);
  });
}

test('a start that loses the main file is tried again, once the server is back', async ({ page, site }) => {
  let loads = 0;
  await page.route('**/main-*.js', route => (loads < 2 ? route.abort() : route.continue()));
  // The page itself comes, stays away once, and comes again.
  await page.route(/\/live$/, route => (++loads === 2 ? route.abort() : route.continue()));
  await site.open('/device/edge0/live');
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/, { timeout: 15_000 });
});
