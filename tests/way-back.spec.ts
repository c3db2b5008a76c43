/*
 * Checks that the browser's way back treats open popups, menus and dialogs as steps of their own,
 * and that closed ones leave no step behind. Most tests begin with openSite, which puts the list
 * before the device page in the history; expectList then confirms the arrival there with no layer
 * left open.
 */
import type { Page } from '@playwright/test';
import { holdCode } from './late-code.ts';
import { expect, type Site, test } from './site.ts';

/**
 * Whatever matches here counts as one layer, so nested popups add up.
 */
const SHOWN = 'ion-modal, ion-popover, ion-alert, dialog[open]';

const layers = (page: Page) => page.locator(SHOWN);

/** From the list to a site, so there is a page to go back to. */
async function openSite(page: Page, site: Site): Promise<void> {
  await site.open('/overview', 'admin@example.com');
  await page.getByRole('link', { name: 'Familie Sommer' }).click();
  await expect(page.locator('ax-grid-card')).toContainText('kW');
}

/**
 * Clicks one after the other; each click waits for its element, so a later selector may name
 * something that an earlier click brings up.
 */
async function tap(page: Page, ...selectors: string[]): Promise<void> {
  for (const selector of selectors) {
    await page.locator(selector).click();
  }
}

async function expectList(page: Page): Promise<void> {
  await expect(page).toHaveURL(/overview$/);
  await expect(page.locator('ax-live')).toHaveCount(0);
  await expect(layers(page)).toHaveCount(0);
}

test("the browser's way back closes what lies on top, one after the other, and only then leaves the page", async ({ page, site }) => {
  // Each step back must take away exactly one layer and leave the address alone. With a count of 2
  // it expects two layers, goes back, expects one, goes back, and expects none.
  const closeOneByOne = async (count: number) => {
    const address = page.url();
    for (; count > 0; count--) {
      await expect(layers(page)).toHaveCount(count);
      await page.goBack();
    }
    await expect(layers(page)).toHaveCount(0);
    expect(page.url()).toBe(address);
  };
  await openSite(page, site);
  await tap(page, 'ax-header .icon-button');
  await closeOneByOne(1);
  // The time field opens a second layer above the card's popup, hence two steps back.
  await tap(page, '.card:has-text("Netzdienliche Beladung")', '.popup ion-segment-button:has-text("Manuell")', 'ax-time-field button');
  await closeOneByOne(2);
  await tap(page, 'ax-header button:has-text("Historie")', 'ax-header .period');
  await closeOneByOne(1);
  await page.goBack();
  await expect(page).toHaveURL(/live$/);
  await tap(page, 'ax-header .icon-button', 'nav a:has-text("Einstellungen")', 'a[href$="settings/system"]', 'ax-maintenance button');
  await closeOneByOne(1);

  // Going forward after the layer was closed must not add a step: a single way back still leads
  // from the system page to the settings.
  await page.goForward();
  await page.goBack();
  await expect(page).toHaveURL(/settings$/);
  await page.goBack();
  await page.goBack();
  await expectList(page);
  // Opening and closing all these layers has sent no change of the configuration.
  expect(await site.log({ dir: 'in', method: 'updateComponentConfig' })).toEqual([]);
});

test('a popup leaves nothing in the way back: not when it is closed, nor by its link, nor after a reload', async ({ page, site }) => {
  await site.peer('set', { edges: { edge0: { record: { version: '2023.1.0' } } } });
  await openSite(page, site);
  await tap(page, 'ax-grid-card .card', 'ion-modal .popup-head button:last-child');
  await expect(layers(page)).toHaveCount(0);
  // One step is enough to reach the list, so the popup closed by its button left no entry behind.
  await page.goBack();
  await expectList(page);

  await page.goForward();
  await tap(page, 'ax-storage-card .card', 'ax-extension-settings ion-toggle', 'ax-extension-settings a.action');
  await expect(page).toHaveURL(/settings\/system$/);
  await expect(layers(page)).toHaveCount(0);
  // The link was followed from within the popup, yet the way back leads straight to the live page.
  await page.goBack();
  await expect(page).toHaveURL(/live$/);

  await tap(page, 'ax-grid-card .card');
  await expect(layers(page)).toHaveCount(1);
  // Reloads while the popup is open. Afterwards a single step back must reach the list.
  await page.reload();
  await expect(page.locator('ax-grid-card')).toContainText('kW');
  await page.goBack();
  await expectList(page);
});

test('the choice of a period closes with its page, also if it was opened while the next page was on its way', async ({ page, site }) => {
  await site.open('/device/edge10/history/consumptionchart', 'history@example.com');
  await expect(page.locator('ax-footer-subnavigation')).toContainText('Phasengenau');
  // Holds back code until letThrough is called, so the period can be opened while the next page is
  // still on its way.
  const letThrough = await holdCode(page, '');
  await tap(page, 'button.option:text("Phasengenau")', '.period');
  await expect(page.locator('dialog[open]')).toBeVisible();
  // Somebody turns the phone.
  await page.setViewportSize({ width: 500, height: 900 });
  // The whole dialog must fit into the new, narrow window.
  await expect(page.locator('dialog[open]')).toBeInViewport({ ratio: 1 });
  letThrough();
  // The click succeeds only if the dialog no longer covers the page that has arrived.
  await page.locator('ax-consumption-details-page').getByRole('link', { name: 'Schließen' }).click();
  await expect(page).toHaveURL(/history$/);
});

test('two quick presses close the popup and leave the page', async ({ page, site }) => {
  await openSite(page, site);
  await tap(page, 'ax-grid-card .card');
  await expect(layers(page)).toHaveCount(1);
  // Both calls run in one go, so the second doesn't wait for the popup to close: one step for the
  // popup, one for the page.
  await page.evaluate(() => {
    history.back();
    history.back();
  });
  await expectList(page);
});
