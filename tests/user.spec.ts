/*
 * Checks the user page and the list of changes: editing personal details, switching language and
 * colours, and reading the notes for each version. Each test prepares the simulated peer's faults
 * first, acts on the page as a given user, and then looks at the fields, the toasts and the
 * parameters of the request that arrived. The language tests also hold back or abort script files,
 * because the texts of a language are loaded as code.
 */
import { holdCode } from './late-code.ts';
import { expect, type Site, test } from './site.ts';

const toast = 'ion-toast';

/**
 * Waits up to five seconds for a request of this method in the log and returns its parsed
 * parameters.
 */
async function lastParams(site: Site, method: string) {
  const [{ text }] = await site.log({ dir: 'in', method, count: 1, waitMs: 5000 });
  return JSON.parse(text).params;
}

test('a private user corrects the address, also after a lost answer and a refusal', async ({ page, site }) => {
  // The connection breaks on the first request for the details. The fault applies once, so the
  // address can appear only if the client asks again.
  await site.peer('fault', { id: 'lost', on: { method: 'getUserInformation' }, times: 1, drop: 'rst' });
  await site.open('/user');
  const street = page.getByLabel('Straße');
  await expect(street).toHaveValue('Sonnenweg 4');
  await expect(street).toBeDisabled();
  await page.getByText('Bearbeiten').click();
  await street.fill('Nordweg 1');
  // Resetting drops the unsaved street and restores the loaded one.
  await page.getByText('Zurücksetzen').click();
  await expect(street).toHaveValue('Sonnenweg 4');

  // On another device.
  await site.peer('set', { users: { 'owner@example.com': { information: { phone: '+49 30 1' } } } });
  await page.getByRole('button', { name: 'Bearbeiten' }).press('Enter');
  await expect(street).toBeFocused();
  await street.fill('Nordweg 2');
  // Refuses one attempt. The fields must stay editable afterwards, so that the second click can
  // send the same input.
  await site.peer('fault', { id: 'no', on: { method: 'setUserInformation' }, times: 1, error: { code: 0, message: 'Not today' } });
  await page.getByText('Speichern').click();
  await expect(page.locator(toast)).toContainText('Not today');
  await expect(street).toBeEnabled();
  await page.getByText('Speichern').click();
  // Filtered by text, because the toast of the refusal may still be on the page.
  await expect(page.locator(toast).filter({ hasText: 'Änderung übernommen' })).toBeVisible();
  await expect(street).toBeDisabled();
  // The phone number set on the other device survives, although this user edited the street alone.
  expect(await lastParams(site, 'setUserInformation')).toEqual({
    user: {
      lastname: 'Eigner',
      firstname: 'Olga',
      email: 'owner@example.com',
      phone: '+49 30 1',
      address: { street: 'Nordweg 2', zip: '12345', city: 'Musterstadt', country: 'de' },
    },
  });
});

test('somebody of a company corrects the name, and nothing else', async ({ page, site }) => {
  await site.open('/user', 'company@example.com');
  await expect(page.getByLabel('Firmenname')).toHaveValue('Schreinerei Kern GmbH');
  await page.getByText('Bearbeiten').click();
  await page.getByLabel('Nachname').fill('Kern-Kraus');
  await expect(page.getByLabel('Straße')).toBeDisabled();
  await page.getByText('Speichern').click();
  await expect(page.getByText('Karla Kern-Kraus')).toBeVisible();
  const { user } = await lastParams(site, 'setUserInformation');
  // The address can't be edited here but is sent along unchanged, while the company is left out of
  // the request.
  expect(user).toMatchObject({ lastname: 'Kern-Kraus', address: { city: 'Beispielhausen' } });
  expect(user).not.toHaveProperty('company');
});

test('details that the Backend refuses to tell cannot be overwritten with nothing', async ({ page, site }) => {
  await site.peer('fault', { id: 'no', on: { method: 'getUserInformation' }, error: { code: 0, message: 'no' } });
  await site.open('/user');
  await expect(page.getByLabel('Vorname')).toHaveCount(0);
  await expect(page.getByLabel('Straße')).toHaveValue('');
  // The street field is empty because nothing was loaded. Without a button for editing, this
  // emptiness can't be saved.
  await expect(page.getByText('Bearbeiten')).toHaveCount(0);
});

test('language and colours change at once, and a refusal is told with its reason', async ({ page, site }) => {
  await site.peer('fault', { id: 'no', on: { method: 'updateUserLanguage' }, error: { code: 0, message: 'Not today' } });
  await site.open('/user');
  await expect(page.getByLabel('Straße')).toHaveValue('Sonnenweg 4');
  await page.locator('ion-select', { hasText: 'German' }).last().click();
  await page.locator('ion-popover').getByText('English').click();
  // The refusal is already reported in English: the page switches before the answer and stays
  // switched.
  await expect(page.locator(toast)).toContainText(/Change failed\s+Not today/);
  await expect(page.getByLabel('Street')).toHaveValue('Sonnenweg 4');
  await expect(page.getByText('Germany').last()).toBeVisible();
  expect(await lastParams(site, 'updateUserLanguage')).toEqual({ language: 'en' });

  await page.locator('ion-select', { hasText: 'Light' }).click();
  await page.locator('ion-popover').getByText('Dark').click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  expect(await lastParams(site, 'updateUserSettings')).toEqual({ settings: { theme: 'dark' } });
});

test('a language whose texts do not arrive is not taken', async ({ page, site }) => {
  await site.open('/user');
  // File names tell nothing about the language, so each script is fetched and recognised by a
  // French text within it. That one is aborted, the others are passed on as they came.
  await page.route('**/*.js', async route => {
    const response = await route.fetch();
    await ((await response.text()).includes('Se déconnecter') ? route.abort() : route.fulfill({ response }));
  });
  const languages = page.locator('ion-select', { hasText: 'German' }).last();
  await languages.click();
  await page.locator('ion-popover').getByText('French').click();
  await expect(page.locator(toast)).toContainText('Änderung fehlgeschlagen');
  // This locator looks for the select that shows German, so its visibility proves that the choice
  // has fallen back.
  await expect(languages).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('LANGUAGE'))).not.toBe('fr');

  // Those that come after another choice don't undo it.
  const letTextsCome = await holdCode(page, 'Cerrar sesión');
  // Spanish is chosen first but its texts are held, so the select still shows German and the same
  // locator finds it for English.
  for (const name of ['Spanish', 'English']) {
    // The previous popover has to be gone before the select can be clicked again.
    await expect(page.locator('ion-popover')).toHaveCount(0);
    await languages.click();
    await page.locator('ion-popover').getByText(name).click();
  }
  await expect(page.getByText('Sign Out')).toBeVisible();
  // Starts listening before the texts are let go, otherwise the response could be missed. A body
  // that can't be read counts as empty and doesn't match.
  const texts = page.waitForResponse(async response => (await response.text().catch(() => '')).includes('Cerrar sesión'));
  letTextsCome();
  // Importing the same address waits until the Spanish module has been loaded and evaluated, so
  // the check below comes after the late arrival. Returning null avoids handing the module itself
  // back to the test.
  await page.evaluate(file => import(file).then(() => null), (await texts).url());
  expect(await page.evaluate(() => localStorage.getItem('LANGUAGE'))).toBe('en');
});

test('everybody reads what changed, administrators also what concerns them alone', async ({ page, site }) => {
  await site.open('/user');
  await page.getByText('2025.4.1').click();
  await expect(page.getByRole('heading', { name: /^Version/ }).first()).toHaveText('Version 2025.4.1');
  await expect(page.getByText('nur sichtbar für')).toHaveCount(0);
  const shown = await page.getByRole('listitem').count();
  await page.getByText('Alle anzeigen').click();
  // The count taken before the click is the baseline, so the test doesn't depend on how many notes
  // there are.
  await expect.poll(() => page.getByRole('listitem').count()).toBeGreaterThan(shown);

  await site.open('/changelog', 'admin@example.com');
  await expect(page.getByText("nur sichtbar für 'admin'").first()).toBeVisible();
  await expect(page.getByText("nur sichtbar für 'installer'").first()).toBeVisible();
});
