/*
 * Drives the list of sites, a single site and the user's page, while the simulator is told what to
 * send, refuse or cut off. The log of requests matters as much as the screen: a test notes its
 * `last` entry, acts, and then looks at what came `after`. Where a further request must not come,
 * the log is asked for one more than expected, and the wait runs out.
 */
import type { Page } from '@playwright/test';
import { holdCode } from './late-code.ts';
import { expect, test } from './site.ts';
import { goBack } from './ways.ts';

const INSTALLER = 'installer@example.com';

async function logIn(page: Page, username: string): Promise<void> {
  await page.getByLabel(/Benutzer/).fill(username);
  await page.getByLabel('Passwort', { exact: true }).fill('demo');
  await page.getByRole('button', { name: 'Anmelden' }).click();
}

test('from the login to one of 45 sites, to other colours and another language, back to live values, and on to the next user', async ({
  page,
  site,
}) => {
  await site.visit();
  // Marks this document. A full page load would lose the mark, so finding `#first-load` at the
  // very end shows that login, settings, logout and the second login all happened without one.
  await page.evaluate(() => (document.body.id = 'first-load'));
  await logIn(page, INSTALLER);
  await page.getByLabel('Suchen').fill('morgenrot');
  await expect(page.getByRole('listitem')).toHaveText([/Bäckerei Morgenrot/]);
  await page.getByLabel('Suchen').fill('');
  await expect(page.getByRole('listitem')).toHaveCount(20);

  await page.locator('ion-select').last().click();
  await page.getByRole('checkbox', { name: 'Fehler' }).click();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('listitem')).toHaveText([/Bäckerei Morgenrot/]);
  await page.getByRole('link', { name: 'Bäckerei Morgenrot' }).click();
  await expect(page).toHaveURL(/\/device\/edge5\/live$/);

  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: INSTALLER }).click();
  await page.locator('ion-select', { hasText: 'Light' }).click();
  await page.locator('ion-popover').getByText('Dark').click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  await page.locator('ion-select', { hasText: 'German' }).click();
  await page.locator('ion-popover').getByText('English').click();
  await page.getByRole('button', { name: 'Back' }).click();
  // The decimal sign proves the language: 4200 reads 4.2 kW in English, where the German page
  // shows 4,2 kW.
  await site.peer('set', { edges: { edge5: { values: { '_sum/GridActivePower': 4200 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('4.2 kW');

  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('link', { name: INSTALLER }).click();
  await page.getByText('Sign Out').click();
  await page.getByLabel(/User/).fill('owner3@example.com');
  await page.getByLabel('Password', { exact: true }).fill('demo');
  await page.getByRole('button', { name: 'Sign in' }).click();
  // This user's own language and colours, sites and rights, and nothing of the search.
  await expect(page.getByRole('listitem')).toHaveCount(3);
  await expect(page.getByLabel('Suchen')).toHaveValue('');
  await expect(page.getByLabel('Systemzustand')).toBeHidden();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'light');
  await expect(page.locator('#first-load')).toBeAttached();
});

test('a page of sites that fails is asked for again, and no site is missing but one that is broken', async ({ page, site }) => {
  await site.open('/overview', INSTALLER);
  const sites = page.getByRole('listitem');
  await expect(sites).toHaveCount(20);
  const [{ text }] = await site.log({ dir: 'out', method: 'getEdges' });
  // Nineteen good sites and a null in place of the twentieth, so the reloaded list counts 19. The
  // fault must be set before the reload, and it answers one request, which leaves the later pages
  // whole.
  const edges = [...JSON.parse(text).result.edges.slice(0, 19), null];
  await site.peer('fault', { id: 'broken', on: { method: 'getEdges' }, times: 1, result: { edges } });
  await page.reload();
  await expect(sites).toHaveCount(19);
  // The second page fails once. The alert goes without a click when the page has been asked for
  // again: 19 and 20 make 39.
  await site.peer('fault', { id: 'fail', on: { method: 'getEdges' }, times: 1, error: { code: 1, message: 'Busy' } });
  await sites.last().scrollIntoViewIfNeeded();
  await expect(page.getByRole('alert')).toContainText('konnten nicht geladen werden');
  await expect(sites).toHaveCount(39);
  await expect(page.getByRole('alert')).toBeHidden();
  await sites.last().scrollIntoViewIfNeeded();
  // The third page brings the last 5 of 45 sites; without the broken one, 44 remain. The distinct
  // ids are counted too, because the number of rows would not betray a site shown twice in place
  // of another.
  await expect(sites).toHaveCount(44);
  const ids = (await sites.allTextContents()).map(text => /ID: (\S+)/.exec(text)?.[1]);
  expect(new Set(ids).size).toBe(44);

  // However often the line breaks, each page is asked for once.
  await site.peer('fault', { id: 'slow', on: { method: 'getEdges' }, answer: false });
  // Three pages are loaded by now, so a new connection should bring three requests. They stay
  // unanswered, so the next break finds them still open; if they piled up, a later round would
  // count more than three.
  for (let breaks = 0; breaks < 3; breaks++) {
    const { last: after } = await site.peer('log', {});
    await site.peer('connection', { drop: 'rst' });
    await site.log({ dir: 'out', method: 'authenticateWithToken', after, count: 1, waitMs: 5000 });
    expect(await site.log({ dir: 'in', method: 'getEdges', after, count: 4, waitMs: 1000 })).toHaveLength(3);
  }
});

test('after two quick clicks on two sites, everything shown belongs to the second', async ({ page, site }) => {
  const siteWith = (power: number) => ({
    values: { '_sum/GridActivePower': power },
    config: {
      components: {
        ctrlFixActivePower0: {
          factoryId: 'Controller.Ess.FixActivePower',
          alias: 'Feste Leistung',
          properties: { mode: 'MANUAL_ON', power },
        },
      },
    },
  });
  // Both sites have the same component id but different powers, so a value or popup kept from the
  // first would show 1100 instead of 2200.
  await site.peer('set', { edges: { edge0: siteWith(1100), edge5: siteWith(2200) } });
  await site.open('/overview', INSTALLER);
  await page.getByRole('link', { name: 'Bäckerei Morgenrot' }).waitFor();
  // Both clicks run in one go inside the page. Sent one by one from the test, the first site might
  // already be open before the second click.
  await page.evaluate(() => {
    const links = [...document.querySelectorAll<HTMLElement>('li a')];
    links.find(link => link.textContent.includes('Familie Sommer'))!.click();
    links.find(link => link.textContent.includes('Bäckerei Morgenrot'))!.click();
  });
  await expect(page).toHaveURL(/\/device\/edge5\/live$/);
  await expect(page).toHaveTitle(/edge5/);
  await expect(page.locator('ax-grid-card')).toContainText('2,2 kW');
  await page.getByText('Feste Leistung').click();
  await expect(page.locator('ion-modal').getByLabel('Leistung', { exact: true })).toHaveValue('2.200');
});

test('a tap opens a site with one request, and one silences it when it is left, however late the next page comes', async ({
  page,
  site,
}) => {
  const openings = async (after: number) => (await site.log({ dir: 'in', method: 'subscribeEdges', after })).map(({ text }) => text);
  await site.open('/overview', INSTALLER);
  const { last: beforeTap } = await site.peer('log', {});
  await page.getByRole('link', { name: 'Familie Sommer' }).click();
  await site.controllersSubscribed();
  expect(await openings(beforeTap)).toEqual([expect.stringContaining('"edge0"')]);

  await page.getByRole('button', { name: 'Menü' }).click();
  // With its code held back, the user's page cannot appear after the click and the old site stays
  // on the screen. It must be silent by then, which shows as a subscription with an empty list of
  // channels.
  const letCome = await holdCode(page, 'ax-user');
  const { last: beforeLeaving } = await site.peer('log', {});
  const silence = { dir: 'in', method: 'subscribeChannels', after: beforeLeaving } as const;
  await page.getByRole('link', { name: INSTALLER }).click();
  const [{ text }] = await site.log({ ...silence, count: 1, waitMs: 1000 });
  expect(JSON.parse(text).params.payload.params.channels).toEqual([]);
  await expect(page.locator('ax-live')).toBeVisible();
  const { last: beforeBreak } = await site.peer('log', {});
  // A new connection made while the next page is still awaited must not subscribe the old site
  // again, so the check below still finds one request.
  await site.peer('connection', { drop: 'rst' });
  await site.log({ dir: 'out', method: 'authenticateWithToken', after: beforeBreak, count: 1, waitMs: 5000 });
  letCome();
  await expect(page.getByRole('heading', { name: 'Benutzer', level: 1 })).toBeVisible();
  expect(await site.log({ ...silence, count: 2, waitMs: 500 })).toHaveLength(1);

  await goBack(page);
  await site.peer('set', { edges: { edge0: { values: { '_sum/GridActivePower': 4200 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');
  // One for the return, and one for the new connection, if that was there before the page.
  expect((await openings(beforeLeaving)).length).toBeLessThanOrEqual(2);
});
