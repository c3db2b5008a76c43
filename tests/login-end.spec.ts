/*
 * Checks what a tab keeps when its login changes or ends: through another user's token, a logout
 * in a second tab, or a logout that is refused. `site.peer` steers the server's side and
 * `site.log` tells what passed over the connection. The first two tests fill the tab with traces
 * of one user, such as session entries, open popups and a search, then end his login and look for
 * leftovers before the next user works on.
 */
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';

/** As another tab of the same browser would: this tab notices with its next connection. */
async function logInElsewhere(page: Page, site: Site, username: string): Promise<void> {
  // The peer must know the token before the cookie names it, otherwise the next connection would
  // present a token that belongs to nobody.
  await site.peer('set', { tokens: { other: username } });
  await page.context().addCookies([{ name: 'token', value: 'other', url: site.url }]);
}

async function logIn(page: Page, username: string): Promise<void> {
  await page.getByLabel(/Benutzer/).fill(username);
  await page.getByLabel('Passwort').first().fill('demo');
  // `fill` leaves the focus in the password field, so Enter submits the form from there.
  await page.keyboard.press('Enter');
}

async function openUserPage(page: Page, username: string): Promise<void> {
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: username }).click();
}

async function chooseDark(page: Page): Promise<void> {
  await page.locator('ion-select', { hasText: 'Light' }).click();
  await page.locator('ion-popover').getByText('Dark').click();
  // A popover that is still closing would lie over whatever the caller clicks next.
  await expect(page.locator('ion-popover')).toHaveCount(0);
}

test("a reconnect that finds another user's token leaves nothing of the former user", async ({ page, site }) => {
  await site.open('/user');
  await page.getByText('Bearbeiten').click();
  await page.getByLabel('Straße').fill('Olgas Weg 1');
  await page.evaluate(() => Object.assign(sessionStorage, { LABEL_Netz: 'false', user: 'owner', ibn: '{}' }));
  // Cuts the connection and admits no new one, so the choice of the dark theme is made offline and
  // stays unsent.
  await site.peer('connection', { accept: false, drop: 'rst' });
  await chooseDark(page);
  await page.locator('ion-select', { hasText: 'German' }).last().click();
  // Left open on purpose: the change of user must also remove this popover, not only the page
  // below it.
  await expect(page.locator('ion-popover')).toBeVisible();

  // Has to happen before connections are accepted again, because the first reconnect already picks
  // up the cookie.
  await logInElsewhere(page, site, 'company@example.com');
  await site.peer('connection', { accept: true });
  await expect(page.getByRole('link', { name: /edge4/ })).toBeVisible();
  await expect(page.locator('ax-user, ion-popover')).toHaveCount(0);
  expect(await page.evaluate(() => Object.keys(sessionStorage))).toEqual([]);

  await openUserPage(page, 'company@example.com');
  await expect(page.getByLabel('Straße')).toHaveValue('Hobelgasse 1');
  // Gives a late request 700 ms to turn up. The dark theme chosen offline belongs to the former
  // user and must not be saved for this one.
  expect(await site.log({ dir: 'in', method: 'updateUserSettings', count: 1, waitMs: 700 })).toEqual([]);
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'light');
});

test('a logout in another tab ends this one too, and the next user starts with a list of his own', async ({ page, site }) => {
  await site.open('/overview', 'installer@example.com');
  await page.getByRole('searchbox').fill('Sommer');
  await expect(page.locator('ax-overview li')).toHaveCount(1);
  await page.getByRole('link', { name: 'Familie Sommer' }).click();
  await page.locator('ax-grid-card .card').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.evaluate(() => Object.assign(sessionStorage, { user: 'installer@example.com', ibn: '{}' }));

  // A page of the same context shares its cookies, so both tabs hold one login.
  const otherTab = await page.context().newPage();
  await otherTab.goto(`${site.url}/user`);
  await otherTab.getByText('Abmelden').click();
  await expect(page.locator('ax-overview, ax-live, ion-modal')).toHaveCount(0);
  await expect(page).toHaveTitle('Qimo');
  await site.log({ dir: 'open', count: 3, waitMs: 5000 });
  // The last message being the logout shows that the first tab asked for nothing more in the
  // former user's name.
  expect((await site.log({ dir: 'in' })).at(-1)!.method).toBe('logout');
  expect(await page.evaluate(() => Object.keys(sessionStorage))).toEqual([]);
  await logIn(page, 'company@example.com');
  await expect(page.locator('ax-overview li')).toHaveCount(2);
  // Had 'Sommer' survived, it would still narrow the next user's list.
  await expect(page.getByRole('searchbox')).toHaveValue('');
});

test('a refused logout is told, and leaves the user all that he had', async ({ page, site }) => {
  const settings = { theme: 'light', jsonrpcTest: true };
  await site.peer('set', { users: { 'installer@example.com': { settings } } });
  await site.peer('fault', { id: 'no', on: { method: 'logout' }, error: { code: 0, message: 'no' } });
  await site.open('/overview', 'installer@example.com');
  await openUserPage(page, 'installer@example.com');
  await page.getByText('Abmelden').click();
  await expect(page.locator('ion-toast')).toContainText('Sie sind weiterhin angemeldet');

  await chooseDark(page);
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  // The spread keeps `jsonrpcTest: true` and replaces only the theme, so saving one setting must
  // not lose the others.
  expect((await site.peer('get')).users['installer@example.com'].settings).toEqual({ ...settings, theme: 'dark' });
  await page.goBack();
  await expect(page.locator('ax-filter')).toBeVisible();
  await expect(page.locator('ax-add-edge')).toBeAttached();
});
