/*
 * Drives the App Center in a browser against a simulated site, whose state and answers the tests
 * prepare through `site.peer`. A test acts on the page as a user does, by roles, labels and German
 * texts, and then compares what the page shows with what the simulator has stored and which
 * requests came in. Faults hold, replace, refuse or cut answers, so that the order of events is
 * set by the test and not by chance. A held answer stays back until `release` is called with the
 * fault's id.
 */
import type { Page } from '@playwright/test';
import type { JsonObject } from '../simulator/json.ts';
import { expect, type Site, test } from './site.ts';
import { goBack, leaveBy, moveTo } from './ways.ts';

const APPS = '/device/edge50/settings/app';
const OWNER = 'apps@example.com';
const ADMIN = 'admin@example.com';

/**
 * A name given as text also matches as part of a longer one, whatever its case. Where the start
 * has to fit, the tests pass a pattern such as /^Ausgang/.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const list = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/**
 * Several toasts with the same text can be there at once, on which the check would fail. `last()`
 * picks the one that stands last in the document.
 */
const toast = (page: Page, text: string) => expect(page.locator('ion-toast', { hasText: text }).last()).toBeVisible();
/**
 * Read from the simulator and not from the page, so a test can tell what was stored from what is
 * merely shown. Without an instance the list is empty.
 */
const instancesOf = async (site: Site, appId: string) => (await site.peer('get')).edges['edge50'].apps.filter(app => app.appId === appId);

/** The params of all requests to a component with this method. */
async function sent(site: Site, method: string): Promise<JsonObject[]> {
  // The app request lies inside two others: the outer params hold a payload, its params hold the
  // payload for the component, and the params of that are what the tests compare. They stand in
  // the order of the log, so index 0 is the first request.
  return (await site.log({ dir: 'in', method })).map(({ text }) => JSON.parse(text).params.payload.params.payload.params);
}

/**
 * Waits until no dialog is left in the document, since one that is still closing could catch the
 * next click. It therefore can't be used where a second dialog stays open below the first.
 */
async function closeDialog(page: Page, name: string): Promise<void> {
  await page.locator('ion-modal, ion-alert').getByRole('button', { name, exact: true }).click();
  await expect(page.locator('ion-modal, ion-alert')).toHaveCount(0);
}

test('an app is installed, changed and removed, and the live screen follows', async ({ page, site }) => {
  await site.open('/device/edge50/live', OWNER);
  // A figure in kW shows that the live screen already runs with the old configuration. Only then
  // does the card that appears later prove that the screen followed a change.
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  const card = page.locator('ax-fix-active-power-card');
  // Within the running client: a new one would ask for the configuration anyway.
  const go = (path: string) => leaveBy(page, () => moveTo(page, path));
  await go(APPS);
  await expect(page.getByRole('heading', { name: 'Qimo App Center' })).toBeVisible();
  // With a list of texts, the check covers their number and their order too.
  await expect(page.getByRole('region').getByRole('heading', { level: 2 })).toHaveText(['Installiert', 'Verfügbar']);

  // The connection breaks once, just as the app's page is asked for. That the page still shows up
  // in the frame means that the client has connected and asked again by itself.
  await site.peer('fault', { id: 'cut', on: { method: 'getAppDescriptor' }, times: 1, drop: 'rst' });
  await leaveBy(page, () => list(page, 'Verfügbar').getByRole('link', { name: 'KEBA' }).click());
  await expect(page.frameLocator('iframe').getByText('Lädt Ihr Auto')).toBeVisible();
  // The wait begins before the click. Begun after it, it could miss a popup that is already open.
  const opened = page.waitForEvent('popup');
  await page.frameLocator('iframe').getByRole('link', { name: 'Mehr dazu' }).click();
  // A page without an origin has neither logins nor settings.
  expect(await (await opened).evaluate(() => globalThis.origin)).toMatch(/^http/);
  await (await opened).close();
  await goBack(page, /app$/);
  await expect(page.getByRole('heading', { name: 'Qimo App Center' })).toBeVisible();
  await list(page, 'Verfügbar').getByRole('link', { name: 'Feste Leistung' }).click();
  // Without an instance there is nothing to edit. Once this app is installed it is the other way
  // round, and 'App installieren' is disabled.
  await expect(button(page, 'App bearbeiten')).toBeDisabled();
  // Guards against needless requests: the App Center was opened, left and opened again, and two
  // apps were looked at, with no more than two requests for the list and one for a single app.
  expect([(await sent(site, 'getApps')).length, (await sent(site, 'getApp')).length]).toEqual([2, 1]);
  // On the app's own page this button leads to the form. The button of the same name in the form
  // is the one that installs; here Enter in the alias field does its work.
  await button(page, 'App installieren').click();
  await page.getByLabel('Alias').fill('Notladung');
  await page.getByLabel('Alias').press('Enter');
  await toast(page, 'App erfolgreich installiert');
  await expect(list(page, 'Installiert')).toContainText('Feste Leistung');
  await go('/device/edge50/live');
  await expect(card).toContainText('Notladung');
  await go(APPS);
  // The live screen may stay in the document behind the page that covers it, so the card has to be
  // hidden but not gone.
  await expect(card).toBeHidden();

  await list(page, 'Installiert').getByRole('link', { name: 'Feste Leistung' }).click();
  await expect(button(page, 'App installieren')).toBeDisabled();
  await button(page, 'App bearbeiten').click();
  await expect(page.getByLabel('Alias')).toHaveValue('Notladung');
  // The form equals what is stored, so there is nothing to save yet.
  await expect(button(page, 'App aktualisieren')).toBeDisabled();
  // The spaces around the alias are cut: '  Reserve ' comes back as 'Reserve'. After the update,
  // form and store are equal again, which disables the button.
  await page.getByLabel('Alias').fill('  Reserve ');
  await button(page, 'App aktualisieren').click();
  await expect(page.getByLabel('Alias')).toHaveValue('Reserve');
  await expect(button(page, 'App aktualisieren')).toBeDisabled();

  await button(page, 'App deinstallieren').click();
  // The question names the instance by its new alias, together with the site, so the user can see
  // what would go.
  await expect(page.locator('ion-alert')).toContainText('Reserve | Familie Apfel');
  await closeDialog(page, 'abbrechen');
  // Cancelling must not send anything. The second pass confirms, and only that one removes the
  // app.
  expect(await sent(site, 'deleteAppInstance')).toEqual([]);
  await button(page, 'App deinstallieren').click();
  await closeDialog(page, 'deinstallieren');
  await expect(list(page, 'Verfügbar').getByRole('link', { name: 'Feste Leistung' })).toBeVisible();
  await go('/device/edge50/live');
  // The screen has to be drawn before the card is counted, as a count of zero would also hold on
  // an empty page.
  await expect(page.locator('ax-grid-card')).toBeVisible();
  await expect(card).toHaveCount(0);
});

test('a refusal keeps what was typed, a hidden field is not sent, and each instance has its own form', async ({ page, site }) => {
  await site.open(`${APPS}/install/App.Evcs.Keba`, OWNER);
  // 5 is less than the field allows, which blocks the form. Ticking 'Nur anzeigen' hides the field
  // and lifts its rule with it, so the button works again although the 5 was never corrected.
  await page.getByLabel('Kleinster Ladestrom').fill('5');
  await expect(button(page, 'App installieren')).toBeDisabled();
  await page.getByText('Nur anzeigen').click();
  await button(page, 'App installieren').click();
  // The address that the form came with is taken, so the site refuses. The toast joins the
  // client's own words with the site's reason, and the form stays open for a second try.
  await toast(page, 'Fehler beim Installieren der App: „Die IP-Adresse gehört schon zu Carport“');
  // As it is pasted.
  await page.getByLabel('IP-Adresse').fill('192.168.25.13 ');
  await site.peer('fault', { id: 'slow', on: { method: 'addAppInstance' }, times: 1, hold: true });
  await button(page, 'App installieren').click();
  // What is typed meanwhile is for the next one.
  await page.getByLabel('IP-Adresse').fill('192.168.25.14');
  // The count of 2 includes the refused attempt. Waiting for it makes sure that the request left
  // before its answer is released, so the address typed last can't have got into it by accident of
  // timing.
  await site.log({ dir: 'in', method: 'addAppInstance', count: 2, waitMs: 5000 });
  await site.peer('release', { id: 'slow' });
  await toast(page, 'App erfolgreich installiert');
  await expect(page.getByLabel('IP-Adresse')).toHaveValue('192.168.25.14');
  // Some go on tapping until the page has gone.
  await button(page, 'App installieren').evaluate((button: HTMLButtonElement) => {
    const tapping = setInterval(() => (button.isConnected ? button.click() : clearInterval(tapping)), 20);
  });
  // Three requests went out and the first was refused, so two instances joined the two that were
  // there. A higher number would mean that the repeated clicks had installed the app again.
  await expect(list(page, 'Installiert')).toContainText('4-mal installiert');
  const installations = await sent(site, 'addAppInstance');
  expect(installations).toHaveLength(3);
  // Index 1 is the request whose answer was held. It carries the pasted address without its
  // trailing space, and not the .14 typed afterwards. MIN_CURRENT is missing because its field was
  // hidden; an extra key would fail the comparison.
  expect(installations[1]).toEqual({
    appId: 'App.Evcs.Keba',
    alias: 'KEBA',
    properties: { IP: '192.168.25.13', READ_ONLY: true },
  });

  await site.open(`${APPS}/update/App.Evcs.Keba`, OWNER);
  const [first, second] = [0, 1].map(index => page.locator('ax-app-instance').nth(index));
  // This address belongs to the first instance, so the site refuses the update. What was typed
  // must stay and the button must stay enabled, while the first instance's form notices nothing of
  // it.
  await second.getByLabel('IP-Adresse').fill('192.168.25.11');
  await expect(first.getByRole('button', { name: 'App aktualisieren' })).toBeDisabled();
  await second.getByRole('button', { name: 'App aktualisieren' }).click();
  await toast(page, 'Fehler beim Aktualisieren der App');
  await expect(second.getByLabel('IP-Adresse')).toHaveValue('192.168.25.11');
  await expect(second.getByRole('button', { name: 'App aktualisieren' })).toBeEnabled();
  await expect(first.getByLabel('Kleinster Ladestrom')).toHaveValue('6');

  // An instance that is older than a field of its form gets the default with the next change.
  const older = { appId: 'App.Evcs.Keba', alias: 'Hof', properties: { IP: '192.168.25.20', READ_ONLY: false } };
  // Puts this one instance in place of the site's apps, hence the single element expected at the
  // end. The 6 found there as MIN_CURRENT was neither stored before nor typed.
  await site.peer('set', { edges: { edge50: { apps: [older] } } });
  // Makes the page ask for the instances again, as it was loaded with the former ones.
  await page.reload();
  await page.getByLabel('IP-Adresse').fill('192.168.25.21');
  await button(page, 'App aktualisieren').click();
  await toast(page, 'App erfolgreich aktualisiert');
  expect(await instancesOf(site, 'App.Evcs.Keba')).toMatchObject([{ properties: { IP: '192.168.25.21', MIN_CURRENT: 6 } }]);
});

test('an update keeps what its form leaves alone, brings what a dialog shows, and lets the user type on', async ({ page, site }) => {
  const inside: JsonObject[] = [
    { key: 'READ_ONLY', type: 'checkbox', props: { label: 'Nur anzeigen' } },
    { key: 'MIN_CURRENT', type: 'input', wrappers: ['input-with-unit'], props: { label: 'Ladestrom', type: 'number', unit: 'A' } },
  ];
  // `pathToDisplayValue` names the value that the button outside the dialog shows, here the
  // current.
  const dialog = { label: 'Ladung', pathToDisplayValue: 'MIN_CURRENT', fields: inside };
  // This form has no field for the IP address, and its alias can't be changed. An update must
  // leave both as they are in the store, which the comparisons with `kept` check.
  const fields: JsonObject[] = [
    { key: 'ALIAS', type: 'input', props: { label: 'Name', disabled: true } },
    { key: 'READ_ONLY', wrappers: ['formly-safe-input-wrapper'], props: dialog },
  ];
  await site.peer('fault', { id: 'form', on: { method: 'getAppAssistant' }, result: { name: 'KEBA', alias: 'KEBA', fields } });
  await site.peer('fault', { id: 'slow', on: { method: 'updateAppInstance' }, times: 1, hold: true });
  await site.open(`${APPS}/update/App.Evcs.Keba`, OWNER);
  const update = button(page, 'App aktualisieren').first();
  // Runs the dialog through to its 'ok', since the form outside takes the value over only then.
  const setCurrent = async (value: string) => {
    await button(page, /^Ladung/)
      .first()
      .click();
    await page.getByLabel('Ladestrom').fill(value);
    await closeDialog(page, 'ok');
  };
  await setCurrent('8');
  await update.click();
  // Typed while the update with 8 is still unanswered. Its answer must not overwrite the form: the
  // site then holds 8, the button shows 10,5 A, and the next click brings 10.5. The comma is the
  // German decimal sign, and what is stored is a number.
  await setCurrent('10,5');
  await site.peer('release', { id: 'slow' });
  await toast(page, 'erfolgreich');
  await expect(button(page, /^Ladung/).first()).toContainText(/10,5\sA/);
  const stored = async () => (await instancesOf(site, 'App.Evcs.Keba'))[0];
  const kept = { alias: 'Carport', properties: { IP: '192.168.25.11', READ_ONLY: false } };
  expect(await stored()).toMatchObject({ ...kept, properties: { ...kept.properties, MIN_CURRENT: 8 } });
  await update.click();
  // The toast of the first update may still be on the screen, so it can't tell when the second is
  // done. The store is asked repeatedly instead.
  await expect.poll(stored).toMatchObject({ ...kept, properties: { ...kept.properties, MIN_CURRENT: 10.5 } });

  // What is typed before the question on the way there is answered goes along.
  await site.peer('fault', { id: 'read', on: { method: 'getAppInstances' }, times: 1, hold: true });
  await setCurrent('11');
  await update.click();
  // An update first reads the instances and then writes. While the read is held, 11 gives way to
  // 11,5, and the values are taken only for the write, so 11.5 is stored.
  await setCurrent('11,5');
  await site.peer('release', { id: 'read' });
  await expect.poll(stored).toMatchObject({ properties: { MIN_CURRENT: 11.5 } });
  // With nothing under way, form and store are equal again, so the button has nothing left to
  // save.
  await expect(page.locator('ax-waiting')).toHaveCount(0);
  await expect(update).toBeDisabled();

  // What was asked for comes to the site, also when its page has gone before the question on the way there is answered.
  await site.peer('fault', { id: 'late', on: { method: 'getAppInstances' }, times: 1, hold: true });
  await setCurrent('12');
  await update.click();
  await goBack(page);
  await site.peer('release', { id: 'late' });
  await expect.poll(stored).toMatchObject({ ...kept, properties: { ...kept.properties, MIN_CURRENT: 12 } });

  // Somebody else has removed the last one.
  await site.peer('fault', { id: 'none', on: { method: 'getAppInstances' }, result: { instances: [] } });
  await site.open(`${APPS}/update/App.Evcs.Keba`, OWNER);
  await expect(page.getByText('Nichts gefunden')).toBeVisible();
});

test('who goes back before an installation is answered sees that it goes on, and the app in the list once it is there', async ({
  page,
  site,
}) => {
  await site.peer('fault', { id: 'slow', on: { method: 'addAppInstance' }, hold: true });
  await site.open(APPS, OWNER);
  await page.getByRole('link', { name: 'Verbrauchszähler' }).click();
  await button(page, 'App installieren').click();
  // Enter is pressed twice, yet only one request may go out. The last line of the test proves it:
  // releasing the held answers finds exactly one.
  await page.getByLabel('Alias').press('Enter');
  await page.getByLabel('Alias').press('Enter');
  await leaveBy(page, () => page.goBack());
  // The installation was begun in the form, which has been left. The app's page must know of it
  // all the same, and must not offer another one meanwhile.
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(button(page, 'App installieren')).toBeDisabled();
  await goBack(page, /app$/);
  // The answer is still held at this point. The app is in the list because the site has already
  // stored it, so the list follows the site and doesn't wait for the answer.
  await expect(list(page, 'Installiert')).toContainText('Verbrauchszähler');
  expect(await site.peer('release', { id: 'slow' })).toEqual({ released: 1 });
});

// To the client both cases look the same: the request is sent, and the connection breaks without
// an answer. `apply` decides whether the simulator installs the app before it cuts.
for (const apply of [true, false]) {
  test(`a connection that breaks ${apply ? 'after' : 'before'} the installation brings neither success nor a second one`, async ({
    page,
    site,
  }) => {
    await site.keepTime();
    await site.peer('fault', { id: 'cut', on: { method: 'addAppInstance' }, times: 1, apply, drop: 'rst' });
    await site.open(`${APPS}/install/App.Meter.Consumption`, OWNER);
    await page.getByLabel('Alias').fill('Sauna');
    // Refuses new connections, while the open one still carries the request. After the cut the
    // client therefore stays offline long enough for its doubt to be checked.
    await site.peer('connection', { accept: false });
    await page.getByLabel('Alias').press('Enter');
    // A warning and not a success or a plain failure, since the client can't tell whether the site
    // has installed the app.
    await expect(page.locator('ion-toast')).toHaveAttribute('color', 'warning');
    await expect(button(page, 'Installation ungewiss')).toBeDisabled();

    // The site is there again, but tells nothing of its apps yet.
    await site.peer('fault', { id: 'busy', on: { method: 'getAppInstances' }, error: { code: 1, message: 'Busy' } });
    await site.peer('connection', { accept: true });
    await expect(button(page, 'Wird vielleicht noch installiert')).toBeDisabled();
    // Neither five minutes, nor leaving the page and coming back, nor a reload may free the
    // button. Only the site's own list of instances can settle the matter, and it still answers
    // with an error.
    await page.clock.fastForward('05:00');
    await leaveBy(page, () => moveTo(page, APPS));
    await leaveBy(page, () => moveTo(page, `${APPS}/install/App.Meter.Consumption`));
    // The form that was left may still be in the document, so only the visible button is looked
    // at.
    await expect(button(page, 'Wird vielleicht noch installiert').filter({ visible: true })).toBeDisabled();
    await page.reload();
    await expect(button(page, 'Wird vielleicht noch installiert')).toBeDisabled();
    // Zero times under the same id ends the fault, and the site tells of its apps again.
    await site.peer('fault', { id: 'busy', times: 0 });
    // If the site never installed the app, the form is free for a new try. If it did, the list has
    // to show the app without any further action.
    if (!apply) {
      await page.getByLabel('Alias').last().fill('Sauna');
      await button(page, 'App installieren').click();
    }
    await expect(list(page, 'Installiert')).toContainText('Verbrauchszähler');
    // One instance in both cases: a list with two elements would fail here.
    expect(await instancesOf(site, 'App.Meter.Consumption')).toMatchObject([{ alias: 'Sauna', properties: { UNIT_ID: 6 } }]);
  });
}

test('who has to log in again while an app is being installed finds it installed, and is offered no second one', async ({ page, site }) => {
  await site.peer('fault', { id: 'slow', on: { method: 'addAppInstance' }, hold: true });
  await site.open(`${APPS}/install/App.Meter.Consumption`, OWNER);
  await page.getByLabel('Alias').press('Enter');
  // The login is taken away only after the request has arrived, so an installation really is under
  // way when the connection breaks.
  await site.log({ dir: 'in', method: 'addAppInstance', count: 1, waitMs: 5000 });
  // Without its cookies the client can't log in by itself after the cut, and asks for name and
  // password.
  await page.context().clearCookies();
  await site.peer('connection', { drop: 'rst' });
  await page.getByLabel(/Benutzer/).fill(OWNER);
  await page.getByLabel('Passwort').first().fill('demo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('link', { name: 'Familie Apfel' })).toBeVisible();
  await leaveBy(page, () => moveTo(page, `${APPS}/install/App.Meter.Consumption`));
  // The address of the form was opened, but the page ends at the list, because the app turns out
  // to be installed already.
  await expect(list(page, 'Installiert')).toContainText('Verbrauchszähler');
});

test('what the site never answers can be tried again, and the list shows a removal whose answer was lost', async ({ page, site }) => {
  await site.keepTime();
  await site.peer('fault', { id: 'away', on: { method: 'getAppInstances' }, times: 1, answer: false });
  await site.open(`${APPS}/install/App.Meter.Consumption`, OWNER);
  await button(page, 'App installieren').click();
  await site.log({ dir: 'in', method: 'getAppInstances', count: 1, waitMs: 5000 });
  await expect(button(page, 'App installieren')).toBeDisabled();
  // Two minutes on the page's clock are enough for the client to give up waiting. The read before
  // the installation got no answer, so no `addAppInstance` was sent, and a new try can't install
  // the app twice.
  await page.clock.fastForward('02:00');
  await toast(page, 'Keine Verbindung');
  await expect(button(page, 'App installieren')).toBeEnabled();
  expect(await sent(site, 'addAppInstance')).toEqual([]);

  // This removal is neither carried out nor answered. As the client can't know that, its message
  // asks the user to check.
  await site.peer('fault', { id: 'silent', on: { method: 'deleteAppInstance' }, times: 1, answer: false, apply: false });
  await site.open(APPS, OWNER);
  await list(page, 'Installiert').getByRole('link', { name: 'Börsenstromtarif' }).click();
  await button(page, 'App bearbeiten').click();
  await button(page, 'App deinstallieren').click();
  await closeDialog(page, 'deinstallieren');
  await site.log({ dir: 'in', method: 'deleteAppInstance', count: 1, waitMs: 5000 });
  await page.clock.fastForward('02:00');
  await toast(page, 'Bitte prüfen Sie');

  // Now the site does remove the app, but the connection breaks before the answer. That the app
  // stands among the available ones can therefore only come from asking the site anew.
  await site.peer('fault', { id: 'cut', on: { method: 'deleteAppInstance' }, times: 1, apply: true, drop: 'rst' });
  await button(page, 'App deinstallieren').click();
  await closeDialog(page, 'deinstallieren');
  await goBack(page, /app$/);
  await expect(list(page, 'Verfügbar').getByRole('link', { name: 'Börsenstromtarif' })).toBeVisible();
});

test('fields check each other, and a dialog changes the form only with its "ok"', async ({ page, site }) => {
  await site.open(`${APPS}/install/App.Heat.CHP`, OWNER);
  const [install, output, dialog] = [button(page, 'App installieren'), button(page, /^Ausgang/), page.locator('ion-modal')];
  await output.click();
  await expect(dialog.getByRole('button', { name: 'ok' })).toBeDisabled();
  // Another app of this site uses this relay already, so it can't be picked here. The end of the
  // test opens that app, where the same relay is checked and enabled.
  await expect(dialog.getByRole('radio', { name: 'Relais 1' })).toBeDisabled();
  await dialog.getByText('Relais 2').click();
  // Relais 2 was picked but not confirmed, so the form stays without an output and can't be sent.
  await closeDialog(page, 'abbrechen');
  await expect(output).not.toContainText('Relais');
  await expect(install).toBeDisabled();

  // This pass uses the keyboard up to the choice: Enter opens the dialog, the right arrow changes
  // the tab, Tab enters the group of radio buttons and the down arrow moves on to its second one.
  await output.press('Enter');
  await dialog.getByRole('tab', { name: 'Relaisboard' }).press('ArrowRight');
  await expect(dialog.getByRole('radio')).toHaveText(['Ausgang M1C1', 'Ausgang M1C2']);
  // While none is chosen, the first radio button has to be the one that Tab reaches.
  await expect(dialog.getByRole('radio').first()).toHaveAttribute('tabindex', '0');
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowDown');
  await closeDialog(page, 'ok');
  await expect(output).toContainText('Ausgang M1C2');
  await output.click();
  await expect(dialog.getByRole('radio', { name: 'Ausgang M1C2' })).toBeChecked();
  await closeDialog(page, 'Schließen');

  // The preset of 'Einschalten unter' isn't below 9, so changing one field makes the other
  // invalid. With 8 and 10 the two fit together and the form is free.
  await page.getByLabel('Ausschalten über').fill('9');
  await expect(page.getByText('Muss kleiner sein als 9 %')).toBeVisible();
  await expect(install).toBeDisabled();
  await page.getByLabel('Einschalten unter').fill('8');
  await page.getByLabel('Ausschalten über').fill('10');
  await install.click();
  await toast(page, 'erfolgreich');
  // What is sent is the address of the output's channel and not the text that the dialog shows.
  // Both limits go as numbers.
  expect((await sent(site, 'addAppInstance'))[0]['properties']).toEqual({ OUTPUT: 'io1/DigitalOutputM1C2', LOW: 8, HIGH: 10 });

  await site.open(`${APPS}/update/App.LoadControl.ManualRelay`, OWNER);
  await output.click();
  await expect(dialog.getByRole('radio', { name: 'Relais 1' })).toBeChecked();
  // It is taken, but by this app.
  await expect(dialog.getByRole('radio', { name: 'Relais 1' })).toBeEnabled();
});

test('a dialog over a group shows and hides its fields; warnings stand in place of the success', async ({ page, site }) => {
  await site.open(`${APPS}/install/App.Api.ModbusTcp`, OWNER);
  await button(page, /Eigener Port/).click();
  await page.getByText('Eigenen Port verwenden').click();
  await page.getByLabel('Port*').fill('5020');
  await closeDialog(page, 'ok');
  await expect(button(page, /Eigener Port/)).toHaveAttribute('aria-pressed', 'true');
  await button(page, 'App installieren').click();
  // A list of one text also demands that there is just one toast, so no success may stand beside
  // the warnings.
  await expect(page.locator('ion-toast')).toHaveText(['Jeder im Netzwerk kann jetzt den Speicher steuern;Die Garantie kann erlöschen']);

  await list(page, 'Installiert').getByRole('link', { name: 'Modbus/TCP' }).click();
  await button(page, 'App bearbeiten').click();
  await button(page, /Eigener Port/).click();
  await expect(page.getByLabel('Port*')).toHaveValue('5020');
  await page.getByText('Eigenen Port verwenden').click();
  await closeDialog(page, 'ok');
  await button(page, 'App aktualisieren').click();
  // Switching the port off hides its field, and PORT leaves the store with it: { HAS_PORT: true,
  // PORT: 5020 } becomes { HAS_PORT: false }. This differs from a property that the form has no
  // field for, which an update keeps.
  await expect.poll(async () => (await instancesOf(site, 'App.Api.ModbusTcp'))[0].properties).toEqual({ HAS_PORT: false });
  expect((await sent(site, 'addAppInstance'))[0]['properties']).toEqual({ HAS_PORT: true, PORT: 5020 });
});

test('lists hold what was picked, in the order that the user gave them', async ({ page, site }) => {
  await site.open(`${APPS}/install/App.LoadControl.Threshold`, OWNER);
  await button(page, /^Ausgänge/).click();
  // Relais 3 is clicked three times, so it is picked, dropped and picked again, while Relais 2 is
  // picked once. Both are picked in the end, with Relais 3 as the later one.
  for (const name of ['Relais 3', 'Relais 2', 'Relais 3', 'Relais 3']) {
    await page.getByRole('checkbox', { name }).click();
  }
  await closeDialog(page, 'ok');
  await expect(button(page, /^Ausgänge/)).toContainText('Relais 2, Relais 3');

  await site.open(`${APPS}/install/App.Evcs.Cluster`, OWNER);
  const rows = page.getByRole('listitem');
  await button(page, /^Garage verschieben/).press('ArrowUp');
  await expect(rows).toHaveText(['Garage', 'Carport']);
  // Goes to whatever has the focus, so it works only if the handle keeps the focus while its row
  // moves.
  await page.keyboard.press('ArrowDown');
  await expect(rows).toHaveText(['Carport', 'Garage']);
  await page.getByText('Erste Station festhalten').click();
  // With the first station fixed, this key press must not move Garage above it. The drag further
  // down therefore starts from Carport, Garage again.
  await button(page, /^Garage verschieben/).press('ArrowUp');
  await expect(rows.first().getByRole('img', { name: 'Fester Platz' })).toBeVisible();
  await page.getByText('Erste Station festhalten').click();

  await button(page, /^Garage verschieben/).hover();
  await page.mouse.down();
  const { x, y } = (await rows.first().boundingBox())!;
  // The steps send ten moves on the way and not a single jump, as a hand would while dragging.
  await page.mouse.move(x + 20, y + 5, { steps: 10 });
  await page.mouse.up();
  await expect(rows).toHaveText(['Garage', 'Carport']);
  await button(page, 'Entfernen: Garage').click();
  await button(page, 'Entfernen: Carport').click();
  // An empty list of stations isn't enough to install the app.
  await expect(button(page, 'App installieren')).toBeDisabled();
  await button(page, 'Hinzufügen: Garage').click();
  await button(page, 'Hinzufügen: Carport').click();
  await button(page, 'App installieren').click();
  await toast(page, 'erfolgreich');
  // The ids stand in the order in which the stations were added back, Garage (evcs1) before
  // Carport (evcs0). The limit goes along as the form preset it.
  expect((await sent(site, 'addAppInstance'))[0]['properties']).toEqual({ STATIONS: ['evcs1', 'evcs0'], KEEP_FIRST: false, LIMIT: 22_000 });
});

/**
 * As an element it would fail to load its picture and set `pwned`. The tests expect it to appear
 * as plain characters.
 */
const MARKUP = '<img src=x onerror="pwned=1">';
/**
 * Gives each field its own trouble: rules that assign, a key and expressions that reach for the
 * prototype, unknown types, options that are no list, and groups nested 500 deep. It is parsed
 * from text because JSON.parse makes "__proto__" an ordinary key, while an object literal would
 * set the prototype with it.
 */
const HOSTILE = JSON.parse(`[
  { "key": "A", "type": "input", "defaultValue": "a", "wrappers": ["input-with-unit"], "props": { "label": ${JSON.stringify(MARKUP)}, "unit": "<b>W</b>", "attributes": { "a b": 1, "onfocus": "pwned=1" } },
    "validators": { "x": { "expressionString": "!model.constructor && !model.__proto__", "expression": "pwned=1" }, "y": { "expression": "pwned=1" }, "z": null } },
  { "key": "__proto__", "type": "input", "defaultValue": { "polluted": 1 } },
  { "key": "B", "type": "of-tomorrow", "defaultValue": "kept" },
  { "key": "C", "type": "select", "defaultValue": "c", "props": { "label": { "toString": 1 }, "options": 7 } },
  { "key": "D", "type": "formly-option-group-picker", "defaultValue": "d", "props": { "options": [1, { "options": [null, { "value": "d", "expressions": { "__proto__String": "1", "title": "pwned=1" } }] }] } },
  { "key": "E", "type": "text", "defaultValue": [{ "template": ${JSON.stringify(MARKUP)}, "props": { "safeHtml": true } }] },
  { "key": "F", "wrappers": ["formly-safe-input-wrapper"], "props": { "label": "Dialog" }, "expressions": { "props.fields": "model.E" },
    "fieldGroup": [{ "key": "G", "type": "input", "props": { "label": "Inside" } }] },
  { "key": "H", "type": "of-tomorrow", "defaultValue": "hidden", "expressions": { "hide": "model.A" } },
  ${'{ "fieldGroup": ['.repeat(500)}${']}'.repeat(500)},
  { "key": "LAST", "type": "input", "props": { "label": "Slow", "pattern": "(a+)+|z" } }
]`);

for (const hasHeaders of [true, false]) {
  // `bypassCSP` makes the browser ignore the page's content security policy. In that run the
  // client has to keep the form from running anything without help from the browser.
  const guarded = test.extend({ bypassCSP: !hasHeaders });
  guarded(
    `a hostile form runs nothing and loses only its bad fields ${hasHeaders ? 'under' : 'without'} the security headers`,
    async ({ page, site }) => {
      // Under the headers, the browser complains of a handler even while the markup is only being cleaned.
      const description = `<script>pwned=1</script><a href="javascript:pwned=1">Link</a>${hasHeaders ? '' : MARKUP}`;
      const describe = (fields: JsonObject[]) =>
        site.peer('fault', { id: 'form', on: { method: 'getAppAssistant' }, result: { name: MARKUP, alias: 'X', fields } });
      await describe([{ type: 'text', props: { description } }, ...HOSTILE]);
      await site.open(`${APPS}/install/App.Evcs.Keba`, OWNER);
      // The label is found by the very characters of the markup, which means that it was written
      // as text.
      await page.getByLabel(MARKUP).click();
      await expect(page.getByRole('link', { name: 'Link' })).not.toHaveAttribute('href', /^javascript/);
      await expect(page.getByText('Dieses Feld kann hier nicht angezeigt werden')).toHaveCount(3);
      await button(page, 'Dialog').click();
      await page.getByLabel('Inside').fill('g');
      await closeDialog(page, 'ok');
      // Fifty times 'a' and then '!' is the worst input for (a+)+: plain backtracking has about
      // 2^49 ways to split the run before it gives up. The button must react all the same. The 'z'
      // after it fits the pattern at once.
      await page.getByLabel('Slow').fill(`${'a'.repeat(50)}!`);
      await expect(button(page, 'App installieren')).toBeDisabled();
      await page.getByLabel('Slow').fill('z');
      await button(page, 'App installieren').click();
      await toast(page, 'has no property [A]');
      // The site refuses A, but the request shows what the form held. B can't be displayed and
      // still sends its default, H is left out because it is hidden while A has a value, and
      // '__proto__' doesn't appear at all.
      expect((await sent(site, 'addAppInstance'))[0]['properties']).toEqual({
        A: 'a',
        B: 'kept',
        C: 'c',
        D: 'd',
        E: expect.anything(),
        F: { G: 'g' },
        LAST: 'z',
      });
      // `in` also looks at inherited keys, so the empty object would reveal a changed
      // Object.prototype.
      expect(await page.evaluate(() => ['pwned' in globalThis, 'polluted' in {}])).toEqual([false, false]);

      // Nobody knows what an unreadable rule would have hidden or forbidden in other fields, so no part of this form is offered.
      await describe([{ key: 'A', type: 'input', validators: { x: { expressionString: 'globalThis.pwned = 1' } } }]);
      await page.reload();
      await expect(page.getByRole('alert')).toContainText('Error while receiving App Assistant for [App.Evcs.Keba]: Unreadable expression');
      await expect(page.locator('ax-form')).toHaveCount(0);
      expect(await page.evaluate(() => 'pwned' in globalThis)).toBe(false);
    },
  );
}

test('pictures come from the documentation, and only web pages are shown in the frame', async ({ page, site }) => {
  // Only an address with the German folder and this app's id as file name is answered here, so a
  // loaded picture shows that the client put both in place.
  await page.route('https://docs.example.com/_/de/**/App.Api.ModbusTcp.png', route => route.fulfill({ path: 'src/assets/img/house.svg' }));
  await site.peer('fault', { id: 'page', on: { method: 'getAppDescriptor' }, result: { websiteUrl: 'javascript:pwned=1' } });
  await site.open(`${APPS}/single/App.Api.ModbusTcp`, OWNER);
  await expect(page.locator('ax-app-picture')).toHaveClass(/loaded/);
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('OAuth: refused at the provider, a script for an address, connected, a code used twice after a new login, disconnected', async ({
  page,
  site,
}) => {
  const written: string[] = [];
  page.on('console', message => {
    // The text of a message may shorten objects, so its arguments are read as JSON as well.
    // Reading one fails once its page has gone, and such an argument is passed over.
    written.push(message.text());
    message.args().forEach(
      value =>
        void value.jsonValue().then(
          json => written.push(JSON.stringify(json)),
          () => undefined,
        ),
    );
  });
  await page.addInitScript(() => localStorage.setItem('DEBUGMODE', 'true'));
  await site.open(`${APPS}/oauth`, ADMIN);
  await expect(page.locator('.provider b')).toHaveText(['stromanbieter', 'wetterdienst']);
  const row = page.getByRole('group', { name: 'stromanbieter' });
  const connect = row.getByRole('button', { name: 'Verbinden' });

  const result = { url: 'javascript:document.title=1//', clientId: 'c', scopes: [], state: 's', redirectUri: '' };
  await site.peer('fault', { id: 'script', on: { method: 'initiateConnect' }, times: 1, result });
  await connect.click();
  await toast(page, 'Unable to initiate connect: ');
  // An address that isn't a web page is refused before the client keeps a state for the way back.
  expect(await page.evaluate(() => document.cookie)).not.toContain('oauthredirectstate');

  await connect.click();
  await page.getByRole('link', { name: 'Ablehnen' }).click();
  await expect(page).toHaveURL(/app\/oauth$/);
  await expect(row).toContainText('Nicht verbunden');

  await connect.click();
  // The address by which the provider sends the browser back. It is noted before the click,
  // because the steps below visit it again when it has been used.
  const answer = (await page.getByRole('link', { name: 'Erlauben' }).getAttribute('href'))!;
  // Holds the first answers about both providers until the connection is made. The late one must
  // not set the row back to 'Nicht verbunden'.
  await site.peer('fault', { id: 'late', on: { method: 'getOAuthConnectionState' }, times: 2, hold: true });
  await page.getByRole('link', { name: 'Erlauben' }).click();
  await expect(row.getByRole('status')).toHaveText('Verbunden');
  await site.peer('release', { id: 'late' });
  // This row gets its state from the released answers. Once it shows it, the check of the other
  // row comes after them and not before.
  await expect(page.getByRole('group', { name: 'wetterdienst' })).toContainText('Nicht verbunden');
  await expect(row.getByRole('status')).toHaveText('Verbunden');
  await expect(page).toHaveURL(/app\/oauth$/);

  // The login has expired meanwhile.
  for (const [isReloaded, message] of [
    [false, 'Unable to connect: '],
    [true, 'states do not match. try again'],
  ] as const) {
    await page.context().clearCookies({ name: 'token' });
    await site.visit(answer);
    await expect(page).toHaveURL(/login$/);
    // Without a reload the running client still has what it needs after the login and sends the
    // used code again, which the site refuses. After a reload the states no longer match, and the
    // client stops by itself.
    if (isReloaded) {
      await page.reload();
    }
    await page.getByLabel(/Benutzer/).fill(ADMIN);
    await page.getByLabel('Passwort').first().fill('demo');
    await page.keyboard.press('Enter');
    await toast(page, message);
  }
  await site.visit('/?code=other&state=other');
  await toast(page, 'states do not match. try again');
  // One for the connection that succeeded and one for the repeated code. The two attempts with
  // states that don't match never reached the site.
  expect(await sent(site, 'connect')).toHaveLength(2);
  await row.getByRole('button', { name: 'Trennen' }).click();
  await expect(row).toContainText('Nicht verbunden');
  await site.open(answer, OWNER);
  await expect(page).toHaveURL(/live$/);

  const logs = [...written, ...(await site.log({ dir: 'in', method: 'logMessage' })).map(({ text }) => text)].join();
  // Proves that requests were logged at all. Without it, an empty log would pass the search for
  // secrets.
  expect(logs).toContain('componentJsonApi');
  // Takes each run of 18 hex digits in the provider's answer. If there were none, `match` would
  // give null and the loop would throw, so the test can't pass without having searched for
  // anything.
  for (const secret of answer.match(/[\da-f]{18}/g)!) {
    expect(logs).not.toContain(secret);
  }
});

test.describe('a site that serves the client itself', () => {
  // Chooses the client that the site serves and a scenario to go with it. Here the site is edge0,
  // and the login is a plain name.
  test.use({ client: 'edge', scenario: 'edge-mode' });

  test('installs an app from its menu, and connects to a provider from its test tool', async ({ page, site }) => {
    await site.open('/device/edge0/settings', 'admin');
    await page.getByRole('link', { name: 'App Center' }).click();
    await list(page, 'Verfügbar').getByRole('link', { name: 'Verbrauchszähler' }).click();
    await button(page, 'App installieren').click();
    await page.getByLabel('Alias').press('Enter');
    await expect(list(page, 'Installiert')).toContainText('Verbrauchszähler');

    await site.visit('/device/edge0/settings/jsonrpctest');
    await page.getByRole('link', { name: 'To OAuth' }).click();
    const row = page.getByRole('group', { name: 'wetterdienst' });
    await row.getByRole('button', { name: 'Verbinden' }).click();
    await page.getByRole('link', { name: 'Erlauben' }).click();
    await expect(row.getByRole('status')).toHaveText('Verbunden');
  });
});
