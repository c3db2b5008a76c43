/*
 * Follows users through the ways into the application: password, stored token, demo link,
 * registration and the app on a phone. Most tests first plant a fault or a state in the peer, then
 * act in the page, and judge by the screen or by the requests that the peer logged. The order
 * matters, since a fault has to stand before the request that it is meant to hit. `logIn` expects
 * the form to be on screen or on its way, and does not wait for the outcome.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './site.ts';

async function logIn(page: Page, username: string): Promise<void> {
  await page.getByLabel(/Benutzer/).fill(username);
  // Without `exact`, the label would also match longer ones that contain the word, such as
  // 'Passwort bestätigen'.
  await page.getByLabel('Passwort', { exact: true }).fill('demo');
  await page.getByRole('button', { name: 'Anmelden' }).click();
}

test('a login whose connection breaks leaves the form as it was', async ({ page, site }) => {
  await site.visit('/login');
  // With `times: 1` only the first attempt is cut off, and the second one gets its answer.
  await site.peer('fault', { id: 'break', on: { method: 'authenticateWithPassword' }, times: 1, drop: 'rst' });
  await logIn(page, 'owner3@example.com');
  // The second opening is the reconnect. Pressing the button earlier could send the login into a
  // connection that is not there yet.
  await site.log({ dir: 'open', count: 2, waitMs: 5000 });
  // Nothing is filled in again, so this succeeds only if the form kept both entries.
  await page.getByRole('button', { name: 'Anmelden' }).click();
  await expect(page.getByRole('listitem')).toHaveCount(3);
});

test('a login whose connection breaks keeps the stored token, and the next connection uses it', async ({ page, site }) => {
  // The timeout keeps the stored token from logging in at once, which leaves the form on screen
  // although a token exists.
  await site.peer('fault', { id: 'late', on: { method: 'authenticateWithToken' }, times: 1, error: { code: 1, message: 'Timeout' } });
  await site.peer('fault', { id: 'break', on: { method: 'authenticateWithPassword' }, times: 1, drop: 'rst' });
  await site.open('/login', 'owner3@example.com');
  await expect(page.locator('ion-toast')).toContainText('Zeitüberschreitung');
  await logIn(page, 'installer@example.com');
  // Three items are what owner3 gets in the test above: the stored token has logged in, not the
  // installer whose attempt broke.
  await expect(page.getByRole('listitem')).toHaveCount(3);
});

test('after the connection has ended for good, a login says so and changes nothing', async ({ page, site }) => {
  await site.visit('/login');
  // The page has to be up before the connection is dropped, so that the end hits a running form.
  await page.getByRole('button', { name: 'Anmelden' }).waitFor();
  await site.peer('connection', { drop: 'clean' });
  const message = page.getByText(/Verbindung zu .* getrennt/);
  await expect(message).toBeVisible();
  await logIn(page, 'owner@example.com');
  await expect(page.getByRole('button', { name: 'Anmelden' })).toBeEnabled();
  await expect(message).toBeVisible();
  // Waits 1.5 s for a second opening and expects just the first. After a clean end, not even a
  // login attempt may connect again.
  expect(await site.log({ dir: 'open', count: 2, waitMs: 1500 })).toHaveLength(1);
});

test('new users choose their colours once; a logout answers for nobody', async ({ page, site }) => {
  const NEW_USER = 'plain@example.com';
  const question = page.locator('ax-theme-selection-popover');
  await site.open('/', NEW_USER);
  await expect(question).toBeVisible();
  // Must be in place before the drop, because the reconnect sends the token at once and has to
  // meet the refusal.
  await site.peer('fault', { id: 'refuse', on: { method: 'authenticateWithToken' }, times: 1, error: { code: 1003, message: 'Old' } });
  await site.peer('connection', { drop: 'rst' });
  await expect(page).toHaveURL(/\/login$/);
  // The question was still open when the login ended. It must go without counting as answered.
  await expect(question).toBeHidden();

  await site.peer('set', { users: { 'owner3@example.com': { settings: { theme: 'dark' } } } });
  await logIn(page, 'owner3@example.com');
  await expect(page.getByRole('listitem')).toHaveCount(3);
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');

  // owner3 has left the device dark, so the new user starts dark although he has not chosen yet.
  await site.open('/', NEW_USER);
  // Until then, the colours are those that the device was last used with.
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'dark');
  await page.getByRole('radio', { name: 'Hell' }).check();
  await question.getByText('Speichern').click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'light');
  const saved = await site.log({ dir: 'in', method: 'updateUserSettings' });
  // The log covers the whole test. A single entry shows that neither the forced logout nor
  // owner3's visit saved an answer, and that the choice was sent once.
  expect(saved.map(({ text }) => JSON.parse(text).params)).toEqual([{ settings: { theme: 'light' } }]);
});

test('the link to the demo opens its first site, in the language that it names, until another one is chosen', async ({ page, site }) => {
  // English comes twice: the third round shows that the link also wins over the Dutch that the
  // second round left behind.
  for (const { language, history } of [
    { language: 'en', history: 'History' },
    { language: 'nl', history: 'Historie' },
    { language: 'en', history: 'History' },
  ]) {
    await site.visit(`/demo?lang=${language}`);
    await expect(page).toHaveURL(/\/device\/edge5\/live$/);
    await expect(page.getByRole('button', { name: history, exact: true })).toBeVisible();
  }
  await site.visit('/user');
  await page.locator('ion-select', { hasText: 'English' }).click();
  await page.locator('ion-popover').getByText('German').click();
  await expect(page.getByText('Abmelden')).toBeVisible();
  // The address `/user` names no language, so after the reload German can only come from what was
  // chosen.
  await page.reload();
  await expect(page.getByText('Abmelden')).toBeVisible();
});

test('whoever is logged in already and opens the link to the demo stays himself', async ({ page, site }) => {
  await site.open('/demo?lang=en');
  // The demo visitor above lands on edge5. Arriving at edge0 shows that the existing login was
  // kept.
  await expect(page).toHaveURL(/\/device\/edge0\/live$/);
  await page.reload();
  // 'Historie' instead of 'History': the link's `lang=en` has not changed the language of a user
  // who was already logged in.
  await expect(page.getByRole('button', { name: 'Historie' })).toBeVisible();
});

for (const { what, refuse } of [
  {
    what: 'refuses its storage',
    // Runs inside the page, not in the test process, so it can use only what it defines itself and
    // the browser's globals.
    refuse: () => {
      for (const name of ['localStorage', 'sessionStorage']) {
        // A getter that throws makes the mere mention of the storage fail, before any method is
        // called.
        const get = () => {
          throw new DOMException('No', 'SecurityError');
        };
        Object.defineProperty(globalThis, name, { configurable: true, get });
      }
    },
  },
  {
    what: 'has no room left in its storage',
    refuse: () => {
      // Only writing through `setItem` fails here; reading still works, unlike in the case above.
      Storage.prototype.setItem = () => {
        throw new DOMException('Full', 'QuotaExceededError');
      };
    },
  },
]) {
  test(`in a browser that ${what}, somebody logs in and out`, async ({ page, site }) => {
    // Has to be added before the visit, as it takes effect when a document loads, ahead of the
    // page's own scripts.
    await page.addInitScript(refuse);
    await site.visit();
    await logIn(page, 'owner@example.com');
    await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
    await page.getByRole('button', { name: 'Menü' }).click();
    await page.getByRole('link', { name: 'owner@example.com' }).click();
    await page.getByText('Abmelden').click();
    await expect(page.getByRole('button', { name: 'Anmelden' })).toBeVisible();
  });
}

test('a new owner registers, corrects what was wrong, and logs in', async ({ page, site }) => {
  await site.visit('/login');
  await page.getByRole('button', { name: 'Konto erstellen' }).click();
  const form = page.locator('ion-modal');
  const toast = page.locator('ion-toast').last();
  await form.getByLabel('Firmenname').fill('Solar GmbH');
  await form.locator('ion-segment-button').last().click();
  // Two mistakes are planted here: 'rita@' is no complete address, and 'demo ' differs from
  // 'Demo'. The third is the consent to the terms, which is not ticked at first.
  const entries = {
    Vorname: 'Rita',
    Nachname: 'Neu',
    Straße: 'Ring 1',
    Postleitzahl: '12345',
    Ort: 'Musterstadt',
    Telefonnummer: '+49 30 1',
    'E-Mail': 'rita@',
    'E-Mail bestätigen': 'rita@example.com',
    Passwort: 'demo ',
    'Passwort bestätigen': 'Demo',
  };
  for (const [label, text] of Object.entries(entries)) {
    // The star and `exact` keep 'Passwort' and 'E-Mail' from also matching their confirmation
    // fields.
    await form.getByLabel(`${label} *`, { exact: true }).fill(text);
  }
  await form.getByLabel('Land').selectOption('Österreich');
  await form.getByLabel(/Datenschutzerklärung/).check();
  // beside the popup, to close the keyboard
  await page.mouse.click(195, 8);
  // Neither the click outside nor Escape may close the form, which the next step still needs with
  // its entries.
  await page.keyboard.press('Escape');
  await form.getByRole('button', { name: 'Erstellen' }).click();
  // Missing or invalid entries are told first; the unequal passwords come up only once these are
  // put right.
  await expect(toast).toContainText('Bitte alle Felder ausfüllen');
  await expect(form.getByRole('alert')).toHaveText('Eingabe ungültig');
  await form.getByLabel('E-Mail *', { exact: true }).fill('rita@example.com');
  await form.getByLabel(/Geschäftsbedingungen/).check();
  await form.getByRole('button', { name: 'Erstellen' }).click();
  await expect(toast).toContainText('Passwörter sind nicht gleich');
  await form.getByLabel('Passwort bestätigen').fill('demo ');
  // Cuts the connection on the request itself, so the page cannot know whether the account was
  // made and has to say so.
  await site.peer('fault', { id: 'lost', on: { method: 'registerUser' }, times: 1, apply: false, drop: 'rst' });
  await form.getByRole('button', { name: 'Erstellen' }).click();
  await expect(toast).toContainText('prüfen Sie, ob die Änderung übernommen wurde');
  await site.log({ dir: 'open', count: 2, waitMs: 5000 });
  await form.getByRole('button', { name: 'Erstellen' }).click();
  await expect(toast).toContainText('Registrierung erfolgreich');

  const [{ text }] = await site.log({ dir: 'in', method: 'registerUser', count: 1, waitMs: 5000 });
  // The password typed as 'demo ' is sent as 'demo', the chosen country as 'at', and the unticked
  // newsletter as `false`.
  expect(JSON.parse(text).params).toEqual({
    user: {
      firstname: 'Rita',
      lastname: 'Neu',
      phone: '+49 30 1',
      email: 'rita@example.com',
      password: 'demo',
      confirmPassword: 'demo',
      address: { street: 'Ring 1', zip: '12345', city: 'Musterstadt', country: 'at' },
      subscribeNewsletter: false,
      role: 'owner',
    },
    oem: 'TIRVANE',
  });
  // Nobody has chosen one yet.
  await site.peer('set', { users: { 'rita@example.com': { language: null } } });
  // Logs in with 'demo', without the blank that was typed at registration.
  await logIn(page, 'rita@example.com');
  await expect(page.getByText(/noch kein Qimo/)).toBeVisible();
});

test('inside the app of an iPhone, a password that worked is offered to the phone, once', async ({ page, site }) => {
  const offers: unknown[] = [];
  // Makes a function of the test process callable from the page. It outlives the reload, so offers
  // from both starts land in one array.
  await page.exposeFunction('offer', (login: unknown) => offers.push(login));
  await page.addInitScript(
    `phoneBridge = { platform: 'ios', isActive: async () => true, onStateChange() {}, hideSplashScreen() {}, offerToSavePassword: login => offer(login) }`,
  );
  await site.visit('/login');
  await logIn(page, 'owner@example.com');
  await expect(page.locator('ax-grid-card')).toBeVisible();
  // The second start logs in without a typed password, so it has nothing to offer and the array
  // stays at one entry.
  await page.reload();
  await expect(page.locator('ax-grid-card')).toBeVisible();
  expect(offers).toEqual([{ username: 'owner@example.com', password: 'demo' }]);
});
