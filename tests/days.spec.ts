// The whole day of each kind of user, across the areas. What a screen has begun must end when it is left.
import type { Locator, Page } from '@playwright/test';
import { ChartReader } from './charts.ts';
import { card, choose, close, open, toast } from './controllers.ts';
import { Installer } from './installer.ts';
import { Leftovers } from './leftovers.ts';
import { test as base, expect, type Site } from './site.ts';
import { goBack, leaveBy, shownPage } from './ways.ts';

/**
 * Playwright sets a fixture up only for tests that name it among their arguments, as the four
 * below do. The setup runs before the test's body, so the watching has begun before a test opens
 * its first screen.
 */
const test = base.extend<{ leftovers: Leftovers }>({
  leftovers: async ({ page, site }, use) => {
    const leftovers = new Leftovers(page, site);
    await site.keepTime();
    await leftovers.watch();
    await use(leftovers);
  },
});

// This option and slow() hold for the whole file. slow() triples the time limit, as a single
// broken connection may already take two waits of up to 20 seconds.
test.use({ at: '2025-06-18T13:30:00+02:00' });
test.slow();

/**
 * Without `exact`, a name would match any part of a longer one, and Playwright refuses to click
 * when a locator finds two elements.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * For taps that lead to another screen. The click is passed on as a function, so that it happens
 * inside leaveBy and not before it. Buttons that stay on their screen, such as 'Speichern', are
 * clicked directly.
 */
const tap = (page: Page, target: Locator) => leaveBy(page, () => target.click());
/**
 * The name matches in part here, so several links may fit. The first in the document is taken,
 * where two would otherwise make the click fail.
 */
const follow = (page: Page, link: string) => tap(page, page.getByRole('link', { name: link }).first());
const browserBack = (page: Page) => leaveBy(page, () => page.goBack());

/**
 * The first click only opens the menu, so it does without leaveBy. The link is looked up inside
 * the dialog, as the screen beneath may have one of the same name.
 */
async function fromMenu(page: Page, link: string): Promise<void> {
  await button(page, 'Menü').click();
  await tap(page, page.getByRole('dialog').getByRole('link', { name: link }));
}

/** The second press comes as soon as the browser has taken the first. */
async function backTwice(page: Page): Promise<void> {
  // Both steps run in the browser, since a round trip to the test between them would give the
  // client time to settle on the page in the middle.
  await leaveBy(page, () =>
    page.evaluate(() => {
      // The timeout puts the second step after the other listeners of this event. Without `once`,
      // the popstate of the second step would set off a third.
      addEventListener('popstate', () => setTimeout(() => history.back()), { once: true });
      history.back();
    }),
  );
}

/** The live screen in sight shows what this site measures from now on. */
async function expectLive(page: Page, site: Site, edgeId: string, kilowatts: number): Promise<void> {
  // The channel counts in watts: 41 is sent as 41000 and read as "41 kW". Callers pass a new
  // number each time (41, 42, 43), so that a figure left from an earlier visit can't pass for a
  // live one.
  await site.peer('set', { edges: { [edgeId]: { values: { '_sum/GridActivePower': kilowatts * 1000 } } } });
  // The \D keeps 41 from being found in 141, and \s also takes a no-break space before the unit.
  await expect(shownPage(page).locator('ax-grid-card')).toContainText(new RegExp(`\\D${kilowatts}\\skW`));
  await expect(shownPage(page).locator('.stale')).toHaveCount(0);
  await expect(page).toHaveURL(`${site.url}/device/${edgeId}/live`);
}

async function expectChart(page: Page): Promise<void> {
  await expect(new ChartReader(page).legend.first()).toBeVisible();
}

/** Breaks the connection, and waits until the client is back on its site. */
async function loseConnection(site: Site): Promise<void> {
  // Taken before the break, so that the login from the start of the test doesn't count as the
  // return.
  const { last } = await site.peer('log', {});
  await site.peer('connection', { drop: 'rst' });
  const [{ seq }] = await site.log({ dir: 'out', method: 'authenticateWithToken', after: last, count: 1, waitMs: 20_000 });
  // Counted from the answer to the new login, as an earlier subscription belongs to the connection
  // that broke.
  await site.log({ dir: 'out', method: 'subscribeChannels', after: seq, count: 1, waitMs: 20_000 });
}

test('an owner watches, steers, looks back, adds an app and asks to be alerted', async ({ page, site, leftovers }) => {
  await site.open('/');
  await expectLive(page, site, 'edge0', 41);
  await open(page, 'Wärmepumpe');
  await choose(page, 'Manuell');
  await toast(page, 'Änderung übernommen');
  await close(page);

  await tap(page, button(page, 'Historie'));
  await expectChart(page);
  await tap(page, page.locator('ax-storage-tile a'));
  await loseConnection(site);
  await expectChart(page);
  // From the storage chart over the history to the live screen. 42 instead of 41 proves that the
  // values flow again after the break.
  await backTwice(page);
  await expectLive(page, site, 'edge0', 42);

  await fromMenu(page, 'Einstellungen');
  await leftovers.expectNone({ openSite: 'edge0' });
  await follow(page, 'App Center');
  await follow(page, 'Verbrauchszähler');
  await tap(page, button(page, 'App installieren'));
  await page.getByLabel('Alias').fill('Sauna');
  await tap(page, button(page, 'App installieren'));
  await expect(page.getByRole('region', { name: 'Installiert' })).toContainText('Verbrauchszähler');
  await goBack(page, /settings$/);

  await follow(page, 'Benachrichtigung');
  await page.getByRole('checkbox', { name: 'Aktivieren' }).click();
  await page.getByRole('radio', { name: '1 Stunde' }).click();
  await button(page, 'Speichern').click();
  // Waits for the button to go before the page is left. The choice of one hour is looked up again
  // after the reload below.
  await expect(button(page, 'Speichern')).toHaveCount(0);
  await goBack(page, /settings$/);
  await goBack(page);
  await expectLive(page, site, 'edge0', 43);
  // The alias entered in the App Center must appear as a consumer with a figure of its own, for
  // example "Sauna 1,2 kW".
  await expect(page.locator('ax-consumption-card')).toContainText(/Sauna\s*[\d,]+\skW/);

  // A reload drops what the client holds in memory, so the mode and the alert time checked from
  // here on must have been kept elsewhere.
  await page.reload();
  // Label and value are separate elements without a space between them, so their texts run
  // together.
  await expect(card(page, 'Wärmepumpe')).toContainText('ModusManuell');
  await fromMenu(page, 'Einstellungen');
  await follow(page, 'Benachrichtigung');
  await expect(page.getByRole('radio', { name: '1 Stunde' })).toBeChecked();
  await goBack(page, /settings$/);
  await leftovers.expectNone({ openSite: 'edge0' });
});

test.describe('by keyboard', () => {
  test.use({ reducedMotion: 'reduce' });

  test('an installer commissions a site, sees it live and sets its network', async ({ page, site, leftovers }) => {
    const installer = new Installer(page, site);
    await installer.begin();
    await installer.claim('MX50-MX50-MX50-MX50');
    await installer.chooseProduct('Tirvane Maxil', 'Tirvane Maxil 50');
    await installer.people();
    // What was entered so far is not entered again after the reload: the commissioning must go on
    // at the step where it was. The same holds for the broken connection further down.
    await page.reload();
    await installer.type('Wert', '100');
    await installer.select('Zählertyp', 'SOCOMEC');
    await installer.next();
    await installer.next();
    await loseConnection(site);
    await installer.select('Auswahl', 'Dynamische');
    await installer.type('Maximale Einspeiseleistung', '21000');
    await installer.next();
    await installer.confirmSummary();
    await installer.sitOut();
    await installer.next();
    await installer.type('Wechselrichter', '123456');
    await installer.type('Qimo-Anschlussbox', 'KMF123456789');
    await installer.next();
    await leaveBy(page, () => installer.press('Zum Online-Monitoring'));
    await expectLive(page, site, 'edge84', 41);

    await fromMenu(page, 'Einstellungen');
    await follow(page, 'Netzwerk');
    await page.getByRole('switch').click();
    await page.getByLabel('Metric').fill('100');
    await button(page, 'Übernehmen').click();
    // Asks the site itself and not the screen. The typed text must have arrived as a number, since
    // toBe(100) would refuse '100'.
    await expect.poll(async () => (await site.peer('get')).edges['edge84'].host.interfaces['eth0']['metric']).toBe(100);
    await browserBack(page);
    await leftovers.expectNone({ openSite: 'edge84' });

    // The way back doesn't lead into the finished commissioning.
    await backTwice(page);
    // The two steps led from the settings over the live screen to the page before it. Only the
    // list has this search box, so finding it shows where they ended.
    await page.getByRole('searchbox').fill('Neue Maxil 50');
    // A list of one pattern also demands that exactly one entry is left.
    await expect(page.locator('ax-overview li')).toHaveText([/Neue Maxil 50/]);
    await leftovers.expectNone({ isList: true });
  });
});

test('an administrator looks after two sites in turn', async ({ page, site, leftovers }) => {
  await site.open('/device/edge0/live', 'admin@example.com');
  await expectLive(page, site, 'edge0', 41);
  await tap(page, button(page, 'Historie'));
  await expectChart(page);
  await fromMenu(page, 'Alle Systeme');
  // The history was left through the menu and not by going back, so its page stays beneath the
  // list and keeps its one chart.
  await leftovers.expectNone({ isList: true, keptCharts: 1 });

  await follow(page, 'Schreinerei Kern');
  await expectLive(page, site, 'edge1', 51);
  await fromMenu(page, 'Einstellungen');
  await follow(page, 'Komponenten konfigurieren');
  await follow(page, 'meter3');
  await page.getByLabel('Name', { exact: true }).fill('Kompressor');
  await button(page, 'Komponente aktualisieren').click();
  await toast(page, 'Successfully updated meter3.');
  // From the form of meter3 over the list of components back to the settings.
  await backTwice(page);

  await follow(page, 'Channels');
  await page.getByRole('combobox', { name: 'Komponente' }).fill('ess1');
  await page.getByRole('option', { name: 'ess1' }).click();
  await page.locator('ax-channel-adder input').first().fill('Soc');
  await page.getByRole('option', { name: 'Soc', exact: true }).click();
  await button(page, 'Hinzufügen').first().click();
  await expect(page.locator('ax-channel-row')).toContainText(/\d\s%/);
  await browserBack(page);

  await follow(page, 'Protokoll');
  await expect(page.locator('ax-system-log li').first()).toBeVisible();
  await loseConnection(site);
  // loseConnection waits for the channels alone, hence the poll. The client must ask for the log
  // again by itself, and the list of one allows no second subscription beside it.
  await expect.poll(async () => (await site.peer('get')).subscriptions).toMatchObject([{ logs: ['edge1'] }]);
  await browserBack(page);
  await leftovers.expectNone({ openSite: 'edge1', keptCharts: 1 });
  await browserBack(page);
  // The new name of meter3 must reach the live screen without a reload.
  await expect(shownPage(page).locator('ax-consumption-card')).toContainText('Kompressor');

  // Past the list, straight to the history of the first site. It is left again before its tiles have asked for the new period.
  await backTwice(page);
  await expectChart(page);
  // Click and departure happen in one go within the browser, so no answer can arrive between them.
  // Two steps forward lead over the list to the live screen of edge1.
  await button(page, 'Voriger Zeitraum').evaluate((arrow: HTMLElement) => (arrow.click(), history.go(2)));
  await expectLive(page, site, 'edge1', 52);
  // Three steps back: the list, the history of edge0, and its live screen.
  await leaveBy(page, () => page.evaluate(() => history.go(-3)));
  await expectLive(page, site, 'edge0', 42);
  await expect(shownPage(page)).not.toContainText('Kompressor');

  // The pages of the first site lay beneath all the while. Only that site has cars and a heat pump, and only its history was open.
  const askedOfSecond = (await site.log({ dir: 'in' })).filter(({ edgeId }) => edgeId === 'edge1');
  // A page of edge0 that took edge1 for its own would have sent one of these requests with the
  // wrong id.
  expect(askedOfSecond.filter(({ text }) => /queryHistoric|evcs|HeatPump/.test(text))).toEqual([]);

  // The reload also does away with the pages kept beneath, so the list is now expected without a
  // kept chart.
  await page.reload();
  await expectLive(page, site, 'edge0', 43);
  await fromMenu(page, 'Alle Systeme');
  await leftovers.expectNone({ isList: true });
});

test('a guest looks at everything and changes nothing', async ({ page, site, leftovers }) => {
  // A user of the test's own, whose only site is edge5, with the role of a guest.
  await site.peer('set', { users: { 'guest@example.com': { language: 'DE', edges: { edge5: 'guest' } } } });
  await site.visit();
  await page.getByLabel('E-Mail').fill('guest@example.com');
  await page.getByLabel('Passwort', { exact: true }).fill('demo');
  await page.keyboard.press('Enter');
  await page.getByRole('link', { name: 'Bäckerei Morgenrot' }).click();
  await expectLive(page, site, 'edge5', 41);
  await loseConnection(site);
  await expectLive(page, site, 'edge5', 42);

  await tap(page, button(page, 'Historie'));
  await page.reload();
  await expectChart(page);
  await tap(page, page.locator('a[href$="/gridchart"]'));
  await expectChart(page);
  await tap(page, shownPage(page).getByRole('button', { name: 'Phasengenau' }));
  await expectChart(page);
  // From the single phases over the grid chart to the history. One more step leads to the live
  // screen.
  await backTwice(page);
  await browserBack(page);
  await expectLive(page, site, 'edge5', 43);

  await fromMenu(page, 'Einstellungen');
  // The check fails if the locator finds more than one link, so it also proves that a guest gets
  // this single entry.
  await expect(page.locator('ax-settings-menu a')).toHaveAccessibleName(/Systemprofil/);
  await leftovers.expectNone({ openSite: 'edge5' });

  // Until the site sends again, the former figures stand in their places, and don't look live.
  await site.peer('fault', { id: 'deaf', on: { method: 'subscribeChannels' }, apply: false, hold: true });
  await goBack(page);
  await expect(page.locator('.stale ax-grid-card')).toContainText('43 kW');
  // The same id with no times left ends the fault set above.
  await site.peer('fault', { id: 'deaf', times: 0 });
  await fromMenu(page, 'guest@example.com');
  await tap(page, button(page, 'Abmelden'));
  await leftovers.expectNone();
  // Lets through what only signs in or out, reads or subscribes, judged by how the method's name
  // begins. An updateComponentConfig, for example, would remain in the list and fail the test.
  expect((await site.log({ dir: 'in' })).filter(({ method }) => !/^(authenticate|get|subscribe|query|logout)/.test(method!))).toEqual([]);
});
