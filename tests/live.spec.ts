/*
 * Runs the live page of a site against a simulated peer and checks what the cards say while data
 * stops, connections break, sites go offline or settings change. Each test first shapes the peer
 * through `site.peer`, then opens the page and waits for text on it. Expected card texts are
 * reckoned by `cardsOf` from the same values that the peer gives out, not written down as fixed
 * numbers. Where delays matter, the page's clock is installed before the page is opened and moved
 * by hand. Order counts: a fault has to be in place before the request that it is to hit.
 */
import type { JsonObject } from '../simulator/json.ts';
import { expect, type Site, test } from './site.ts';

const HOME = 'edge0';
const BAKERY = 'edge5';
const FARM = 'edge3';

const HINT = 'Hier ziehen, um zu aktualisieren';
const GRID_POWER = '_sum/GridActivePower';

type Values = Record<string, unknown>;

test.use({ at: '2026-06-14T11:00+02:00' });

const setGridPower = (site: Site, power: number) => site.peer('set', { edges: { [HOME]: { values: { [GRID_POWER]: power } } } });

/** What the cards have to say about a moment of the site, reckoned from its own numbers. */
function cardsOf(values: Values, language: 'DE' | 'EN'): string[] {
  // A value that the site doesn't have turns into NaN here and shows up in the expected text, so a
  // wrong address fails the test instead of passing as 0.
  const watts = (address: string) => Number(values[address]);
  // Negative power becomes 0, which lets one signed value fill two opposite lines: with the grid
  // at -4200, `kW(grid)` gives 0 kW and `kW(-grid)` gives 4,2 kW in German, 4.2 kW in English.
  const kW = (power: number) => `${(Math.max(0, power) / 1000).toLocaleString(language, { maximumFractionDigits: 1 })} kW`;
  const percent = (share: number) => `${Math.round(Math.min(1, Math.max(0, share)) * 100)} %`;

  const grid = watts(GRID_POWER);
  const storage = watts('ess0/DcDischargePower');
  const consumption = watts('_sum/ConsumptionActivePower');
  // The order is that of the names taken out in the next line: left, right, carport. The carport's
  // station gives its power under another channel than the other two.
  const stations = [watts('evcs1/ChargePower'), watts('evcs2/ChargePower'), watts('evcs0/ActivePower')];
  const [left, right, carport] = stations.map(kW);
  const heatPump = watts('meter3/ActivePower');
  // What no card line names: the total less the heat pump and the three stations. The raw watts
  // are subtracted and rounded once at the end, as sums of rounded kW could be off by a tenth.
  const others = kW(consumption - heatPump - stations.reduce((sum, power) => sum + power));
  const roofs = ['meter1/ActivePower', 'meter2/ActivePower', 'charger0/ActualPower', 'charger1/ActualPower'].map(watts).map(kW);

  // Grid power is positive when buying. Buying 500 W of 2000 W consumed gives 75 %; selling makes
  // the share larger than 1, which `percent` cuts to 100 %.
  const autarchy = percent(1 - grid / consumption);
  // The counterpart for production: selling 3000 W of 4000 W, a grid power of -3000, leaves 25 %.
  // While the site buys, the share exceeds 1 and is cut to 100 %.
  const selfConsumption = percent(1 + grid / watts('_sum/ProductionActivePower'));
  const soc = `${watts('ess0/Soc')} %`;
  // A storage at rest counts as charging: at 0 W the charge reads 0 kW and the discharge a dash.
  // Just one of the two ever holds a number.
  const charge = storage > 0 ? '-' : kW(-storage);
  const discharge = storage > 0 ? kW(storage) : '-';
  const produced = `Garagendach ${roofs[0]} Gartenhaus ${roofs[1]} Süddach ${roofs[2]} Westdach ${roofs[3]}`;
  const consumed = `Garage links ${left} Garage rechts ${right} Wärmepumpe ${kW(heatPump)} Carport ${carport}`;
  // The entries stand in the order of the cards on the page, since a list of expected texts is
  // matched in order. Only the labels differ between the languages; the names of the devices
  // belong to the site and stay German.
  return language === 'DE'
    ? [
        `Autarkie ${autarchy}`,
        `Eigenverbrauch ${selfConsumption}`,
        `Speichersystem ${soc} Beladung ${charge} Entladung ${discharge}`,
        `Netz Zustand keine externe Limitierung Einspeisung ${kW(-grid)} Bezug ${kW(grid)}`,
        `Erzeugung ${produced}`,
        `Verbrauch Gesamt ${kW(consumption)} ${consumed} Sonstiger ${others}`,
      ]
    : [
        `Autarchy ${autarchy}`,
        `Self-consumption ${selfConsumption}`,
        `Storage System ${soc} Charge ${charge} Discharge ${discharge}`,
        `Grid State No external limitation Sell ${kW(-grid)} Buy ${kW(grid)}`,
        `Production ${produced}`,
        `Consumption Total ${kW(consumption)} ${consumed} other consumption ${others}`,
      ];
}

for (const { language, width } of [
  { language: 'DE', width: 390 },
  { language: 'EN', width: 1280 },
] as const) {
  test(`all cards tell what the site does, in ${language} at ${width} px`, async ({ page, site }) => {
    await page.setViewportSize({ width, height: 900 });
    await site.peer('set', { users: { 'owner@example.com': { language } } });
    // The site stands still, so that both sides speak of the same moment.
    const { values } = (await site.peer('get', {})).edges[HOME];
    // Writes the values just read back as set ones, so that they no longer move between the
    // reckoning and the look at the page.
    await site.peer('set', { edges: { [HOME]: { values } } });
    await site.open(`/device/${HOME}/live`);
    // The rendered text puts white space between labels and values, which the expected strings
    // count on. Further cards may stand between the listed ones without failing this.
    await expect(page.locator('ax-flat-widget')).toContainText(cardsOf(values, language), { useInnerText: true });
  });
}

test('data stop: a hint appears; data return: it goes', async ({ page, site }) => {
  // Has to come before the page is opened, or the client's timers would run on real time and could
  // not be moved below.
  await page.clock.install();
  await site.open(`/device/${HOME}/live`);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  await site.controllersSubscribed();
  await site.peer('connection', { mute: true });
  // A phone that wakes up has missed nothing but its sleep. Its values are from before.
  await expect(page.locator('.stale')).toHaveCount(0);
  // A jump fires each due timer once at most, as after a sleeping phone wakes, whereas `runFor`
  // below lets them all run in turn.
  await page.clock.fastForward('10:00');
  await expect(page.locator('.stale')).toBeAttached();
  await page.clock.runFor(10_000);
  // Ten minutes have passed on the clock, but the patience is counted from the waking: nothing
  // after 10 s, the hint by 30 s.
  await expect(page.getByText(HINT)).toBeHidden();
  await page.clock.runFor(20_000);
  await expect(page.getByText(HINT)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Systemstatus' })).toHaveCount(0);
  await site.peer('connection', { mute: false });
  await expect(page.getByText(HINT)).toBeHidden();

  // After a reconnect, what is lost is asked again.
  await site.peer('fault', { id: 'lost', on: { method: 'getEdge' }, times: 1, answer: false });
  // The log's position before the break. Requests from the first opening of the page are thereby
  // left out of both counts below.
  const { last: after } = await site.peer('log', {});
  await site.peer('connection', { drop: 'rst' });
  await site.log({ dir: 'in', method: 'getEdge', after, count: 1, waitMs: 5000 });
  await setGridPower(site, 4200);
  await page.clock.runFor(30_000);
  // The new value has to show although the first `getEdge` after the reconnect never got its
  // answer.
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');
  await page.getByRole('button', { name: 'Historie' }).click();
  await expect(page.locator('ax-energy-tile')).toBeVisible();
  await page.clock.fastForward('02:00');
  // Two requests since the break: the one that was lost and the one that makes up for it.
  expect(await site.log({ dir: 'in', method: 'getEdge', after, count: 2, waitMs: 5000 })).toHaveLength(2);
});

test('a site goes offline: who reloads the page finds help; it returns: live values', async ({ page, site }) => {
  await page.clock.install();
  await site.open(`/device/${HOME}/live`);
  await expect(page.locator('ax-grid-card')).toContainText(/\d kW/);
  await site.controllersSubscribed();
  // Cards may still be subscribing. A refusal would tell the page at once what it is to find out by reloading.
  await site.peer('fault', { id: 'silent', on: { method: 'subscribeChannels' }, answer: false });
  await site.peer('set', { edges: { [HOME]: { record: { isOnline: false } } } });
  await page.clock.runFor(30_000);
  // The same id with no times left ends the fault. It has to end before the click, so that the
  // reloaded page learns the state of the site from real answers.
  await site.peer('fault', { id: 'silent', times: 0 });
  await page.getByText(HINT).click();
  await expect(page.getByRole('heading', { name: 'Qimo ist offline' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Systemstatus' })).toHaveCount(0);
  await expect(page.locator('ax-grid-card')).toHaveCount(0);

  // On its return it is given time to answer, however long it was away.
  await page.clock.runFor(60_000);
  // The site counts as online but refuses its channels. The page must show that it is waiting,
  // neither the hint nor the offline help.
  await site.peer('fault', { id: 'no values', on: { method: 'subscribeChannels' }, error: { code: 1, message: 'Not yet' } });
  await site.peer('set', { edges: { [HOME]: { record: { isOnline: true }, values: { [GRID_POWER]: 4200 } } } });
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(page.getByText(HINT)).toBeHidden();
  await site.peer('fault', { id: 'no values', times: 0 });
  // The break makes the client subscribe anew, now without the fault, so that the values set
  // before can arrive.
  await site.peer('connection', { drop: 'fin' });
  await expect(page.getByRole('progressbar')).toBeHidden();
  await expect(page.locator('ax-grid-card')).toContainText('4,2 kW');
  await expect(page.getByRole('heading', { name: 'Qimo ist offline' })).toBeHidden();
  await expect(page.getByRole('button', { name: 'Systemstatus' })).toBeVisible();
});

for (const { username, sees, misses } of [
  { username: 'owner3@example.com', sees: ['4. Installateur kontaktieren:'], misses: ['2 Tage', 'Service'] },
  { username: 'installer@example.com', sees: ['Offline-Dauer: 2 Tage', '4. Service kontaktieren:', 'service@example.com'], misses: [] },
]) {
  test(`${username} is told what to do about a site that is offline`, async ({ page, site }) => {
    // 49 hours are two full days and one hour, so the shown duration stays at two days however
    // long the test takes.
    const lastmessage = new Date(Date.now() - 49 * 3_600_000).toISOString();
    await site.peer('set', { edges: { [FARM]: { record: { lastmessage } } } });
    await site.open(`/device/${FARM}/live`, username);
    const help = page.locator('ax-offline');
    await help.getByText('Länger als 10 Minuten offline?').click();
    await expect(help).toContainText('Starten Sie die EMS-Box (Qimo) neu');
    for (const text of sees) {
      await expect(help).toContainText(text, { useInnerText: true });
    }
    for (const text of misses) {
      // Unlike the check above, this one reads the whole text content, so the words may not even
      // be there hidden. It comes last, when the help is known to be filled.
      await expect(help).not.toContainText(text);
    }
  });
}

test('an open popup, opened with a double tap, goes on through ten broken connections', async ({ page, site }) => {
  await site.open(`/device/${HOME}/live`);
  await page.locator('ax-grid-card .card').dblclick();
  for (let round = 1; round <= 10; round++) {
    await site.peer('connection', { drop: round % 2 ? 'rst' : 'fin' });
    // A new number each round, 1.001 W to 1.010 W, so that text left over from the round before
    // can't pass for a working connection.
    await site.peer('set', { edges: { [HOME]: { values: { 'meter0/ActivePower': 1000 + round } } } });
    await expect(page.locator('ion-modal')).toContainText(`1.0${String(round).padStart(2, '0')} W`);
  }
});

test('a changed setting leaves the cards as they are, a new component gets its own', async ({ page, site }) => {
  await site.open(`/device/${BAKERY}/live`, 'owner3@example.com');
  const titles = page.locator('ax-flat-widget h2');
  await expect(titles.getByText('Feste Leistung')).toBeVisible();
  // Whatever a component is and can do, it has one card.
  const before = await titles.allTextContents();
  expect(before).toEqual([...new Set(before)]);

  // A handle on this very element, not a locator: had the card been built again, the old element
  // would no longer be connected.
  const card = await page.locator('ax-fix-active-power-card').elementHandle();
  const change = (components: JsonObject) => site.peer('set', { edges: { [BAKERY]: { config: { components } } } });
  await change({ ctrlFixActivePower0: { properties: { power: 700 } } });
  await expect(page.locator('ax-fix-active-power-card')).toContainText('0,7 kW');
  expect(await card!.evaluate(element => element.isConnected)).toBe(true);

  await change({
    ctrlFixActivePower1: { factoryId: 'Controller.Ess.FixActivePower', alias: 'Zweite Leistung', properties: { power: 900 } },
  });
  await expect(titles.getByText('Zweite Leistung')).toBeVisible();
  // Exactly one more, so the new component neither gets two cards nor costs another one its place.
  await expect(titles).toHaveCount(before.length + 1);

  // The client is kept out while the meter changes its type, so it can learn of that only after it
  // has come back.
  await site.peer('connection', { accept: false, drop: 'rst' });
  await change({ meter2: { properties: { type: 'PRODUCTION' } } });
  await site.peer('connection', { accept: true });
  await expect(page.locator('ax-production-card')).toContainText('Kühlraum');
  await expect(page.locator('ax-consumption-card')).not.toContainText('Kühlraum');
});

test('the way from one site to another leaves nothing of the former one', async ({ page, site }) => {
  // Wide enough to name the site.
  await page.setViewportSize({ width: 1280, height: 900 });
  // Two different powers, so that a value carried over from the former site would be seen at once.
  await site.peer('set', { edges: { [BAKERY]: { values: { [GRID_POWER]: 5500 } } } });
  await setGridPower(site, 6600);
  await site.open('/overview', 'owner3@example.com');
  await page.getByRole('link', { name: 'Bäckerei Morgenrot' }).click();
  await expect(page.locator('ax-grid-card')).toContainText('5,5 kW');
  await page.goBack();
  await page.getByRole('link', { name: 'Familie Sommer' }).click();
  await expect(page.locator('ax-grid-card')).toContainText('6,6 kW');
  await expect(page.locator('ax-flat-widget h2').getByText('Feste Leistung')).toHaveCount(0);
  await expect(page.locator('ax-grid-card')).toHaveCount(1);

  // Renamed while the other site is open. List and footer must both show the new name on the way
  // back.
  await site.peer('set', { edges: { [BAKERY]: { record: { comment: 'Bäckerei Abendrot' } } } });
  await page.goBack();
  await page.getByRole('link', { name: 'Bäckerei Abendrot' }).click();
  await expect(page.locator('ax-footer')).toContainText('Bäckerei Abendrot');
  await expect(page.locator('ax-grid-card')).toContainText('5,5 kW');
});

test('a site that goes, is updated and returns is there with its new version: tapped in an older list, and with its page open', async ({
  page,
  site,
}) => {
  const change = (record: JsonObject) => site.peer('set', { edges: { [HOME]: { record } } });
  const grid = page.locator('ax-grid-card');
  await page.setViewportSize({ width: 1280, height: 900 });
  await change({ isOnline: false });
  await site.open('/overview', 'owner3@example.com');
  const link = page.getByRole('link', { name: 'Familie Sommer' });
  await expect(link).toContainText('nicht verbunden');
  // The list isn't loaded again before the tap, so the link still stems from the time when the
  // site was offline.
  await change({ isOnline: true, version: '2025.5.1' });
  await link.click();
  await expect(grid).toContainText(/\d kW/);
  await expect(page.locator('ax-footer')).toContainText('Version 2025.5.1');

  await change({ isOnline: false });
  await change({ isOnline: true, version: '2025.6.1' });
  await expect(page.locator('ax-footer')).toContainText('Version 2025.6.1');

  // What it was asked before is answered late: it has heard of nothing, but it is there.
  const error = { code: 3000, message: 'Edge is not connected' };
  // The refusal is held back until the release below, and meets one request only: the one that the
  // tap on the card causes.
  await site.peer('fault', { id: 'late', on: { method: 'subscribeChannels' }, times: 1, hold: true, error });
  const { last: after } = await site.peer('log', {});
  await grid.locator('.card').click();
  // The request must have arrived before the site goes on, or there would be no late answer to
  // release.
  await site.log({ dir: 'in', method: 'subscribeChannels', after, count: 1, waitMs: 5000 });
  await setGridPower(site, 4200);
  await expect(grid).toContainText('4,2 kW');
  const card = await grid.elementHandle();
  await site.peer('release', { id: 'late' });
  await site.peer('set', { edges: { [HOME]: { values: { 'meter0/ActivePower': 1234 } } } });
  await expect(page.locator('ion-modal')).toContainText('1.234 W');
  // The late refusal may not make the page treat the site as gone: the popup gets its value and
  // the card is still the same element.
  expect(await card!.evaluate(element => element.isConnected)).toBe(true);
});
