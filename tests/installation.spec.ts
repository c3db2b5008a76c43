// The assistant's way from step to step, its questions, and what an interruption does to them.
import type { Page } from '@playwright/test';
import { Installer } from './installer.ts';
import { expect, type Site, test } from './site.ts';

// Holds for each test in the file. With reduced motion emulated, the page sees
// prefers-reduced-motion set.
test.use({ at: '2025-06-18T13:30:00+02:00', reducedMotion: 'reduce' });

/**
 * The form in which the key field shows a complete key: four groups of four capitals. One test
 * below types the same key in small letters and without hyphens, and expects to read it back like
 * this.
 */
const BRANA = 'BRAN-BRAN-BRAN-BRAN';

/**
 * Reads the assistant's answers as the tab's session storage holds them. With no entry JSON.parse
 * turns null into null, so a caller that takes fields out of the result fails there.
 */
const storedModel = (page: Page) => page.evaluate(() => JSON.parse(sessionStorage.getItem('ibn')!));

test('only installers get there, and its code loads only then', async ({ page, site }) => {
  const scripts: Promise<string>[] = [];
  // The listener keeps promises and awaits nothing. A body can be gone once the page has moved on,
  // and the catch turns that into an empty text, so that one lost script doesn't fail the whole
  // check.
  page.on('response', response => response.url().endsWith('.js') && scripts.push(response.text().catch(() => '')));
  // Looks for a piece of a step's tag name in the code that has arrived, so it doesn't depend on
  // how script files are named. It judges the responses seen up to the call, which is why both
  // calls wait for something visible first.
  const isLoaded = async () => (await Promise.all(scripts)).some(code => code.includes('configuration-energy-flow'));
  await site.open('/overview/installation', 'owner@example.com');
  // An owner who asks for the assistant's address ends up on the live page instead.
  await expect(page).toHaveURL(/\/live$/);
  await site.open('/overview', 'installer@example.com');
  await expect(page.locator('ax-add-edge button')).toBeVisible();
  expect(await isLoaded()).toBe(false);
  await new Installer(page, site).addSite();
  await expect(page.getByText('Schritt 1', { exact: true })).toBeVisible();
  expect(await isLoaded()).toBe(true);
});

test('a wrong key and a site without connection are told, and an old site is updated before anything else', async ({ page, site }) => {
  const installer = new Installer(page, site);
  // With updateMs this large the update is still running however often the clock is moved on
  // below. The test ends it itself by setting the value to 0.
  await site.peer('set', { edges: { edge80: { host: { latestVersion: '2025.6.1', updateMs: 1e9, awayMs: 0 } } } });
  await site.keepTime();
  await installer.begin();
  // Pasted, and Enter twice, all before a slow device has drawn any of it.
  await installer.field('Installationsschlüssel').evaluate((input: HTMLInputElement) => {
    input.value = 'nope nope nope nope';
    const enter = () => new KeyboardEvent('keydown', { key: 'Enter', bubbles: true });
    // All three events are sent within one task, so the page can't draw between them. The second
    // Enter meets a form that still looks untouched, and yet the log must show a single
    // addEdgeToUser.
    [new Event('input'), enter(), enter()].forEach(event => input.dispatchEvent(event));
  });
  await expect(page.getByText('Authentifizierung fehlgeschlagen')).toBeVisible();
  expect(await site.log({ dir: 'in', method: 'addEdgeToUser' })).toHaveLength(1);
  await installer.enterKey('OFFL-OFFL-OFFL-OFFL');
  await expect(page.getByText('konnte keine Verbindung hergestellt werden')).toBeVisible();
  await expect(installer.step.getByRole('alert')).toHaveCount(0);
  // A site that was refused must not be remembered as the open one.
  expect(await page.evaluate(() => sessionStorage.getItem('edge'))).toBeNull();

  // An empty text makes type() press Delete on the selected content. The focus stays in the field,
  // which the bare keyboard calls that follow rely on.
  await installer.type('Installationsschlüssel', '');
  await page.keyboard.type('branbranbr');
  // A phone's keyboard composes whole words.
  const phone = await page.context().newCDPSession(page);
  for (const text of ['an', 'anb', 'anbr']) {
    // Each call replaces the word being composed and doesn't add to it. The field must not
    // reformat the text in the middle of that, or letters would double.
    await phone.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  }
  // Commits the composed word as 'anb'. Ten letters typed before, these three and the 'ran' below
  // make sixteen, which is exactly the complete key.
  await page.keyboard.insertText('anb');
  // Whoever is typing doesn't notice that the line breaks.
  await site.peer('connection', { drop: 'rst' });
  // Waits for the second login, the one after the break, so that the last letters are typed into a
  // page that has already gone through the reconnection.
  await site.log({ dir: 'in', method: 'authenticateWithToken', count: 2, waitMs: 10_000 });
  await page.keyboard.insertText('ran');
  await expect(installer.field('Installationsschlüssel')).toHaveValue(BRANA);
  // The key itself must stay out of the session storage, even while it stands complete in the
  // field.
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain(BRANA);
  await installer.press('Weiter');
  await expect(installer.step).toContainText('2025.6.1');
  await installer.press('Weiter');
  await expect(page.getByText('Die Version muss aktualisiert werden!')).toBeVisible();

  await installer.press('Neueste Version installieren');
  await page.getByRole('button', { name: 'Systemupdate durchführen' }).press('Enter');
  // Each attempt moves the page's clock on by 15 seconds and then checks. The checks passed in
  // have a timeout of 500 ms, so a failed one soon leads to the next move of the clock instead of
  // waiting in real time.
  const whileTimeGoesBy = (check: () => Promise<void>) => expect(() => page.clock.fastForward(15_000).then(check)).toPass();
  await whileTimeGoesBy(() => expect(installer.step.getByRole('button', { name: 'Laden' })).toBeDisabled({ timeout: 500 }));
  // While the update runs there is no way back, in contrast to the next test, where it claims 100
  // percent.
  await expect(installer.step.getByRole('button', { name: 'Zurück' })).toHaveCount(0);
  await site.peer('set', { edges: { edge80: { host: { updateMs: 0 } } } });
  await whileTimeGoesBy(() => expect(installer.step.locator('.up-to-date')).toBeVisible({ timeout: 500 }));
  await installer.next();
  await installer.at('configuration-system');
  await installer.choose('Tirvane Brana');
  await site.peer('connection', { drop: 'rst' });
  // The step has to be seen disappearing first. Otherwise the check of the radio button could pass
  // on the screen from before the break.
  await expect(installer.step).toBeHidden();
  await expect(installer.step.getByRole('radio', { name: 'Tirvane Brana' })).toBeChecked();

  // A full page load outside the assistant: the site belongs to the installer by now, but its
  // configuration was never finished.
  await page.goto(`${site.url}/device/edge80/live`);
  await expect(page.getByText('Diese Anlage ist noch nicht eingerichtet.')).toBeVisible();
});

test('an update that stands at 100 percent does not lock the installer in', async ({ page, site }) => {
  const installer = new Installer(page, site);
  const result = { running: { percentCompleted: 100, logs: [] } };
  await site.peer('fault', { id: 'update', on: { method: 'getSystemUpdateState' }, result });
  await installer.begin();
  // claim() would not do here, as it waits for the site to be up to date, and this answer never
  // lets that happen.
  await installer.enterKey(BRANA);
  await expect(installer.step).toContainText('100');
  await installer.press('Zurück');
  await installer.at('pre-installation');
});

test('nothing of one site is offered for the next, and a site that cannot update itself skips that step', async ({ page, site }) => {
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim(BRANA);
  await installer.chooseProduct('Tirvane Brana');
  // Choosing the product has led on to the variants, so three steps back pass the product and the
  // update and end at the key.
  for (const tag of ['configuration-system', 'pre-installation-update', 'pre-installation']) {
    await installer.back();
    await installer.at(tag);
  }
  // Fails a single time, so the first question for the type goes wrong and the one after the
  // reload below is answered.
  await site.peer('fault', { id: 'type', on: { method: 'getEmsType' }, times: 1, error: { code: 1, message: 'Nein' } });
  await installer.enterKey('V202-V202-V202-V202');
  await expect(installer.step).toContainText('kein Produkt gefunden');
  // The Brana's answers and serial number must be gone although the new site's type is unknown.
  // Otherwise the second site would be set up with the first one's product.
  expect(await page.evaluate(() => ['ibn', 'emsBoxSerialNumber'].map(key => sessionStorage.getItem(key)))).toEqual([null, null]);

  await page.reload();
  await installer.chooseProduct('Tirvane Maxil', 'Tirvane Maxil 30');
  await installer.at('configuration-system-variant');
  // The variant comes fourth, after key, update and product. The skipped update is still counted,
  // so the numbers don't shift for such a site.
  await expect(page.getByText('Schritt 4', { exact: true })).toBeVisible();
});

test('no step lets a wrong answer pass, or keeps one that was taken back', async ({ page, site }) => {
  // Triples the time limit, as this one test walks through nearly the whole assistant.
  test.slow();
  const installer = new Installer(page, site);
  // For steps whose button stays enabled with a wrong answer: press() waits for an enabled button,
  // so a step that disables it would time out here. The message has to stand in the step itself.
  const isRefused = async (message: string) => {
    await installer.press('Weiter');
    await expect(installer.step.locator('.fault')).toContainText(message);
  };
  await installer.begin();
  await installer.claim(BRANA);
  await installer.chooseProduct('Tirvane Brana', 'Tirvane Brana 6');

  // Before yes or no is chosen the step can't be left at all. Afterwards the button is enabled and
  // a wrong number is answered with a message.
  await expect(installer.step.getByRole('button', { name: 'Weiter' })).toBeDisabled();
  await installer.tick('Nein');
  await installer.tick('Ja');
  // One digit short. The field takes the digits alone, while the message and the stored model
  // carry them with the prefix, as in KBA123456789.
  await installer.type('Seriennummer', '12345678');
  await isRefused('KBA12345678 ist keine gültige Seriennummer. Geben Sie in dieses Feld 9 Ziffern ein.');
  await expect(installer.field('Seriennummer')).toBeFocused();
  await installer.type('Seriennummer', '123456789');
  await installer.next();
  // Goes back beyond the product and chooses the same one again. The serial number typed before
  // must survive that.
  for (const tag of ['protocol-avu-box', 'configuration-system-variant', 'configuration-system']) {
    await installer.back();
    await installer.at(tag);
  }
  await installer.chooseProduct('Tirvane Brana', 'Tirvane Brana 6');
  await expect(installer.field('Seriennummer')).toHaveValue('123456789');
  // The first call leaves the serial number, the second the installer's own data, which is
  // accepted as it was filled in.
  await installer.next();
  await installer.next();

  await installer.customer('Österreich');
  // An Austrian postcode has four digits: 944 is refused and 9446 passes. Further down a space at
  // its end must not matter either.
  await installer.type('Postleitzahl', '944');
  await isRefused('Eingabe ungültig');
  await installer.type('Postleitzahl', '9446');
  // Changes only the repetition. The first address still begins with a small c, and that
  // difference alone has to count as a mismatch.
  await installer.type('E-Mail-Adresse', 'Clara@example.com', 1);
  await isRefused('E-Mails stimmen nicht überein');
  await installer.type('E-Mail-Adresse', 'Clara@example.com');
  await installer.type('Postleitzahl', '9446 ');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Schritt 8 von 19')).toBeVisible();
  // The company is entered and then taken back by choosing the customer's address. The model at
  // the end must hold no trace of its name.
  await installer.tick('Firma');
  await installer.type('Firmenname', 'Doch nicht');
  await installer.tick('an der Adresse des Kunden');
  await installer.next();

  // Abroad nobody asks about dimming.
  await expect(page.getByText('Schritt 9 von 18')).toBeVisible();
  await installer.tick('Notstromreserve aktivieren');
  await expect(installer.step).toContainText('Aktuell: 20');
  // Tab leads from the switch to the slider, and one arrow key raises it by one, from 20 to 21.
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowRight');
  await expect(installer.step).toContainText('Aktuell: 21');
  // Switching the reserve off hides the value but doesn't forget it: switched on again it shows
  // 21, not the 20 it began with.
  await installer.tick('Notstromreserve aktivieren');
  await expect(installer.step).not.toContainText('Aktuell');
  await installer.tick('Notstromreserve aktivieren');
  await expect(installer.step).toContainText('Aktuell: 21');
  await installer.next();
  await installer.next();

  await installer.select('Wert', 'Anderer');
  // Refused for its fraction. Choosing 63 A afterwards must leave nothing of the own value, so the
  // model holds just the category and 63.
  await installer.type('Eigener Wert', '70.5');
  await isRefused('Nur positive Ganzzahlen');
  await installer.select('Wert', '63 A');
  await installer.next();

  await installer.tick('MPPT2');
  // Enter must not leave the step yet, because the check isn't confirmed. The next line would find
  // no such box if it did.
  await page.keyboard.press('Enter');
  await installer.tick('kontrolliert');
  await expect(installer.step.getByRole('button', { name: 'Weiter' })).toBeEnabled();
  await page.keyboard.press('Enter');
  await installer.at('protocol-pv');
  await isRefused('Pflichtfeld');
  await installer.type('Bezeichnung', 'Dach');
  // One below the smallest value allowed, which is 1000.
  await installer.type('Installierte Leistung', '999');
  await isRefused('größer als 999');
  // Off and on again drops the refused 999: the field comes back with 1.000, written with the
  // German separator for thousands.
  await installer.tick('MPPT2');
  await installer.tick('MPPT2');
  await expect(installer.field('Installierte Leistung')).toHaveValue('1.000');
  await installer.type('Bezeichnung', 'Garage');
  await installer.type('Installierte Leistung', '4000');
  await installer.next();

  await installer.choose('Fester Verschiebungsfaktor cos φ');
  // Without a value for cos φ the step is refused, and the focus goes to the list that lacks its
  // answer.
  await isRefused('Pflichtfeld');
  await expect(installer.step.locator('ion-select', { hasText: 'Cos-φ-Wert' })).toBeFocused();
  await installer.select('Cos-φ-Wert', '-0.95');
  await installer.select('Auswahl', 'Rundsteuerempfänger');
  await expect(installer.step.getByRole('link', { name: 'Anleitung öffnen' })).toHaveAttribute('href', /rundsteuer-gen-2/);
  // Ticked and unticked, so the confirmation counts as missing again and not as given once.
  await installer.tick('nach Anleitung installiert');
  await installer.tick('nach Anleitung installiert');
  await isRefused('Pflichtfeld');
  await installer.select('Auswahl', 'Dynamische');
  // The proposal equals the 4000 entered for MPPT2, the one string that is selected. It stays in
  // the model as proposedMaximum when 2800 replaces it.
  await expect(installer.field('Maximale Einspeiseleistung')).toHaveValue('4.000');
  // The limit itself is already too much: the value has to lie below 30.000.
  await installer.type('Maximale Einspeiseleistung', '30000');
  await isRefused('kleiner als 30.000');
  await installer.type('Maximale Einspeiseleistung', '2800');
  await installer.next();

  await expect(installer.step.getByRole('link', { name: 'AGB' })).toHaveAttribute('href', /agb\.pdf$/);
  await installer.tick('akzeptiert');
  // The summary names one missing confirmation after the other, and its messages are looked for on
  // the whole page, not in the step's .fault.
  await installer.press('Weiter');
  await expect(page.getByText('Akzeptieren Sie die AGB')).toBeVisible();
  await installer.tick('akzeptiert', 1);
  await installer.press('Weiter');
  await expect(page.getByText('Prüfen Sie, ob Batterie')).toBeVisible();

  const { avu, location, isController14aActivated, emergencyReserve, lineSideMeterFuse, pv, feedInLimitation } = await storedModel(page);
  // toEqual also fails on additional fields, so anything left over from a withdrawn answer shows
  // up here, such as the company's name or a control receiver that was given up.
  expect({ avu, location, isController14aActivated, emergencyReserve, lineSideMeterFuse, pv, feedInLimitation }).toEqual({
    avu: { isIncluded: true, serialNumber: 'KBA123456789' },
    location: { isEqualToCustomerData: true },
    isController14aActivated: false,
    emergencyReserve: { isEnabled: true, isReserveSocEnabled: true, minValue: 5, value: 21 },
    lineSideMeterFuse: { category: 1, fixedValue: 63 },
    pv: { dc: [{ isSelected: false }, { isSelected: true, alias: 'Garage', value: 4000 }] },
    feedInLimitation: {
      feedInType: 'DYNAMIC_LIMITATION',
      maximumFeedInPower: 2800,
      proposedMaximum: 4000,
      naProtection: false,
      feedInSetting: 'FIXED_POWER_FACTOR',
      fixedPowerFactor: 'LAGGING_0_95',
    },
  });
});

test('the checklist keeps its order, also over a reload, and tells what the grid code demands', async ({ page, site }) => {
  const ibn = { systemId: 'Tirvane Maxil 92', gridSetting: 'VDE-AR-N 4110' };
  await site.peer('set', { users: { 'installer@example.com': { edges: { edge85: 'installer' } } } });
  // An init script runs again at each load. The check of the length lets it fill the storage just
  // the first time, otherwise the reload below would start from these values and not from what the
  // assistant has saved.
  await page.addInitScript(stored => sessionStorage.length || Object.assign(sessionStorage, stored), {
    edge: '{"id":"edge85"}',
    ibn: JSON.stringify(ibn),
    viewIndex: '14',
  });
  await site.open('/overview/installation', 'installer@example.com');
  const installer = new Installer(page, site);
  // Locators look for their elements anew at each use, so these two also hold after the reload.
  const start = installer.step.getByRole('button', { name: 'Konfiguration starten' });
  const ticked = installer.step.getByRole('checkbox', { checked: true });
  // At first a single box can be ticked. Each of the others waits for its turn, which is why
  // tickChecklist() goes from the top.
  await expect(installer.step.getByRole('checkbox', { disabled: false })).toHaveCount(1);
  await installer.tickChecklist();
  await expect(start).toBeEnabled();
  await expect(installer.step).toContainText('Spannungsgrenze auf 650 V');

  // All 17 are ticked, so this unticks one, and with it everything that comes after. Five remain,
  // so it is the sixth item. Further down three remain, which makes that one the fourth.
  await installer.tick('Passwort eingeben');
  // The characters < and & have to appear as they are and not be read as markup.
  await expect(installer.step).toContainText('Passwort: a<b&c-service');
  await expect(ticked).toHaveCount(5);
  await installer.tick('Schritt 2/3');
  await expect(ticked).toHaveCount(3);
  await page.reload();
  await expect(ticked).toHaveCount(3);
  await expect(start).toBeDisabled();
  await expect(installer.step.getByRole('button', { name: 'Weiter' })).toBeDisabled();
  // The password is shown on the screen but must not be written into the stored answers.
  expect(JSON.stringify(await storedModel(page))).not.toContain('c-service');
});

test("the browser's way back leads from step to step, and leaves the assistant from the first one", async ({ page, site }) => {
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim(BRANA);
  await expect(page.locator('ax-header').getByText('Neue Brana mit zwei Türmen')).toBeVisible();
  // The first request for the account is held without an answer. Once it has arrived the
  // connection is dropped, so the fields below can be filled only if the client asks again.
  await site.peer('fault', { id: 'account', on: { method: 'getUserInformation' }, times: 1, hold: true });
  await installer.chooseProduct('Tirvane Brana', 'Tirvane Brana 20');
  await site.log({ dir: 'in', method: 'getUserInformation', count: 1, waitMs: 10_000 });
  await site.peer('connection', { drop: 'rst' });
  await expect(installer.field('Telefonnummer')).not.toBeEmpty();
  await installer.next();
  await installer.type('Ort', 'Talheim');
  await installer.step.locator('ion-select').click();
  await expect(page.locator('ion-alert')).toBeVisible();
  // The first way back closes the open list and stays on the step. The next one leaves the step.
  await page.goBack();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await installer.at('protocol-customer');

  await page.goBack();
  await installer.at('protocol-installer');
  // The browser's way forward must not jump over a step: the assistant stays where it is, and its
  // own button leads on.
  await page.goForward();
  await installer.at('protocol-installer');
  await installer.next();
  await expect(installer.field('Ort')).toHaveValue('Talheim');
  await installer.back();

  await page.reload();
  await installer.at('protocol-installer');
  // Both calls come in one go, before the page can react to the first. They must still count as
  // two steps, past the variant to the product, and that after a reload.
  await page.evaluate(() => {
    history.back();
    history.back();
  });
  await installer.at('configuration-system');
  await page.goBack();
  await page.goBack();
  await installer.at('pre-installation');
  await page.goBack();
  await expect(page).toHaveURL(/overview$/);
});

test('who leaves the assistant leaves its site, and finds the step again as it was', async ({ page, site }) => {
  // Only a wide window names the open site at its foot.
  await page.setViewportSize({ width: 1024, height: 768 });
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim(BRANA);
  await installer.chooseProduct('Tirvane Brana', 'Tirvane Brana 20');
  await installer.next();
  await installer.type('Ort', 'Talheim');
  await page.locator('ax-footer a').click();
  await expect(page).toHaveURL(/device\/edge80/);
  // The assistant must be gone from the document, not just hidden, so what comes back afterwards
  // was restored.
  await expect(page.locator('installation-view')).toHaveCount(0);
  await page.goBack();
  await expect(installer.field('Ort')).toHaveValue('Talheim');
  await expect(page.locator('ax-footer')).toContainText('edge80');

  await installer.type('Ort', 'Bergheim');
  await page.locator('ax-header').getByRole('button', { name: 'Zurück' }).click();
  await expect(page.locator('ax-footer')).toBeEmpty();
  // With answers left, the first link leads back into the interrupted step, so the same helper
  // serves for beginning and for going on.
  await installer.addSite();
  await expect(installer.field('Ort')).toHaveValue('Bergheim');

  // Neither a refused site nor a refused token costs the answers.
  const error = { code: 1003, message: 'Nein' };
  // Refuses the site once, on the reload. The step must come back with its answers next to the
  // message.
  await site.peer('fault', { id: 'site', on: { method: 'getEdge' }, times: 1, error });
  await page.reload();
  await expect(page.getByText('edge80 kann gerade nicht geöffnet werden')).toBeVisible();
  await expect(installer.field('Ort')).toHaveValue('Bergheim');
  // Refuses the token once, on the reconnection, which leads to the login. The answers have to
  // outlast that too.
  await site.peer('fault', { id: 'token', on: { method: 'authenticateWithToken' }, times: 1, error });
  await site.peer('connection', { drop: 'rst' });
  await expect(page).toHaveURL(/\/login$/);
  await page.getByLabel('E-Mail').fill('installer@example.com');
  await page.getByLabel('Passwort', { exact: true }).fill('demo');
  await page.keyboard.press('Enter');
  await installer.addSite();
  await expect(installer.field('Ort')).toHaveValue('Bergheim');

  // The next customer's site must not get these answers.
  await page.locator('ax-header').getByRole('button', { name: 'Zurück' }).click();
  await page.locator('ax-add-edge button').press('Enter');
  await expect(page.locator('ax-add-edge')).toContainText('Neue Brana mit zwei Türmen | edge80');
  // The other entry starts afresh at the key instead of going on with edge80.
  await page.locator('ax-add-edge').getByText('neu beginnen').press('Enter');
  await installer.at('pre-installation');
});

test('a reload at every step, and a connection lost for 3 and for 15 seconds, change nothing of the result', async ({ page, site }) => {
  // Six minutes, as the whole way is walked twice.
  test.setTimeout(360_000);
  await site.keepTime();
  const installer = new Installer(page, site);
  // The undisturbed run sets the measure for the second. The checks after it make sure that it
  // holds real content, so that two empty results can't count as equal.
  const calm = await commission(page, site, installer, async () => undefined);
  expect(calm.protocol.lots).toHaveLength(15);
  // The limiter and the shadow management are switched by a single tick each, and the values show
  // both turned off.
  expect(calm.apps[0].properties).toMatchObject({ HAS_ESS_LIMITER_14A: false, SHADOW_MANAGEMENT_DISABLED: true, DC_PV3_ALIAS: 'Garage' });

  // Puts the peer back to its beginning, so that the second run meets the same unconfigured site.
  await site.peer('reset', {});
  const loseConnection = async (seconds: number) => {
    // New connections are refused before time moves on, so the client can't reconnect during the
    // pause.
    await site.peer('connection', { accept: false, drop: 'rst' });
    await expect(installer.step).toHaveCount(0);
    await page.clock.fastForward(seconds * 1000);
    // After 15 seconds the client has to say that the server can't be reached. For 3 seconds no
    // such message is asked for.
    if (seconds > 10) {
      await expect(page.getByRole('heading', { name: 'Server nicht erreichbar' })).toBeVisible();
    }
    await site.peer('connection', { accept: true });
  };
  const troubled = await commission(page, site, installer, async moment => {
    // Moments that aren't listed, such as the steps' tags, give undefined and lead to a reload.
    const seconds = { 'limiter declined': 3, 'pv typed': 15, 'maximum typed': 3, 'summary read': 3, 'devices started': 3 }[moment];
    await (seconds ? loseConnection(seconds) : page.reload());
  });
  expect(troubled).toEqual(calm);
});

/** A Brana 15 with answers other than the defaults. It is interrupted as each step opens, and at some moments within them. */
async function commission(page: Page, site: Site, installer: Installer, interrupt: (moment: string) => Promise<unknown>) {
  // The order of the entries is the order of the steps, as the loop below walks through them from
  // the first to the last. A step added to the assistant has to be entered at its place.
  const steps: Record<string, () => Promise<unknown>> = {
    'pre-installation-update': () => expect(installer.step.locator('.up-to-date')).toBeVisible(),
    'configuration-system': () => installer.choose('Tirvane Brana'),
    'configuration-system-variant': () => installer.choose('Tirvane Brana 15'),
    'protocol-installer': () => installer.type('Vorname', 'Johannes').then(() => interrupt('name corrected')),
    'protocol-customer': () => installer.customer().then(() => interrupt('customer typed')),
    'protocol-system': () => installer.tick('an der Adresse des Kunden'),
    'configuration-ess-limiter-14a': () => installer.tick('aktivieren').then(() => interrupt('limiter declined')),
    'configuration-emergency-reserve': () => installer.tick('Notstromreserve aktivieren'),
    'configuration-energy-flow-direction-meter': () => installer.select('Zähler', 'Brana 3-Phasen'),
    'configuration-line-side-meter-fuse': () => installer.select('Wert', '50 A'),
    'configuration-mppt-selection': () => installer.tick('MPPT3').then(() => installer.tick('kontrolliert')),
    'protocol-pv': async () => {
      await installer.type('Bezeichnung', 'Garage');
      await installer.tick('Schattenmanagement');
      // Interrupts with everything typed but the step not yet left, so the answers must have been
      // saved while typing.
      await interrupt('pv typed');
    },
    'protocol-feed-in-limitation': async () => {
      await installer.select('Auswahl', 'Dynamische');
      await installer.type('Maximale Einspeiseleistung', '700');
      await installer.tick('Fernabschaltung');
      await interrupt('maximum typed');
    },
    'configuration-summary': async () => {
      await installer.at('configuration-summary');
      // Comes before the boxes are ticked, so the confirmations are given after the break.
      await interrupt('summary read');
      await installer.acceptTerms();
    },
    'configuration-execute': async () => {
      // After a reload the site is half configured: then the installer has to start again.
      await expect(installer.step.locator('.components')).toBeVisible();
      // isVisible() answers at once without waiting, so the list of components has to be there
      // first.
      if (await installer.step.getByText('Es gibt bereits eine Konfiguration').isVisible()) {
        await installer.press('Konfiguration starten');
      }
      await expect(page.getByRole('timer')).toBeVisible();
      await interrupt('devices started');
      // The countdown must be back after the break, before two minutes are skipped. Then no
      // component may be left undone.
      await expect(page.getByRole('timer')).toBeVisible();
      await page.clock.fastForward('02:00');
      await expect(installer.step.locator('.components > li:not(.done)')).toHaveCount(0);
    },
    'protocol-serial-numbers': () => installer.type('Parallel Box', '000000002').then(() => interrupt('serial numbers typed')),
  };
  await installer.begin();
  // Not claim(), because the update is a step of its own in the table and is interrupted like the
  // others.
  await installer.enterKey(BRANA);
  for (const [tag, answer] of Object.entries(steps)) {
    await installer.at(tag);
    await interrupt(tag);
    // Waits until the interrupted step is back. Keys pressed earlier would go astray.
    await installer.at(tag);
    await answer();
    await installer.next();
  }
  await installer.at('completion');
  await interrupt('completion');
  await installer.press('Zum Online-Monitoring');
  await expect(page).toHaveURL(/edge80\/live$/);
  // A finished commissioning leaves no answers behind for the next site.
  expect(await page.evaluate(() => sessionStorage.getItem('ibn'))).toBeNull();

  const { config, apps } = (await site.peer('get', {})).edges['edge80'];
  // Taken from what the server received, not from the screen. The last protocol counts if several
  // were submitted.
  const submitted = await site.log({ dir: 'in', method: 'submitSetupProtocol' });
  return {
    components: config.components,
    apps: apps.map(({ appId, alias, properties }) => ({ appId, alias, properties })),
    protocol: JSON.parse(submitted.at(-1)!.text).params.protocol,
  };
}
