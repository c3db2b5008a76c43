/*
 * Feeds the page with things from outside that it can't use: a broken cookie, malformed messages
 * and a policy that forbids connections. Each test brings in the disturbance first and then checks
 * what the user still sees. The second one also reads the peer's log, to which the page sends its
 * reports as logMessage requests.
 */
import { expect, test } from './site.ts';

test('a cookie that cannot be read leads to the login', async ({ page, site }) => {
  // An init script runs before the page's own scripts, so the cookie is there when they start. The
  // lone percent sign is no valid escape, and decodeURIComponent throws on it.
  await page.addInitScript(() => (document.cookie = 'token=50%; Path=/'));
  await site.visit('/overview');
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeVisible();
});

test('values that are none never reach the cards, and a huge frame is reported in short', async ({ page, site }) => {
  await site.open('/device/edge0/live');
  await expect(page.locator('ax-production-card')).toContainText(/Garagendach\s*[\d,]+ kW/);
  await site.peer('set', { edges: { edge0: { everyMs: 1e8 } } });
  await site.peer('push', {
    message: { method: 'edgeRpc', params: { edgeId: 'edge0', payload: { method: 'currentData', params: 'text' } } },
  });
  await site.peer('push', { message: { odd: 'x'.repeat(5e6) } });
  const reports = await site.log({ dir: 'in', method: 'logMessage', count: 2, waitMs: 10_000 });
  // Each report is cut down to its known phrase. One with neither phrase gives undefined and fails
  // the comparison, as does a wrong order.
  expect(reports.map(({ text }) => /Invalid notification|not a valid Request/.exec(text)?.[0])).toEqual([
    'Invalid notification',
    'not a valid Request',
  ]);
  // The odd message holds five million characters, of which the report may carry only a small
  // part.
  expect(reports[1].text.length).toBeLessThan(2000);
  await expect(page.locator('ax-production-card')).toContainText(/Garagendach\s*[\d,]+ kW/);
});

test("a connection that the page's policy blocks ends in the failure card", async ({ browser, site }) => {
  // A page of its own: here the policy is meant to complain.
  const page = await browser.newPage({ locale: 'de' });
  // The clock has to be installed before the page loads, so that the page's timers run on it and
  // can be moved on by eleven seconds below.
  await page.clock.install();
  await page.route('**/overview', async route => {
    const response = await route.fetch();
    // The real answer goes through with one header replaced. With connect-src 'none' the browser
    // itself refuses the scripts' connections, WebSockets included.
    await route.fulfill({ response, headers: { ...response.headers(), 'content-security-policy': "connect-src 'none'" } });
  });
  await page.goto(`${site.url}/overview`);
  await expect(page.getByText('Verbindung wird aufgebaut')).toBeVisible();
  await page.clock.fastForward('00:11');
  await expect(page.getByRole('heading', { name: 'Server nicht erreichbar' })).toBeVisible();
  await page.close();
});
