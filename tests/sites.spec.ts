import type { Page } from '@playwright/test';
import { expect, test } from './site.ts';

const INSTALLER = 'installer@example.com';

async function logIn(page: Page, username: string): Promise<void> {
  await page.getByLabel(/Benutzer/).fill(username);
  await page.getByLabel('Passwort', { exact: true }).fill('demo');
  await page.getByRole('button', { name: 'Anmelden' }).click();
}

test('an installer finds one of 45 sites by search and by filter, and the next user sees only her own', async ({ page, site }) => {
  await site.visit();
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
  await page.getByText('Abmelden').click();
  await logIn(page, 'owner3@example.com');
  await expect(page.getByRole('listitem')).toHaveCount(3);
  await expect(page.getByLabel('Suchen')).toHaveValue('');
  await expect(page.getByLabel('Systemzustand')).toBeHidden();
});

test('a page of sites that fails is asked for again, and no site is missing', async ({ page, site }) => {
  await site.open('/overview', INSTALLER);
  const sites = page.getByRole('listitem');
  await expect(sites).toHaveCount(20);
  await site.peer('fault', { id: 'fail', on: { method: 'getEdges' }, times: 1, error: { code: 1, message: 'Busy' } });
  await sites.last().scrollIntoViewIfNeeded();
  await expect(page.getByRole('alert')).toContainText('konnten nicht geladen werden');
  await expect(sites).toHaveCount(40);
  await expect(page.getByRole('alert')).toBeHidden();
  await sites.last().scrollIntoViewIfNeeded();
  await expect(sites).toHaveCount(45);
  const ids = (await sites.allTextContents()).map(text => /ID: (\S+)/.exec(text)?.[1]);
  expect(new Set(ids).size).toBe(45);
});

test('after two quick clicks on two sites, everything shown belongs to the second', async ({ page, site }) => {
  await site.peer('set', {
    edges: { edge0: { values: { '_sum/GridActivePower': 1100 } }, edge2: { values: { '_sum/GridActivePower': 2200 } } },
  });
  await site.open('/overview', INSTALLER);
  await page.getByRole('link', { name: 'Familie Berg' }).waitFor();
  await page.evaluate(() => {
    const links = [...document.querySelectorAll<HTMLElement>('li a')];
    links.find(link => link.textContent.includes('Familie Sommer'))!.click();
    links.find(link => link.textContent.includes('Familie Berg'))!.click();
  });
  await expect(page).toHaveURL(/\/device\/edge2\/live$/);
  await expect(page.locator('ax-grid')).toContainText('2,2 kW');
  await expect(page).toHaveTitle(/edge2/);
});
