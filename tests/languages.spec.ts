/*
 * Switches the client from one language to another and reads all visible texts, to find any that
 * stayed in the former language or appear as a bare key. The expected texts come from the
 * translation tables on disk, flattened to dotted keys and filled up with German. One test is made
 * for each language, and each goes through the user page, the live view with its popups and the
 * list of sites. A last test withholds a language's texts and expects German.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, test } from './site.ts';

type Table = { [name: string]: string | Table };

/** By their titles in the choice of languages. */
const TABLES = { German: 'de', English: 'en', Czech: 'cz', Dutch: 'nl', Spanish: 'es', French: 'fr', Japanese: 'ja' };

/**
 * Turns nested groups into dotted keys: { Menu: { menu: 'X' } } becomes ['Menu.menu', 'X'].
 */
function flatten(table: Table, group = ''): [string, string][] {
  return Object.entries(table).flatMap(([name, entry]): [string, string][] =>
    typeof entry === 'string' ? [[group + name, entry]] : flatten(entry, `${group}${name}.`),
  );
}

/** All texts of a language by their keys. What its table lacks is shown in German. */
function textsIn(language: keyof typeof TABLES): Map<string, string> {
  // The path is relative to the working directory, so the tests have to be started from the
  // project's root.
  const read = (table: string) => flatten(JSON.parse(readFileSync(`src/assets/i18n/${table}.json`, 'utf8')));
  // Later entries win, so German stays just where the language has no text of its own.
  return new Map([...read('de'), ...read(TABLES[language])]);
}

/** Every text on the screen, also what only screen readers say and what the controls hold inside. */
function visibleTexts(page: Page): Promise<string[]> {
  // Runs in the browser, so the helper has to be defined inside. It calls itself for each open
  // shadow root, which querySelectorAll doesn't enter.
  return page.evaluate(() => {
    const textsOf = (root: ParentNode): (string | null)[] =>
      [...root.querySelectorAll('*')]
        .filter(element => element.checkVisibility({ visibilityProperty: true }))
        .flatMap(element => [
          ...['aria-label', 'placeholder', 'title', 'alt'].map(name => element.getAttribute(name)),
          ...[...element.childNodes].map(node => (node.nodeType === Node.TEXT_NODE ? node.textContent : null)),
          ...(element.shadowRoot ? textsOf(element.shadowRoot) : []),
        ]);
    // Missing and blank texts become empty lists, which flatMap drops.
    return textsOf(document.body).flatMap(text => text?.trim() || []);
  });
}

for (const to of Object.keys(TABLES) as (keyof typeof TABLES)[]) {
  // Each language is reached from German, and German itself from Japanese.
  const from = to === 'German' ? 'Japanese' : 'German';

  test(`from ${from} to ${to}: no screen keeps a former text or shows a key`, async ({ page, site }) => {
    const former = textsIn(from);
    const formerTexts = new Set(former.values());
    const texts = new Set(textsIn(to).values());
    await site.peer('set', { users: { 'installer@example.com': { language: from === 'German' ? 'DE' : 'JA' } } });
    // Some components bear names that are texts of the client, too.
    const names = JSON.stringify(await site.peer('get', {}));
    // A key is a fault in any case. A former text is one unless the new language uses it too, as
    // with German filling a gap, or the peer's data holds it as a quoted value.
    const isFault = (text: string) => former.has(text) || (formerTexts.has(text) && !texts.has(text) && !names.includes(`"${text}"`));
    const expectTranslated = (place: string) =>
      expect.poll(async () => (await visibleTexts(page)).filter(isFault), { message: place }).toEqual([]);

    await site.open('/overview', 'installer@example.com');
    await page.getByText('Familie Sommer').click();
    await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
    await page.getByRole('button', { name: former.get('Menu.menu') }).click();
    await page.getByRole('link', { name: 'installer@example.com' }).click();
    await page.locator('ion-select', { hasText: from }).last().click();
    await page.locator('ion-popover').getByText(to).click();
    // The list of languages must be closed first, as its own entries would be read as well.
    await expect(page.locator('ion-popover')).toHaveCount(0);
    await expectTranslated('user page');

    await page.goBack();
    await expect(page.locator('ax-grid-card')).toBeVisible();
    await expectTranslated('live');
    // all() takes the cards present at that moment without waiting, so the live view has to be
    // visible before.
    for (const card of await page.locator('ax-live .card[role=button]').all()) {
      await card.click();
      await expect(page.locator('ion-modal')).toBeVisible();
      await expectTranslated('popup');
      await page.keyboard.press('Escape');
      await expect(page.locator('ion-modal')).toHaveCount(0);
    }

    await page.goBack();
    await expect(page.getByRole('link', { name: 'Familie Sommer' })).toBeVisible();
    await expectTranslated('list');
  });
}

test('a language whose texts do not arrive leaves a client that speaks German', async ({ page, site }) => {
  await page.addInitScript(() => localStorage.setItem('LANGUAGE', 'en'));
  await page.route('**/*.js', async route => {
    const response = await route.fetch();
    // Finds the script by an English text inside it and blocks that one. The others pass
    // unchanged.
    await ((await response.text()).includes('Buy from grid') ? route.abort() : route.fulfill({ response }));
  });
  await site.visit('/login');
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeVisible();
  // Handlers may still be fetching when the test ends, and their errors must not fail it.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});
