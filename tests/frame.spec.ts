/*
 * Opens a browser on a simulated site and checks the frame around the pages: which address a user
 * ends on, what the back button and the side menu bring up, and what stays on screen when the site
 * or the window changes. The site fixture has two sides: open loads an address as a given user,
 * while peer changes the simulated server, from channel values to planted faults and broken
 * connections. What the client asked is read from the log. Where just the later requests matter, a
 * test first takes the log's last position and passes it as after.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from './site.ts';
import { goBack } from './ways.ts';

const WIDE = { width: 1280, height: 800 };

// For each group of pages somebody who almost may open them.
for (const [username, pages] of Object.entries({
  'installer@example.com': [
    ...['channels', 'component.install', 'component.install/Meter', 'component.update', 'component.update/meter0', 'systemexecute'],
    ...['jsonrpctest', 'app/oauth', 'serviceAssistant', 'powerAssistant', 'branaServiceAssistant', 'gravorLAssistant'],
  ],
  'owner@example.com': ['network', 'network.old'],
  'guest@example.com': [
    ...['profile/meter0', 'systemlog', 'system', 'system.old', 'alerting', 'app', 'app/install/App', 'app/update/App', 'app/single/App'],
    ...['movara', 'movara/batteryExtension', 'movara/batteryExtension/electricityPriceChoice'],
  ],
})) {
  test(`${username} ends on the live screen instead of a page for others, and nothing is asked for it`, async ({ page, site }) => {
    for (const path of pages) {
      await site.open(`/device/edge0/settings/${path}`, username);
      // The redirect has to finish before the next address is opened. Otherwise a page that did
      // open would go unnoticed as soon as the loop moves on.
      await expect(page).toHaveURL(/\/device\/edge0\/live$/);
    }
    // A figure in the grid card shows that the live screen has really loaded, so the log read next
    // is not that of a page still starting.
    await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
    // These are the requests that the live screen itself may cause. Any other method name is left
    // over by the filter below, so a failure names the request that a forbidden page has sent.
    const live = ['authenticateWithToken', 'getEdge', 'subscribeEdges', 'getEdgeConfig', 'subscribeChannels'];
    const asked = new Set((await site.log({ dir: 'in' })).map(({ method }) => method!));
    expect([...asked].filter(method => !live.includes(method))).toEqual([]);
  });
}

test("somebody else's site opens as little as one that doesn't exist", async ({ page, site }) => {
  // Both addresses must end in the same place, so that the result doesn't tell whether a site of
  // that name exists.
  for (const edgeId of ['edge1', 'nothing']) {
    await site.open(`/device/${edgeId}/live`);
    // The only site of this owner.
    await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  }
});

test('an owner whose site refuses to tell of itself stays there, and is not led round in circles', async ({ page, site }) => {
  // The refusal is planted before the page opens, so it already meets the first attempt to
  // subscribe.
  await site.peer('fault', { id: 'refuse', on: { method: 'subscribeEdges' }, error: { code: 0, message: 'Busy' } });
  await site.open('/');
  await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  // Requests up to this position belong to the start and don't count. A client going in circles
  // would ask for the list again after it.
  const { last } = await site.peer('log', {});
  await page.getByRole('button', { name: 'Menü' }).click();
  // Waiting for the link gives the client time to act. A log read at once could be empty merely
  // because nothing had happened yet.
  await page.getByRole('link', { name: 'Einstellungen' }).waitFor();
  expect(await site.log({ dir: 'in', method: 'getEdges', after: last })).toEqual([]);
});

test('after a logout, the back button shows nothing of the former user', async ({ page, site }) => {
  await site.open('/overview', 'installer@example.com');
  // Going through the list instead of straight to the address puts both the list and the live
  // screen into the history, so the steps back at the end have something to uncover.
  await page.getByText('Familie Sommer').click();
  await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  await page.getByRole('button', { name: 'Systemstatus' }).click();
  await expect(page.getByText('Gesamtstatus')).toBeVisible();

  // The refusal has to be in place before the connection breaks. The other way round the client
  // could be logged in again before the fault exists.
  await site.peer('fault', { id: 'refuse', on: { method: 'authenticateWithToken' }, error: { code: 1003, message: 'Unknown' } });
  await site.peer('connection', { drop: 'rst' });
  await expect(page).toHaveURL(/\/login$/);
  await expect(page.getByText('Gesamtstatus')).toBeHidden();
  for (let step = 0; step < 2; step++) {
    await page.evaluate(() => history.back());
    await expect(page).toHaveURL(/\/login$/);
    await expect(page.getByLabel('Passwort', { exact: true })).toBeVisible();
    // count() doesn't wait, so it comes after the two checks that do. The popup is on the list
    // because the system state was still open at the logout.
    expect(await page.locator('ax-live, ax-overview, ion-modal').count()).toBe(0);
  }
});

test('the user page leads back to the open site, whose values go on; a logout leads to the login for good', async ({ page, site }) => {
  await site.open('/device/edge0/live');
  // The way through the menu puts the user page on top of the open site, which is what the step
  // back relies on. The heading is awaited so that the next action meets the page and not the
  // menu.
  const openUserPage = async () => {
    await page.getByRole('button', { name: 'Menü' }).click();
    await page.getByRole('link', { name: 'owner@example.com' }).click();
    await expect(page.getByRole('heading', { name: 'Benutzer', level: 1 })).toBeVisible();
  };
  await openUserPage();
  await goBack(page);
  // The value is set after the return, so 4,2 kW for 4200 can't be left over from before the user
  // page.
  await site.peer('set', { edges: { edge0: { values: { '_sum/GridActivePower': 4200 } } } });
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');

  await openUserPage();
  await page.getByRole('button', { name: 'Abmelden' }).click();
  await expect(page).toHaveURL(/\/login$/);
  await page.evaluate(() => history.back());
  await expect(page.getByLabel('Passwort', { exact: true })).toBeVisible();
  await expect(page).toHaveURL(/\/login$/);
  // A count of 0 asks for more than being hidden: the name may not remain in the document at all.
  await expect(page.getByText('owner@example.com')).toHaveCount(0);
});

test('the side menu leads from a site back to the list', async ({ page, site }) => {
  await site.open('/device/edge0/live', 'installer@example.com');
  await page.getByRole('button', { name: 'Menü' }).click();
  const menu = page.getByRole('dialog', { name: 'Menü' });
  // With a list, toHaveText also checks number and order, so a fourth link would fail here.
  await expect(menu.getByRole('link')).toHaveText([/Ina Installateur\s*installer@example.com/, 'Alle Systeme', 'Einstellungen']);
  await menu.getByRole('link', { name: 'Alle Systeme' }).click();
  await expect(menu).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Alle Systeme' })).toBeVisible();

  // No site is open any more.
  await page.getByRole('button', { name: 'Menü' }).click();
  // The locator is looked up anew at each use, so menu now means the dialog just opened.
  await expect(menu.getByRole('link', { name: 'Einstellungen' })).toBeHidden();
});

test('the system state tells which component reports what, and stops asking when it is closed', async ({ page, site }) => {
  const values = { '_sum/State': 3, 'ess0/State': 3, 'ess0/CommunicationFailed': 1 };
  await site.peer('set', { edges: { edge0: { values } } });
  await site.open('/device/edge0/live');
  await page.getByRole('button', { name: 'Systemstatus Fehler' }).click();
  await page.getByRole('button', { name: /ess0/ }).click();
  const report = page.getByText('Die Kommunikation mit dem Gerät ist gestört.');
  await expect(report).toBeVisible();
  // The step to the parent element takes in the level that stands before the message. innerText
  // gives it as rendered: the level, one white space, then the message.
  expect(await report.locator('..').innerText()).toMatch(/^Fehler\sDie/);

  // Both State channels are left out of this call, so the line has to follow its own channel and
  // not the overall state.
  await site.peer('set', { edges: { edge0: { values: { 'ess0/CommunicationFailed': 0 } } } });
  await expect(report).toBeHidden();

  const { last } = await site.peer('log', {});
  await page.getByRole('button', { name: 'Schließen' }).click();
  // The position was taken before closing, so this is the subscription that closing has caused. It
  // must still hold the overall state, which the live screen goes on showing, but not the detail
  // from the popup.
  const [{ text }] = await site.log({ dir: 'in', method: 'subscribeChannels', after: last, count: 1, waitMs: 5000 });
  expect(text).toContain('_sum/State');
  expect(text).not.toContain('ess0/CommunicationFailed');
});

test('pages below the live screen are offered while the live screen stays usable', async ({ page, site }) => {
  await site.open('/device/edge5/live', 'admin@example.com');
  await expect(page.getByRole('button', { name: 'Ladepunkt 10' })).toBeVisible();
  // The change of site goes through the menu and the list, not through site.open, so a button kept
  // from the first site would show up on the second.
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'Alle Systeme' }).click();
  await page.getByText('Familie Sommer').click();
  await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  // This site has none.
  await expect(page.getByRole('button', { name: 'Ladepunkt 10' })).toBeHidden();
});

test('an outage that the status service reports is shown until it is over', async ({ page, site }) => {
  // The clock must be in place before the page sets its timers, or fastForward couldn't move them.
  await page.clock.install();
  await site.peer('set', { status: 3 });
  await site.open('/device/edge0/live');
  const link = page.getByRole('link', { name: 'status.example.com' });
  await expect(link).toBeVisible();
  for (const { status, isShown } of [
    { status: 5, isShown: true },
    { status: 1, isShown: false },
  ]) {
    await site.peer('set', { status });
    // Listening starts before the clock is moved, as the answer might otherwise be missed.
    // Awaiting it matters most in the first round: the link is visible already, and the check
    // would pass on the old status.
    const answered = page.waitForResponse(/components\/3/);
    await page.clock.fastForward('05:00');
    await answered;
    await expect(link).toBeVisible({ visible: isShown });
  }
});

test('the open site is named: at the foot of a wide window with its version, on a phone in the header', async ({ page, site }) => {
  await page.setViewportSize(WIDE);
  await site.open('/device/edge7/live', 'installer@example.com');
  await expect(page.getByRole('contentinfo')).toHaveText('Teststand Werkstatt | edge7 | Version 2025.5.0');
  await expect(page).toHaveTitle('Qimo | edge7');
  await page.setViewportSize({ width: 576, height: 800 });
  await expect(page.getByRole('contentinfo')).toBeHidden();
  await expect(page.getByText('Teststand Werkstatt')).toBeInViewport();
});

test('after a change of page the keyboard goes on from the heading, and reaches the add button before the list', async ({ page, site }) => {
  await site.open('/user', 'installer@example.com');
  await goBack(page);
  await expect(page.getByRole('heading', { name: 'Alle Systeme' })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.locator('ax-add-edge button')).toBeFocused();
  await page.reload();
  const first = page.locator('ax-overview .card').first();
  await expect(first).toBeInViewport();
  // End scrolls the list only if the key reaches it. After the reload nothing has been clicked, so
  // the page itself must have put the focus in the right place.
  await page.keyboard.press('End');
  await expect(first).not.toBeInViewport();

  // Nor does a press in the head of a page, or a popup that was just opened, take the keys away.
  await page.setViewportSize({ width: 1280, height: 400 });
  await site.open('/device/edge30/live', 'loads@example.com');
  const last = page.getByRole('heading', { name: 'Rollerplatz' });
  await expect(last).toBeAttached();
  // Attached but out of view means that the content is longer than the low window, so End has
  // somewhere to go.
  await expect(last).not.toBeInViewport();
  // Either may still be on its way.
  const goDownTo = (end: Locator) =>
    expect(async () => {
      // Press and check are repeated together until both succeed. The short timeout lets another
      // press follow soon if one came before the page or popup could take it.
      await page.keyboard.press('End');
      await expect(end).toBeInViewport({ timeout: 500 });
    }).toPass();
  await page.getByRole('button', { name: 'Live' }).click();
  await goDownTo(last);
  await page.locator('ax-consumption-card .card').click();
  await goDownTo(page.locator('ion-modal .info-line'));
});
