/*
 * Checks that a site shows its present settings and values even if the peer answers late, refuses
 * or loses the line. Each test sets a fault or a change at the peer, acts on the page and reads
 * the cards or the popup. A fault without a number of times lasts until it is set again under its
 * id with times 0. That is how two of the tests let the peer answer again halfway through.
 */
import { expect, test } from './site.ts';

const CARD = 'ax-fix-active-power-card';

test('a site that was changed while another was open shows its present settings, and the next ones too', async ({ page, site }) => {
  await site.open('/overview', 'owner3@example.com');
  // Both sites are visited in turn. The bakery has then been open before, but is not the latest
  // one when its settings change.
  for (const name of ['Bäckerei Morgenrot', 'Familie Sommer']) {
    await page.getByRole('link', { name }).click();
    await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
    await page.goBack();
  }
  const change = (power: number) =>
    site.peer('set', {
      edges: { edge5: { config: { components: { ctrlFixActivePower0: { properties: { mode: 'MANUAL_ON', power } } } } } },
    });
  await change(4321);
  // The configuration comes 1.5 seconds late, which leaves time to open the popup before it. Even
  // so the field has to end up with 4321 and not with an older figure.
  await site.peer('fault', { id: 'late', on: { method: 'getEdgeConfig' }, times: 1, delayMs: 1500 });
  await page.getByRole('link', { name: 'Bäckerei Morgenrot' }).click();
  await page.locator(`${CARD} .card`).click();
  await expect(page.locator('ion-modal input').first()).toHaveValue('4.321');
  // This change arrives while the popup is open, and the field has to follow it.
  await change(-1500);
  await expect(page.locator('ion-modal input').first()).toHaveValue('-1.500');
});

test('a site that is tapped just before the login of a reconnect is answered gets its values', async ({ page, site }) => {
  await site.open('/overview', 'owner3@example.com');
  const link = page.getByRole('link', { name: 'Familie Sommer' });
  await expect(link).toBeVisible();
  // The list is already visible, so the first login is over and the fault meets only that of the
  // reconnect.
  await site.peer('fault', { id: 'slow', on: { method: 'authenticateWithToken' }, times: 1, hold: true });
  await site.peer('connection', { drop: 'rst' });
  // The second login has reached the peer but is held there. The tap below falls into this gap,
  // and the answer is released only after it.
  await site.log({ dir: 'in', method: 'authenticateWithToken', count: 2, waitMs: 5000 });
  await link.click();
  await site.peer('release', { id: 'slow' });
  await expect(page.locator('ax-production-card')).toContainText(/Garagendach\s*[\d,]+ kW/);
});

test('without a configuration a tap on a card says so, and the next one asks again', async ({ page, site }) => {
  // Every request for the configuration is refused until the fault is lifted below.
  await site.peer('fault', { id: 'no', on: { method: 'getEdgeConfig' }, error: { code: 1, message: 'no' } });
  await site.open('/device/edge0/live');
  await page.locator('ax-grid-card .card').click();
  await expect(page.locator('ion-toast')).toContainText('noch nicht gesendet');
  // A popup without a configuration would have nothing to show, so none may open.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await site.peer('fault', { id: 'no', times: 0 });
  await page.locator('ax-grid-card .card').click();
  await expect(page.getByRole('dialog', { name: 'Netz' })).toBeVisible();
});

test('a site that refuses its configuration at the start is asked until its cards are there', async ({ page, site }) => {
  await site.peer('fault', { id: 'no', on: { method: 'getEdgeConfig' }, error: { code: 1, message: 'no' } });
  await site.open('/device/edge0/live');
  const note = page.getByText('Es wird weiter versucht');
  await expect(note).toBeVisible();
  await site.peer('fault', { id: 'no', times: 0 });
  // Nothing is tapped here. The page has to ask again by itself, and the longer limit leaves it
  // time for that.
  await expect(page.getByRole('heading', { name: 'Wärmepumpe' })).toBeVisible({ timeout: 15_000 });
  await expect(note).toBeHidden();
});
