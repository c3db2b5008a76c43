/*
 * Tests the navigation sheet on a phone-sized page. The first test holds back the sheet's code
 * until a popup has the focus, then checks that the latecomer takes neither the focus nor the
 * Escape key. The second moves the sheet between its three heights by dragging, by keyboard, and
 * by focusing a card that it would cover.
 */
import { holdCode } from './late-code.ts';
import { expect, test } from './site.ts';

const CARD = 'ax-fix-active-power-card .card';

test.use({ viewport: { width: 390, height: 800 }, reducedMotion: 'reduce' });

test('a sheet that comes after a popup leaves it the focus and the Escape key', async ({ page, site }) => {
  const letSheetCome = await holdCode(page, 'navigation-sheet');
  await site.open('/device/edge5/live', 'admin@example.com');
  const heading = await page.locator(`${CARD} h2`).first().innerText();
  await page.locator(CARD).first().click();
  await expect(page.getByRole('dialog', { name: heading })).toBeFocused();
  letSheetCome();
  await expect(page.locator('.navigation-sheet')).toBeVisible();
  await expect(page.getByRole('dialog')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.locator(CARD).first()).toBeFocused();
});

test('the sheet is dragged or stepped through its heights, and hides no card that has the focus', async ({ page, site }) => {
  await site.open('/device/edge5/live', 'admin@example.com');
  const sheet = page.getByRole('navigation', { name: 'Weitere Seiten' });
  const handle = sheet.getByRole('button', { name: 'Weitere Seiten zeigen oder verbergen' });
  const height = () => expect.poll(async () => Math.round((await sheet.boundingBox())!.height));
  await height().toBe(80);
  await expect(page.locator('.navigation-sheet :focus')).toHaveCount(0);
  const lastPage = sheet.getByRole('button').last();
  await lastPage.focus();
  await expect(lastPage).toBeInViewport({ ratio: 0.99 });

  await handle.hover();
  await page.mouse.down();
  // Let go at half of the 800 pixels, the sheet goes on by itself to 720.
  await page.mouse.move(195, 400);
  await page.mouse.up();
  await height().toBe(720);
  // Enter goes round in a circle: from 720 to 32, then 80, then 720 again, which leaves the sheet
  // tall for the card below.
  for (const next of [32, 80, 720]) {
    await handle.press('Enter');
    await height().toBe(next);
  }

  const last = page.locator('ax-live .card.tappable').last();
  await last.focus();
  await height().toBe(80);
  await expect(last).toBeInViewport({ ratio: 0.99 });
});
