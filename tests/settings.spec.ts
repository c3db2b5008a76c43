/*
 * Drives the settings pages in a browser and checks both what they show and what they send.
 * Through site.peer a test sets the state of the site, plants faults for coming requests and
 * pushes messages, while site.log tells which messages have passed. State and faults have to be in
 * place before the page or click that meets them. A held request stays open until it is released
 * by the id of its fault, which lets a test act in the middle of a save or a load.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';
import { goBack } from './ways.ts';

const ADMIN = 'admin@example.com';
/**
 * Shown as text, this appears literally, and the tests look for the whole string. Rendered as
 * HTML, only the bold word would remain as text, so those expectations would fail.
 */
const MARKUP = '<img src=x onerror="document.title=\'hacked\'"><b>fett</b>';
/**
 * Several tests rely on these values: the interval of 10 comes back as "10 s" in the channel list,
 * the topic is the entry that gets removed, and the access value must not turn up in the console.
 */
const MQTT = { factoryId: 'Controller.Api.MQTT', alias: 'MQTT', properties: { interval: 10, access: 'top-secret', topics: ['a'] } };

/**
 * The slash is added only when there is a path: at() gives /device/edge0/settings and
 * at('network') gives /device/edge0/settings/network.
 */
const at = (path = '', edgeId = 'edge0') => `/device/${edgeId}/settings${path && '/'}${path}`;
/**
 * Toasts can overlap, and a locator that matches two elements fails in strict mode, hence the
 * first one. The text matches as a part, regardless of case.
 */
const toast = (page: Page, text: string) => page.locator('ion-toast').filter({ hasText: text }).first();
/**
 * Without exact, a name matches as a part and in any case, so "Speichern" would also find
 * "Konfiguration speichern".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const withMqtt = (site: Site) => site.peer('set', { edges: { edge0: { config: { components: { mqtt0: MQTT } } } } });
/**
 * Refuses just the next request of the method, so a second try in the same test goes through. It
 * has to be called before the click that sends the request. The message carries markup to show how
 * the page displays an error text.
 */
const refuse = (site: Site, method: string) =>
  site.peer('fault', { id: method, on: { method }, times: 1, error: { code: 1, message: MARKUP } });

/** The innermost params of each request of a method. */
async function sent(site: Site, method: string, count = 0) {
  // The count covers the whole test, not the time since the last call, so a test that waits for
  // another request asks for one more than before. With 0 it demands no number, which suits checks
  // made after a toast has already proved the answer.
  return (await site.log({ dir: 'in', method, count, waitMs: 5000 })).map(({ text }) => {
    let { params } = JSON.parse(text);
    // Requests travel wrapped in others, for example authenticatedRpc around componentJsonApi
    // around getNetworkConfig. Each turn steps into the payload, until params without one are
    // reached.
    while (params.payload) {
      params = params.payload.params;
    }
    return params;
  });
}

test.describe('the menu', () => {
  const OWNER_CARDS = ['profile', 'systemlog', 'app', 'system', 'alerting'];
  // Gives profile, systemlog, network, app, system, alerting. toSpliced returns a copy, so the
  // owner's list stays as it is for the other rows.
  const INSTALLER_CARDS = OWNER_CARDS.toSpliced(2, 0, 'network');
  const adminCards = (...assistants: string[]) => [
    ...['component.update', 'component.install', 'channels', 'systemexecute'],
    ...[...assistants, 'powerAssistant'],
  ];
  // Reduces each link to the last part of its address. evaluateAll does not wait for links to
  // appear and returns an empty list on a page not yet drawn, so callers poll.
  const cards = (page: Page) =>
    page.locator('ax-settings-menu a').evaluateAll(links => links.map(link => link.getAttribute('href')!.split('/').pop()));

  test('shows each user the cards for the role, the product and the age of the site', async ({ page, site }) => {
    // The first role belongs to the user, the second to the user on that device. The second
    // decides on the installer and admin cards: a global admin who is installer here gets no admin
    // cards, while a global installer who is admin here does. The assistant of the product needs
    // admin in both, and the extra card on edge2 goes to the global owner but not to the global
    // guest.
    for (const [globalRole, role, edgeId, expected] of [
      ['guest', 'guest', 'edge0', ['profile']],
      ['owner', 'owner', 'edge0', OWNER_CARDS],
      ['owner', 'owner', 'edge2', [...OWNER_CARDS, 'movara']],
      ['guest', 'owner', 'edge2', OWNER_CARDS],
      ['admin', 'installer', 'edge0', INSTALLER_CARDS],
      ['installer', 'admin', 'edge0', [...INSTALLER_CARDS, ...adminCards()]],
      ['admin', 'admin', 'edge0', [...INSTALLER_CARDS, ...adminCards('branaServiceAssistant')]],
      ['admin', 'admin', 'edge1', [...INSTALLER_CARDS, ...adminCards('gravorLAssistant')]],
      ['admin', 'admin', 'edge5', [...INSTALLER_CARDS, ...adminCards('serviceAssistant')]],
    ] as const) {
      await site.peer('set', { users: { [ADMIN]: { globalRole, edges: { [edgeId]: role } } } });
      await site.open(at('', edgeId), ADMIN);
      // The order of the cards counts too. The message names the row, since all rows share one
      // test.
      await expect.poll(() => cards(page), { message: `${globalRole}, ${role} on ${edgeId}` }).toEqual(expected);
    }
  });

  test('a bookmark draws and asks nothing while the role is unknown', async ({ page, site }) => {
    // The role comes with the answer to getEdge, so holding that answer keeps the page in the
    // state before the role is known.
    await site.peer('fault', { id: 'slow', on: { method: 'getEdge' }, hold: true });
    await site.open(at('jsonrpctest'), ADMIN);
    // Absence proves something only once the client has really asked, so the checks below wait for
    // the request to arrive.
    await site.log({ dir: 'in', method: 'getEdge', count: 1, waitMs: 5000 });
    await expect(page.locator('ax-settings-page')).toHaveCount(0);
    expect([await sent(site, 'routes'), await sent(site, 'updateUserSettings')]).toEqual([[], []]);
    // First the fault is ended for later requests, then the one already held is let go. In the
    // other order, a getEdge sent in between could be held as well.
    await site.peer('fault', { id: 'slow', times: 0 });
    await site.peer('release', { id: 'slow' });

    // Once opened, the tool has its card, and the user's other settings are still there.
    await expect(toast(page, "Added 'jsonrpcTest' permanently.")).toBeVisible();
    expect((await site.peer('get')).users[ADMIN].settings).toEqual({ theme: 'light', jsonrpcTest: true });
    await goBack(page);
    await expect.poll(() => cards(page)).toContain('jsonrpctest');
  });

  test.describe('of a site that serves the client itself', () => {
    test.use({ client: 'edge', scenario: 'edge-mode' });

    test('offers no alerting, and its test tool sends requests with all their parents', async ({ page, site }) => {
      await site.open(at('jsonrpctest'), 'admin');
      await page.getByText('getNetworkConfig').click();
      await button(page, 'Try now!').click();
      await button(page, 'Run!').click();
      await expect(page.locator('.response')).toContainText('eth0');
      // The log finds the message by its innermost method, although the method of the text itself
      // is authenticatedRpc.
      const [{ text }] = await site.log({ dir: 'in', method: 'getNetworkConfig' });
      expect(JSON.parse(text)).toMatchObject({ method: 'authenticatedRpc', params: { payload: { method: 'componentJsonApi' } } });
      await goBack(page);
      // Waiting for a card that must be there comes first. Read too early, the list would be empty
      // and the check for the missing card would pass without meaning.
      await expect.poll(() => cards(page)).toContain('profile');
      expect(await cards(page)).not.toContain('alerting');
    });
  });
});

test.describe('components', () => {
  for (const edgeId of ['edge0', 'edge6']) {
    test(`are created, changed, renamed and deleted on ${edgeId}, and the live screen follows`, async ({ page, site }) => {
      const openSettings = async (card: string) => {
        await button(page, 'Menü').click();
        await page.getByRole('link', { name: 'Einstellungen' }).click();
        await page.getByRole('link', { name: card }).click();
      };
      // Walks back one address at a time and checks each. Three steps lead from a form over its
      // list and the menu to the live screen. With 2, slice(-2) drops the first address, for a
      // caller that has already gone back to the list.
      const backToLive = async (steps = 3) => {
        for (const address of [/settings\/[^/]+$/, /settings$/, /live$/].slice(-steps)) {
          await goBack(page, address);
        }
      };
      const live = page.locator('ax-live');
      await site.open(`/device/${edgeId}/live`, ADMIN);

      await openSettings('Komponenten installieren');
      // The factory is Meter.Socomec.Threephase, so the search has to find words in another order
      // and another case.
      await page.getByRole('searchbox').fill('socomec METER');
      await page.locator('a.entry').click();
      // The form proposes the id itself: meter3 is taken, as the list further down shows, so the
      // next one is meter4.
      await expect(page.getByLabel('Komponenten-ID')).toHaveValue('meter4');
      await page.getByLabel('Name', { exact: true }).fill('Scheune');
      // A double click must create a single component, which the count of requests below confirms.
      await button(page, 'Komponente anlegen').dblclick();
      await expect(toast(page, 'Successfully created in instance of Meter.Socomec.Threephase.')).toBeVisible();
      expect(await sent(site, 'createComponentConfig', 1)).toHaveLength(1);
      await backToLive();
      await expect(live).toContainText('Scheune');

      await openSettings('Systemprofil');
      await page.getByRole('link', { name: 'Umbenennen: Scheune' }).click();
      // The component's own id is refused as its name. The list of updates further down has no
      // entry for it, so the refusal happens before anything is sent.
      await page.locator('ion-input input').fill('meter4');
      await page.keyboard.press('Enter');
      await expect(toast(page, 'Eingabe')).toBeVisible();
      await page.locator('ion-input input').fill(MARKUP);
      await page.keyboard.press('Enter');
      await expect(toast(page, 'Änderung übernommen')).toBeVisible();
      await backToLive();
      await expect(live).toContainText(MARKUP);

      await openSettings('Komponenten konfigurieren');
      await page.getByRole('link', { name: 'meter4' }).click();
      // The button is enabled only while something differs from what is saved: disabled on
      // opening, enabled after typing, and disabled again once Enter has saved.
      await expect(button(page, 'Komponente aktualisieren')).toBeDisabled();
      await page.getByLabel('Name', { exact: true }).fill('Stall');
      await expect(button(page, 'Komponente aktualisieren')).toBeEnabled();
      await page.keyboard.press('Enter');
      await expect(button(page, 'Komponente aktualisieren')).toBeDisabled();
      // The first update comes from the rename page, the second from this form. Each carries the
      // changed property alone.
      expect((await sent(site, 'updateComponentConfig', 2)).map(({ properties }) => properties)).toEqual([
        [{ name: 'alias', value: MARKUP }],
        [{ name: 'alias', value: 'Stall' }],
      ]);
      await button(page, 'Komponente löschen').click();
      await expect(toast(page, 'Successfully deleted meter4.')).toBeVisible();
      await goBack(page);
      await expect(page.getByRole('link', { name: 'meter3' })).toBeVisible();
      await expect(page.getByRole('link', { name: 'meter4' })).toHaveCount(0);
      // The step from the form to the list has been taken above, so two are left.
      await backToLive(2);
      // A name that must be there is awaited first, so that the missing names are checked on a
      // live screen already drawn.
      await expect(live).toContainText('Gartenhaus');
      await expect(live).not.toContainText(/Stall|fett/);
    });
  }

  test('lists show what the site has accepted before it tells its configuration, and then follow that', async ({ page, site }) => {
    // With apply: false the site reports success but keeps its configuration as it was. The faults
    // have no limit of times, so they hold for every such request in this test.
    const late = ['createComponentConfig', 'updateComponentConfig', 'deleteComponentConfig'];
    for (const method of late) {
      await site.peer('fault', { id: method, on: { method }, apply: false });
    }
    const entry = (name: string) => page.getByRole('link', { name });
    await site.open(at('component.install'), ADMIN);
    await page.getByRole('searchbox').fill('Controller.Api.MQTT');
    await page.locator('a.entry').click();
    await page.getByLabel('Adresse des Brokers').fill('tcp://broker');
    await page.getByLabel('Passwort').fill('x');
    await button(page, 'Komponente anlegen').click();
    await toast(page, 'Successfully created').waitFor();
    await goBack(page);
    await goBack(page);
    await page.getByRole('link', { name: 'Komponenten konfigurieren' }).click();
    // The site has not announced this component, so the entry can only come from what the client
    // remembers of its accepted request.
    await expect(entry('ctrlApiMQTT0')).toBeVisible();
    await entry('meter3').click();
    await page.getByLabel('Name', { exact: true }).fill('Stall');
    await button(page, 'Komponente aktualisieren').click();
    await toast(page, 'Successfully updated').waitFor();
    await goBack(page);
    await expect(entry('Stall (meter3)')).toBeVisible();
    await entry('meter3').click();
    await button(page, 'Komponente löschen').click();
    await toast(page, 'Successfully deleted').waitFor();
    await goBack(page);
    await expect(entry('meter3')).toHaveCount(0);

    // Now the site does tell its configuration, and that replaces what the client had remembered.
    // Since the deletion was never applied, meter3 is in it and has to come back.
    await site.peer('set', { edges: { edge0: { config: { components: { mqtt0: MQTT } } } } });
    await expect(entry('MQTT (mqtt0)')).toBeVisible();
    await expect(entry('meter3')).toBeVisible();
  });

  test('every kind of property travels under its own id, and no password reaches the console', async ({ page, site }) => {
    // Reading a console argument is asynchronous, so the promises are collected here and awaited
    // together at the end.
    const written: Promise<unknown>[] = [];
    page.on('console', message => written.push(...message.args().map(value => value.jsonValue())));
    // Init scripts run before the scripts of the page, so the client finds the flag when it
    // starts.
    await page.addInitScript(() => localStorage.setItem('DEBUGMODE', 'true'));
    await withMqtt(site);
    await site.open(at('component.install/Controller.Api.MQTT'), ADMIN);
    await button(page, 'Komponente anlegen').click();
    await expect(toast(page, 'Please fill mandatory fields!')).toBeVisible();

    await page.getByLabel('Adresse des Brokers').fill('tcp://broker');
    await page.getByLabel('Passwort').fill('p#n1');
    await page.locator('ax-repeat-type button').click();
    await page.locator('ax-repeat-type input').fill('site/#');
    await page.getByText('Letzten Wert aufbewahren').click();
    // The first attempt fails and the second click sends the form again without any retyping, so a
    // refusal must leave the fields filled.
    await refuse(site, 'createComponentConfig');
    await button(page, 'Komponente anlegen').click();
    await expect(toast(page, `Error creating an instance of Controller.Api.MQTT:${MARKUP}`)).toBeVisible();
    await button(page, 'Komponente anlegen').click();
    await expect(toast(page, 'Successfully created')).toBeVisible();

    // The ids are compared literally, including one with a dot and one with an underscore. The
    // client_id was not typed here, so it comes from the form's own preset.
    expect((await site.peer('get')).edges['edge0'].config.components['ctrlApiMQTT0'].properties).toMatchObject({
      'broker.uri': 'tcp://broker',
      client_id: 'edge',
      access: 'p#n1',
      topics: ['site/#'],
      isRetained: true,
    });
    const console = JSON.stringify(await Promise.all(written));
    // This shows that the requests did reach the console. Without it, the next check would also
    // pass if nothing had been logged.
    expect(console).toContain('tcp://broker');
    expect(console).not.toMatch(/top-secret|p#n1/);
  });

  test('what is refused, or typed while a change is under way, is still to be saved', async ({ page, site }) => {
    await withMqtt(site);
    await site.open(at('component.update/mqtt0'), ADMIN);
    const save = button(page, 'Komponente aktualisieren');
    await page.locator('ax-repeat-type').getByRole('button', { name: 'Entfernen' }).click();
    await refuse(site, 'updateComponentConfig');
    await save.click();
    await expect(toast(page, `Error updating mqtt0:${MARKUP}`)).toBeVisible();

    // Holds the second save, so that the interval can be changed while the answer is still open.
    await site.peer('fault', { id: 'slow', on: { method: 'updateComponentConfig' }, hold: true, times: 1 });
    await save.click();
    await page.getByLabel('Sendeabstand').fill('0');
    // The peer must have the request before it is told to release it.
    await sent(site, 'updateComponentConfig', 2);
    await site.peer('release', { id: 'slow' });
    await expect(toast(page, 'Successfully updated mqtt0.')).toBeVisible();
    await save.click();
    // The refused change is sent again in full. The third request carries only what was typed
    // during the second, and it carries 0 as a number, which must not be taken for a missing
    // value.
    expect((await sent(site, 'updateComponentConfig', 3)).map(({ properties }) => properties)).toEqual([
      [{ name: 'topics', value: [] }],
      [{ name: 'topics', value: [] }],
      [{ name: 'interval', value: 0 }],
    ]);
  });

  test('a list of numbers is sent when each of them can be read', async ({ page, site }) => {
    const rtu0 = { factoryId: 'Controller.Api.ModbusRtu.ReadOnly', alias: 'RTU', properties: { unitIds: [1, 2] } };
    await site.peer('set', { edges: { edge0: { config: { components: { rtu0 } } } } });
    await site.open(at('component.update/rtu0'), ADMIN);
    const ids = page.getByRole('group', { name: 'Antwortet als Unit-ID' });
    // Neither input may lead to a request. The single update expected at the end proves that for
    // both.
    for (const wrong of ['2x', '']) {
      await ids.getByRole('textbox').last().fill(wrong);
      await button(page, 'Komponente aktualisieren').click();
    }
    await expect(toast(page, 'Eingabe')).toBeVisible();
    await ids.getByRole('textbox').last().fill('7');
    await button(page, 'Komponente aktualisieren').click();
    await expect(toast(page, 'Successfully updated rtu0.')).toBeVisible();
    // Only the last field was edited, yet the list travels whole: [1, 2] becomes [1, 7], as
    // numbers and not as text.
    expect((await sent(site, 'updateComponentConfig')).map(({ properties }) => properties)).toEqual([[{ name: 'unitIds', value: [1, 7] }]]);
  });

  test('a list that failed to load says why, and comes by a click or with the site', async ({ page, site }) => {
    await refuse(site, 'getAllComponentFactories');
    await site.open(at('component.install'), ADMIN);
    await expect(page.getByRole('alert')).toContainText(MARKUP);
    await button(page, 'Erneut versuchen').click();
    await expect(button(page, 'Zähler')).toBeVisible();

    // Unlike refuse, this fault has no limit, so every getEdgeConfig fails until its times are set
    // to 0.
    await site.peer('fault', { id: 'no', on: { method: 'getEdgeConfig' }, error: { code: 1, message: 'Busy' } });
    await site.open(at('component.update'), ADMIN);
    await expect(page.getByRole('alert')).toContainText('Busy');
    await site.peer('fault', { id: 'no', times: 0 });

    await site.open(at('component.install', 'edge3'), ADMIN);
    await expect(page.locator('ax-offline')).toBeVisible();
    // The page has been opened three times in this test, and the log counts them all. Waiting for
    // the third subscription makes sure that the client is listening when the site comes online.
    await sent(site, 'subscribeEdges', 3);
    await site.peer('set', { edges: { edge3: { record: { isOnline: true } } } });
    await expect(button(page, 'Zähler')).toBeVisible();

    // A restart takes an open question along, or not. What is typed into the first answer stays.
    await site.peer('fault', { id: 'gone', on: { method: 'getNetworkConfig' }, times: 1, answer: false });
    await site.peer('fault', { id: 'slow', on: { method: 'getNetworkConfig' }, times: 1, hold: true });
    await site.peer('fault', { id: 'slower', on: { method: 'getNetworkConfig' }, times: 1, hold: true });
    await site.open(at('network'), ADMIN);
    // Each restart makes the client ask again, so two restarts lead to three questions. Waiting
    // for the question first ensures that the restart falls while it is open.
    for (const count of [1, 2]) {
      await sent(site, 'getNetworkConfig', count);
      await site.peer('set', { edges: { edge0: { record: { isOnline: false } } } });
      await site.peer('set', { edges: { edge0: { record: { isOnline: true } } } });
    }
    await sent(site, 'getNetworkConfig', 3);
    await site.peer('release', { id: 'slow' });
    // Typed after the second question was answered and before the third is. The late answer must
    // not overwrite the field, which the request below confirms.
    await page.getByLabel('DNS-Server').fill('9.9.9.9');
    await site.peer('release', { id: 'slower' });
    await button(page, 'Übernehmen').last().click();
    expect(JSON.stringify(await sent(site, 'setNetworkConfig', 1))).toContain('9.9.9.9');
  });
});

test.describe('the profile', () => {
  test('gives an administrator real files', async ({ page, site }) => {
    const download = async (name: string) => {
      // The wait for the download starts before the click, because a download that began earlier
      // would be missed.
      const [file] = await Promise.all([page.waitForEvent('download'), button(page, name).click()]);
      // latin1 maps each byte to one character, so the slice holds the first two bytes. A PDF
      // begins with %PDF, and an xlsx file is a ZIP archive, which begins with PK.
      return [file.suggestedFilename(), (await readFile(await file.path(), 'latin1')).slice(0, 2)];
    };
    const rtu0 = { factoryId: 'Controller.Api.ModbusRtu.ReadOnly', alias: 'RTU' };
    // The date of the record ends up in the file name, with 2023-03-05 written as 05.03.2023. Noon
    // keeps the day the same in nearly every time zone.
    await site.peer('set', {
      edges: { edge0: { record: { firstSetupProtocol: '2023-03-05T12:00:00Z' }, config: { components: { rtu0 } } } },
    });
    await site.open(at('profile'), ADMIN);
    expect(await download('Download')).toEqual(['IBN-edge0-05.03.2023.pdf', '%P']);
    await page.getByRole('button', { name: 'rtu0' }).click();
    expect(await download('Download Protocol')).toEqual(['Modbus-rtu-edge0.xlsx', 'PK']);
    expect(await download('Channels exportieren')).toEqual(['ChannelExport-edge0-rtu0.xlsx', 'PK']);
  });

  test('shows a guest neither passwords, nor pencils, nor protocols', async ({ page, site }) => {
    await withMqtt(site);
    await site.open(at('profile'), 'guest@example.com');
    await page.getByRole('button', { name: 'mqtt0' }).click();
    // The mask has eight dots for a value of ten characters, so it does not give away the length.
    // An array must match every item in order, so no further property may be listed.
    await expect(page.locator('.details li')).toHaveText(['interval: 10', 'access: ••••••••', 'topics: a']);
    await expect(page.locator('ax-profile-entry a, ax-profile ion-button')).toHaveCount(0);
  });
});

test.describe('channels', () => {
  // The latest request states the full set of channels, so only that one matters. Sorting makes
  // the comparison independent of the order in which they were added.
  const subscribed = async (site: Site) => (await sent(site, 'subscribeChannels')).at(-1)?.channels.sort();
  const row = (page: Page, channelId: string) => page.locator('ax-channel-row').filter({ hasText: `Channel: ${channelId}` });

  test('are chosen by keyboard, written, kept on the device and released on leaving', async ({ page, site }) => {
    await withMqtt(site);
    await site.open(at(), ADMIN);
    await page.getByRole('link', { name: 'Channels' }).click();
    await page.getByRole('combobox', { name: 'Komponente' }).pressSequentially('mqtt');
    await page.keyboard.press('Enter');
    await expect(page.locator('ax-channel-adder input').first()).toBeEnabled();
    await page.keyboard.press('Tab');
    await page.keyboard.type('interv');
    // Both names contain the typed letters. Enter then takes the first, as the row for Interval
    // shows.
    await expect(page.getByRole('option')).toHaveText(['Interval', '_PropertyInterval']);
    await page.keyboard.press('Enter');
    await button(page, 'Hinzufügen').press('Enter');
    // The focus returns to the start, so the next channel can be added without the mouse.
    await expect(page.getByRole('combobox', { name: 'Komponente' })).toBeFocused();
    await expect(row(page, 'Interval')).toContainText('10 s');
    await page.getByRole('combobox', { name: 'Weitere Channels' }).click();
    await page.getByRole('option', { name: 'Reconnect' }).click();
    await button(page, 'Hinzufügen').click();
    await expect(page).toHaveURL(/\?save=mqtt0%2FInterval,mqtt0%2FReconnect$/);

    await row(page, 'Interval').getByRole('textbox').fill('25');
    await page.keyboard.press('Enter');
    await expect(row(page, 'Interval')).toContainText('25 s');
    await row(page, 'Reconnect').locator('ion-toggle').click();
    await button(page, 'Wert setzen: Reconnect').click();
    await expect(toast(page, 'Successfully set mqtt0/Reconnect to [true]')).toBeVisible();
    // The text field sends its value as a string, the toggle as a boolean.
    expect((await sent(site, 'setChannelValue')).map(({ value }) => value)).toEqual(['25', true]);
    // Reconnect has a row and a place in the address, but it is not among the subscribed channels.
    expect(await subscribed(site)).toEqual(['_sum/State', 'mqtt0/Interval']);

    await button(page, 'Konfiguration speichern').click();
    await page.goBack();
    // Leaving the page must give up its channels. What remains is the one subscription that does
    // not belong to this page.
    await expect.poll(() => subscribed(site)).toEqual(['_sum/State']);
    await page.getByRole('link', { name: 'Channels' }).click();
    await expect(toast(page, 'Successfully loaded saved channels from session')).toBeVisible();
    await expect(row(page, 'Interval')).toContainText('25 s');
    await button(page, 'Entfernen: Interval').click();
    await button(page, 'Entfernen: Reconnect').click();
    await expect(page).toHaveURL(/channels$/);
  });

  // The address names three channels of two components. On edge0 that makes two questions, as both
  // ess0 channels share one, while on edge6 the client asks none.
  for (const [edgeId, loads] of [
    ['edge0', 2],
    ['edge6', 0],
  ] as const) {
    test(`come from an address on ${edgeId}, with one question for each component`, async ({ page, site }) => {
      await site.peer('set', { edges: { [edgeId]: { values: { 'ess0/Soc': 42 } } } });
      await site.open(at('channels/?save=ess0/Soc,io0/Relay1,ess0/_PropertyEnabled', edgeId), ADMIN);
      await expect(row(page, 'Soc')).toContainText('42 %');
      await expect(row(page, 'Soc')).not.toContainText('Warnung');
      await expect(row(page, '_PropertyEnabled')).toContainText(/\(On\).*Warnung/);
      // The address is rewritten by component: both channels of ess0 come first, although io0
      // stood between them in the address that was opened.
      await expect(page).toHaveURL(/save=ess0%2FSoc,ess0%2F_PropertyEnabled,io0%2FRelay1$/);
      expect(await sent(site, 'getChannelsOfComponent')).toHaveLength(loads);
    });
  }

  test('come from an address although the connection breaks or the site restarts meanwhile', async ({ page, site }) => {
    // The connection is cut while the question is open, so its answer is lost and the client has
    // to ask again after reconnecting.
    await site.peer('fault', { id: 'slow', on: { method: 'getChannelsOfComponent' }, times: 1, hold: true });
    await site.open(at('channels?save=ess0/Soc'), ADMIN);
    await sent(site, 'getChannelsOfComponent', 1);
    await site.peer('connection', { drop: 'rst' });
    await expect(row(page, 'Soc')).toContainText(/\d\s%/, { timeout: 15_000 });

    // The log still holds the questions from the first half, so the next one is counted from
    // there.
    const { length } = await sent(site, 'getChannelsOfComponent');
    await site.peer('fault', { id: 'gone', on: { method: 'getChannelsOfComponent' }, times: 1, answer: false });
    await site.open(at('channels?save=ess0/Soc'), ADMIN);
    await sent(site, 'getChannelsOfComponent', length + 1);
    await site.peer('set', { edges: { edge0: { record: { isOnline: false } } } });
    await site.peer('set', { edges: { edge0: { record: { isOnline: true } } } });
    await expect(row(page, 'Soc')).toContainText(/\d\s%/);

    // Asked anew in vain, the client still knows them.
    await refuse(site, 'getChannelsOfComponent');
    await site.peer('set', { edges: { edge0: { record: { isOnline: false } } } });
    await site.peer('set', { edges: { edge0: { record: { isOnline: true } } } });
    await page.getByRole('combobox', { name: 'Komponente' }).fill('ess0');
    await page.keyboard.press('Enter');
    await expect(toast(page, 'Unable to load channels for ess0')).toBeVisible();
    await expect(row(page, 'Soc')).toContainText(/\d\s%/);
  });

  test('an address with an unknown channel selects nothing, and its markup stays text', async ({ page, site }) => {
    // The first channel is valid, but one unknown channel is enough to select none. The name is
    // encoded, so it arrives as markup and must be shown as text.
    await site.open(at(`channels?save=ess0/Soc,io0/${encodeURIComponent('<img src=x>')}`), ADMIN);
    await expect(toast(page, 'from url: <img src=x> is not defined by component io0')).toHaveAttribute('color', 'danger');
    await expect(page.getByText("A component couldn't be found!")).toBeVisible();
    await expect(page.locator('ax-channel-row')).toHaveCount(0);
    await expect.poll(() => subscribed(site)).toEqual(['_sum/State']);
  });
});

test.describe('the log', () => {
  // Gives the on and off switches in the order sent. The numbers passed below therefore run on
  // through a test: 1 is the first subscription, and each pause, resumption or reconnect adds one.
  const switched = async (site: Site, count: number) => (await sent(site, 'subscribeSystemLog', count)).map(({ subscribe }) => subscribe);
  const write = (site: Site, level: string, message: string) =>
    site.peer('push', { edgeId: 'edge0', method: 'systemLog', params: { line: { time: 'noon', level, source: 'test', message } } });

  test.use({ viewport: { width: 1024, height: 800 } });
  // 1e9 ms is more than eleven days, so nothing timed by this interval falls into a test.
  test.beforeEach(({ site }) => site.peer('set', { edges: { edge0: { everyMs: 1e9 } } }));

  test('is filtered, paused, goes on after a lost connection, and ends with its page', async ({ page, site }) => {
    const messages = page.locator('ax-system-log li p');
    await site.open(at('systemlog'), ADMIN);
    // A line pushed before the client has subscribed would not reach it, so each write waits for
    // its subscription.
    await switched(site, 1);
    await write(site, 'INFO', `one\n${MARKUP}`);
    await write(site, 'ERROR', 'two');
    await expect(messages).toHaveText(['two', `one\n${MARKUP}`]);
    // The filter ignores case and works on the lines inside a message: of the entry with two lines
    // only the matching one is left.
    await page.getByRole('searchbox').fill('FETT');
    await expect(messages).toHaveText([MARKUP]);
    await page.getByRole('searchbox').fill('');
    await page.getByText('Kompakte Ausgabe').click();
    expect(await sent(site, 'updateComponentConfig', 1)).toEqual([
      { componentId: 'ctrlDebugLog0', properties: [{ name: 'condensedOutput', value: false }] },
    ]);

    // Whoever saves something, or starts the site anew, makes it send its configuration.
    await switched(site, 2);
    // Reads from the peer which devices have a log reader. A restart drops the reader, and the
    // client has to subscribe again by itself.
    const readers = async () => (await site.peer('get')).subscriptions.flatMap(({ logs }) => logs);
    await site.peer('set', { edges: { edge0: { record: { isOnline: false } } } });
    expect(await readers()).toEqual([]);
    await site.peer('set', { edges: { edge0: { record: { isOnline: true } } } });
    await expect.poll(readers).toEqual(['edge0']);
    await expect(messages).toHaveText(['two', /one/]);

    await page.getByText('Automatisch aktualisieren').click();
    // The fourth switch is the one that turns the log off. The line written now must not appear
    // after the resumption.
    await switched(site, 4);
    await write(site, 'ERROR', 'unheard');
    await page.getByText('Automatisch aktualisieren').click();
    await expect(messages).toHaveText(['', 'two', /one/]);

    await switched(site, 5);
    await write(site, 'ERROR', 'the last words');
    // Remembers the end of the log before the cut, so that the wait below accepts only an answer
    // sent after it.
    const { last } = await site.peer('log', {});
    await site.peer('connection', { drop: 'rst' });
    // After a lost connection the client subscribes a sixth time without being asked. The count is
    // 0 because the poll does the waiting, with time to reconnect.
    await expect.poll(() => switched(site, 0), { timeout: 15_000 }).toEqual([true, true, true, false, true, true]);
    await site.log({ dir: 'out', method: 'getEdge', after: last, count: 1, waitMs: 5000 });
    await write(site, 'ERROR', 'three');
    await page.locator('ion-select').click();
    await page.getByRole('checkbox', { name: 'Fehler' }).click();
    await page.locator('ion-popover ion-backdrop').click({ position: { x: 5, y: 5 } });
    // Lines from before the cut are kept. With errors alone selected, the INFO line is gone.
    await expect(messages).toHaveText(['three', 'the last words', 'two']);

    // Its page is kept beneath the next one.
    await page.locator('ax-footer a').click();
    // Going forward does not remove the page, so the log has to be switched off by leaving it, not
    // by its removal.
    expect((await switched(site, 7)).at(-1)).toBe(false);
  });

  test('keeps the latest 200 lines', async ({ page, site }) => {
    await site.open(at('systemlog'));
    await switched(site, 1);
    for (let line = 1; line <= 205; line++) {
      await write(site, 'INFO', `line ${line}`);
    }
    await expect(page.locator('ax-system-log li').first()).toContainText('line 205');
    // The newest line stands first. Of 205 lines the latest 200 remain, from 205 down to 6, so 1
    // to 5 are dropped.
    await expect(page.locator('ax-system-log li').last()).toContainText('line 6');
  });

  test('of the debug button outlasts the page of the log, and ends with its site', async ({ page, site }) => {
    await page.addInitScript(() => localStorage.setItem('DEBUGMODE', 'true'));
    await site.open(at('systemlog'), 'owner3@example.com');
    await button(page, 'Live-Systemprotokoll').click();
    // The panel subscribes on its own, next to the page that already did.
    await switched(site, 2);
    await goBack(page);
    await expect(page.locator('ax-system-log-page')).toHaveCount(0);
    await write(site, 'WARN', 'still here');
    await expect(page.locator('ax-log-panel')).toContainText('still here');
    // Leaving the page has sent no switch to off, as that would have silenced the panel too.
    expect(await switched(site, 0)).toEqual([true, true]);

    await goBack(page);
    await button(page, 'Menü').click();
    await page.locator('a[href="/overview"]').click();
    // Reads the raw log entries rather than the params, because the device is named on the entry.
    // The third request has to end the log of the device just left.
    const [, , stop] = await site.log({ dir: 'in', method: 'subscribeSystemLog', count: 3, waitMs: 5000 });
    expect([stop.edgeId, stop.text.includes('"subscribe":false')]).toEqual(['edge0', true]);

    await site.open('/device/edge0/live', 'guest@example.com');
    // Once the state button is there, the header is drawn, and the missing debug button means
    // something.
    await expect(page.locator('.state-button')).toBeVisible();
    await expect(page.locator('ax-header [aria-pressed]')).toHaveCount(0);
  });
});

test('alerting sends the changed users alone, also one that was changed during a save, with the delays that it does not show', async ({
  page,
  site,
}) => {
  // The page offers no field for the warning delay. It has to come back unchanged in the request,
  // or saving would overwrite it.
  const alerting = (offlineEdgeDelay: number) => ({ alerting: { edge3: { offlineEdgeDelay, warningEdgeDelay: 60 } } });
  await site.peer('set', { users: { [ADMIN]: alerting(90), 'owner3@example.com': alerting(1440) } });
  // That site is offline, which is just when people look here.
  await site.open(at('alerting', 'edge3'), ADMIN);
  // The stored 90 minutes are not among the fixed choices, so they are added at the end as an hour
  // and a half.
  await expect(page.getByRole('radio')).toHaveText(['15 Minuten', '1 Stunde', '1 Tag', '1,5 Stunden']);
  await expect(button(page, 'Speichern')).toHaveCount(0);
  await page.getByRole('radio', { name: '1 Stunde' }).click();
  // Switching off and on again keeps the chosen hour, as the 60 in the request shows.
  await page.getByRole('checkbox', { name: 'Aktivieren' }).click();
  await page.getByRole('checkbox', { name: 'Aktivieren' }).click();
  await page.getByRole('checkbox', { name: 'owner3@example.com' }).click();
  // With accept set to false the client cannot reconnect, so the save fails before anything is
  // sent. The changes must survive that as well as the refusal that follows.
  await site.peer('connection', { accept: false, drop: 'rst' });
  await button(page, 'Speichern').click();
  await expect(toast(page, 'Verbindung')).toBeVisible();
  await site.peer('connection', { accept: true });
  await site.log({ dir: 'out', method: 'authenticateWithToken', count: 2, waitMs: 10_000 });
  await refuse(site, 'setUserAlertingConfigs');
  await button(page, 'Speichern').click();
  await expect(toast(page, 'Änderung fehlgeschlagen')).toContainText(MARKUP);
  await site.peer('fault', { id: 'slow', on: { method: 'setUserAlertingConfigs' }, times: 1, hold: true });
  await button(page, 'Speichern').click();
  // Index 1 is the second request to arrive: the first was refused, and the attempt without a
  // connection is not in the log. The unticked user is sent with an offline delay of 0.
  expect((await sent(site, 'setUserAlertingConfigs', 2))[1].userSettings).toEqual([
    { userLogin: ADMIN, offlineEdgeDelay: 60, warningEdgeDelay: 60, faultEdgeDelay: 0 },
    { userLogin: 'owner3@example.com', offlineEdgeDelay: 0, warningEdgeDelay: 60, faultEdgeDelay: 0 },
  ]);
  // Changed while the save is held, so it is not part of that request and must still count as
  // unsaved afterwards.
  await page.getByRole('radio', { name: '1 Tag' }).click();
  await site.peer('release', { id: 'slow' });
  await toast(page, 'Änderung übernommen').waitFor();
  // By another administrator.
  await site.peer('set', { users: { 'owner3@example.com': alerting(15) } });
  await button(page, 'Speichern').click();
  await expect(button(page, 'Speichern')).toHaveCount(0);
  await expect(page.getByRole('checkbox', { name: 'owner3@example.com' })).toBeChecked();
  // The third request names one user only. Had it included the other, it would have overwritten
  // the delay of 15 just set elsewhere.
  expect((await sent(site, 'setUserAlertingConfigs', 3))[2].userSettings).toMatchObject([{ userLogin: ADMIN, offlineEdgeDelay: 1440 }]);
});

test.describe('without a connection', () => {
  // Each row gives a page, the button to press and the change needed before pressing it. Where the
  // function does nothing, the button is pressed on the page as it opened.
  const screens: [string, string, (page: Page) => Promise<unknown>][] = [
    ['profile/ctrlDebugLog0', 'Übernehmen', async () => undefined],
    ['component.update/mqtt0', 'Komponente aktualisieren', page => page.getByLabel('Sendeabstand').fill('1')],
    ['network', 'Übernehmen', page => page.getByRole('checkbox', { name: 'DHCP' }).last().click()],
    ['systemexecute', 'Send', async () => undefined],
  ];
  for (const [path, action, change] of screens) {
    test(`${path} says what every screen says, and after a clean end offers to load the page anew`, async ({ page, site }) => {
      await withMqtt(site);
      await site.open(at(path), ADMIN);
      const act = page.getByRole('button', { name: action, exact: true }).last();
      await act.waitFor();
      await change(page);
      await site.peer('connection', { accept: false, drop: 'rst' });
      // The client may notice the cut only after a moment, so the click is repeated until the
      // message appears. The short timeout keeps each try brief.
      await expect(async () => {
        await act.click();
        await expect(page.getByText('Keine Verbindung. Bitte versuchen Sie es gleich noch einmal.').last()).toBeAttached({ timeout: 500 });
      }).toPass();
      await expect(page.getByText('Websocket')).toHaveCount(0);

      await site.peer('connection', { accept: true });
      // The first authentication belongs to the opening, the second to the reconnect. Only then is
      // there a new connection to end.
      await site.log({ dir: 'out', method: 'authenticateWithToken', count: 2, waitMs: 5000 });
      // A clean end is not followed by another attempt to connect. The page offers a reload, and
      // the same button now gives a different message.
      await site.peer('connection', { drop: 'clean' });
      await button(page, 'Seite neu laden').waitFor();
      await act.click();
      await expect(page.getByText('Die Verbindung ist beendet. Bitte laden Sie die Seite neu.')).toBeVisible();
      await button(page, 'Seite neu laden').last().click();
      await expect(act).toBeVisible();
      await expect(button(page, 'Seite neu laden')).toHaveCount(0);
    });
  }
});

test('the test tool shows answers, refusals, and what is wrong with the text', async ({ page, site }) => {
  await site.open(at('jsonrpctest'), ADMIN);
  await page.getByText('getChannel', { exact: true }).click();
  await button(page, 'Try now!').click();
  // The first text is answered, the second is not valid JSON and shows the parser's error, and the
  // third shows -32602, the JSON-RPC code for invalid params.
  for (const [text, response] of [
    ['{"componentId": "_sum", "channelId": "EssSoc"}', '"unit": "%"'],
    ['{"componentId":', 'SyntaxError'],
    ['', '"code": -32602'],
  ]) {
    await page.locator('textarea').fill(text);
    await button(page, 'Run!').click();
    await expect(page.locator('.response')).toContainText(response);
  }
});
