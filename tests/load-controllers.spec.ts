/*
 * Operates the popups, pages and history of a site's switchable loads and checks both sides: what
 * the page shows and what was written to the peer. The usual path is to open a card's popup,
 * change something, apply it, and compare the card with the list that `writes` gives. Faults put
 * in beforehand refuse a write or break the connection, which shows whether an entry is kept or
 * taken back. Since `writes` gathers all writes of a test, counts and order of earlier steps carry
 * over into later checks. The history tests read the charts' data through `ChartReader`.
 */
import type { Page } from '@playwright/test';
import { ChartReader } from './charts.ts';
import {
  apply,
  card,
  choose,
  closeWheels,
  chosen,
  close,
  drag,
  field,
  fill,
  open,
  popup,
  reconnected,
  toast,
  writes,
} from './controllers.ts';
import { expect, type Site, test } from './site.ts';
import { leaveBy, moveTo } from './ways.ts';

const OWNER = 'loads@example.com';
const LIVE = '/device/edge32/live';
/**
 * One time only: the fault meets the next write, and the one after it gets through. Tests that
 * need more override `times`.
 */
const ON_WRITE = { on: { method: 'updateComponentConfig' }, times: 1 };
const REFUSAL = { id: 'no', ...ON_WRITE, error: { code: 0, message: 'Nicht jetzt' } };
/**
 * The write is not carried out and the connection is cut, so the client gets no answer at all. `as
 * const` keeps the narrow type of `drop` when the object is handed on.
 */
const BREAK = { id: 'break', ...ON_WRITE, apply: false, drop: 'rst' } as const;

// An hour before midnight, so a relay that has been on since the day began shows 23h in the
// history tiles below.
test.use({ at: '2025-06-18T23:00:00+02:00', reducedMotion: 'reduce' });

/**
 * Opens the popup only when the card has a pill that isn't idle. For a load that is idle this
 * would wait in vain; such tests open the page and the popup themselves.
 */
async function openLoad(page: Page, site: Site, alias: string, user = OWNER): Promise<void> {
  await site.open(LIVE, user);
  await expect(card(page, alias).locator('.pill:not(.idle)')).toBeVisible();
  await open(page, alias);
}

async function select(page: Page, option: string): Promise<void> {
  await popup(page).locator('ion-select').click();
  await page.getByRole('radio', { name: option }).click();
  // The list lies over the popup until it has gone, and would catch the next click.
  await expect(page.locator('ion-popover')).toHaveCount(0);
}

/**
 * `wire` is the id of the component, followed by its changed properties as pairs. The order of the
 * pairs is compared too, and is not the order in which `change` makes its entries. `shows` is
 * matched against the card's text content, where labels and values follow each other without a
 * space.
 */
const APPLIED: { alias: string; change: (page: Page) => Promise<unknown>; wire: unknown[]; shows: RegExp }[] = [
  { alias: 'Poolpumpe', change: page => choose(page, 'An'), wire: ['ctrlIoFixDigitalOutput0', ['isOn', 1]], shows: /StatusAn/ },
  {
    alias: 'Heizstab',
    // A third of the slider's way makes a minimum time of 4. The only switch of this popup goes
    // out as a work mode, not as true or false.
    async change(page) {
      await drag(page, 'Mindestlaufzeit', 1 / 3);
      await select(page, 'Level 2');
      await popup(page).getByRole('switch').click();
      await choose(page, 'An');
    },
    wire: ['ctrlIoHeatingElement0', ['minTime', 4], ['workMode', 'NONE'], ['defaultLevel', 'LEVEL_2'], ['mode', 'MANUAL_ON']],
    shows: /ModusAnZustandAktivAktives LevelLevel 2$/,
  },
  {
    alias: 'Wärmepumpe',
    // The point in 2.000 is the German thousands separator and must reach the site as 2000. The
    // slider at its end gives 100.
    async change(page) {
      await fill(page, { Mindestschaltzeit: '120', 'Ab einem Netzbezug von': '2.000' });
      await drag(page, 'unter einem Ladezustand', 1);
      await popup(page).getByRole('switch', { name: 'Einschaltbefehl' }).click();
    },
    wire: [
      'ctrlIoHeatPump0',
      ['automaticForceOnCtrlEnabled', false],
      ['automaticLockGridBuyPower', 2000],
      ['automaticLockSoc', 100],
      ['minimumSwitchingTime', 120],
    ],
    shows: /ZustandNormalbetrieb/,
  },
  {
    alias: 'Dachlüfter',
    // Switching on below the threshold is sent as `invert: true`. The input stands at 0 W at this
    // hour, which is less than 2000 W, so the relay goes on and the card names the limit for
    // switching off.
    async change(page) {
      await fill(page, { Schwellwert: '2000' });
      await choose(page, 'Einschalten unter');
    },
    wire: ['ctrlIoThreshold2', ['threshold', 2000], ['invert', true]],
    shows: /ZustandAn.*Sonstige \(charger0\/ActualPower\)Aktueller Wert0\sWAusschalten über2\.000\sW/,
  },
];

for (const { alias, change, wire, shows } of APPLIED) {
  test(`${alias}: what was changed is sent, again after a broken connection, and the site follows`, async ({ page, site }) => {
    // Set before the popup is opened, but waiting for the first write, so loading the page is not
    // touched by it.
    await site.peer('fault', BREAK);
    // The unit of an input, which card and popup ask for again when the site is back.
    await site.peer('fault', { id: 'no unit', on: { method: 'getChannel' }, times: 2, error: { code: 1, message: 'Not yet' } });
    await openLoad(page, site, alias);
    await change(page);
    await apply(page).click();
    await toast(page, 'Verbindung unterbrochen');
    // Without this wait the second attempt could go out while there is still no connection.
    await reconnected(site);
    await apply(page).click();
    await expect(card(page, alias)).toContainText(shows);
    // Both attempts must be alike: the entries outlive the break in full, and nothing is added to
    // them.
    await expect.poll(() => writes(site)).toEqual([wire, wire]);
  });
}

test('the hour that was tapped is sent as the end time, wherever its wheel comes to rest, and goes when it is refused', async ({
  page,
  site,
}) => {
  await site.peer('fault', REFUSAL);
  await openLoad(page, site, 'Heizstab');
  await popup(page).getByRole('button', { name: 'Endzeit' }).click();
  const hours = page.locator('ion-popover ion-picker-column').first();
  await hours.locator('ion-picker-column-option', { hasText: '16' }).click();
  // Moves the wheel away from the tapped hour, as if it had rolled on to 18. The tapped 16 must
  // stay the active one.
  await hours.evaluate((wheel: HTMLElement & { setValue(hour: number): Promise<void> }) => wheel.setValue(18));
  await expect(hours.locator('.option-active')).toHaveText('16');
  await closeWheels(page);
  await apply(page).click();
  await expect.poll(() => writes(site)).toEqual([['ctrlIoHeatingElement0', ['endTime', '16:00']]]);
  // After the refusal the field is back at the site's own end time, not at the 16:00 that was
  // sent.
  await expect(popup(page).locator('ax-time-field')).toHaveText('17:00');
});

test('after a refusal the popups show what the site holds', async ({ page, site }) => {
  // One refusal for each of the three popups below.
  await site.peer('fault', { ...REFUSAL, times: 3 });
  await site.open(LIVE, OWNER);
  for (const { alias, tap, back } of [
    { alias: 'Wegbeleuchtung', tap: 'Aus', back: 'An' },
    { alias: 'Heizstab', tap: 'Aus', back: 'Automatisch' },
    { alias: 'Brunnenpumpe', tap: 'Einschalten unter', back: 'Einschalten über 3.000 W' },
  ]) {
    await open(page, alias);
    await choose(page, tap);
    await apply(page).click();
    // A threshold popup has its mode as the first choice and the side of the threshold as the
    // last, hence `last`. With the apply button gone as well, no entry is left pending.
    await expect(chosen(page).last()).toHaveText(back);
    await expect(apply(page)).toHaveCount(0);
    await close(page);
  }
  expect(await writes(site)).toHaveLength(3);
});

for (const { alias, id, tap, mode, shows } of [
  { alias: 'Teichfilter', id: 'ctrlIoThreshold1', tap: 'An', mode: 'ON', shows: /ZustandAnModusAn$/ },
  { alias: 'Wärmepumpe', id: 'ctrlIoHeatPump0', tap: 'Manuell', mode: 'MANUAL', shows: /ModusManuell/ },
  { alias: 'Blockheizkraftwerk', id: 'ctrlChpSoc0', tap: 'An', mode: 'MANUAL_ON', shows: /ModusAnZustandAktiv$/ },
]) {
  test(`${alias}: a mode is written with its tap, and the old one is back unless the site has accepted it`, async ({ page, site }) => {
    await openLoad(page, site, alias);
    // The refusal comes first because the break costs the connection, which has to be back before
    // the attempt that succeeds.
    for (const [fault, text] of [
      [REFUSAL, 'Nicht jetzt'],
      [BREAK, 'Verbindung unterbrochen'],
    ] as const) {
      await site.peer('fault', fault);
      // These modes are sent by the tap itself; there is no step of applying them.
      await choose(page, tap);
      await toast(page, text);
      await expect(chosen(page).first()).toHaveText('Automatisch');
    }
    await reconnected(site);
    await choose(page, tap);
    await expect(card(page, alias)).toContainText(shows);
    await expect(popup(page).getByRole('slider')).toHaveCount(0);
    // Refused, broken off, accepted: three equal writes, each with the mode alone.
    expect(await writes(site)).toEqual(Array(3).fill([id, ['mode', mode]]));
  });
}

// Grid power is one signed channel, negative while feeding in. Feeding in less than 2500 W thus
// means a value above -2500: at 1000 W fed in, -1000 is larger than -2500 and the load is on, so
// `invert` is false. For buying, the same choice means a value below 2500 and `invert` is true.
test('a threshold keeps its side with another input, and is saved as the site understands it', async ({ page, site }) => {
  const GRID = ['inputChannelAddress', '_sum/GridActivePower'];
  await openLoad(page, site, 'Brunnenpumpe');
  await fill(page, { Schwellwert: '2500' });
  await choose(page, 'Einschalten unter');
  // The rows build on each other, as each starts from what the one before has saved. With
  // production, threshold and `invert` are not sent because they already fit from the row for
  // buying. The state of charge is a percentage, so the 2500 W can't be kept and 50 % takes their
  // place.
  for (const { input, amount = '2.500 W', wire } of [
    {
      wire: [
        ['threshold', -2500],
        ['invert', false],
      ],
    },
    { input: 'Netzbezug', wire: [['switchedLoadPower', 1000], ['threshold', 2500], GRID, ['invert', true]] },
    {
      input: 'Erzeugung',
      wire: [
        ['switchedLoadPower', 0],
        ['inputChannelAddress', '_sum/ProductionActivePower'],
      ],
    },
    { input: 'Netzeinspeisung', wire: [['switchedLoadPower', 0], ['threshold', -2500], GRID, ['invert', false]] },
    {
      input: 'Ladezustand',
      amount: '50 %',
      wire: [
        ['switchedLoadPower', 0],
        ['threshold', 50],
        ['inputChannelAddress', '_sum/EssSoc'],
        ['invert', true],
      ],
    },
  ]) {
    if (input) {
      await select(page, input);
    }
    await apply(page).click();
    await expect(popup(page).locator('.popup-body')).toBeVisible();
    // Only the latest write counts here, as those of the earlier rows stay in the list. It is
    // asked repeatedly, since the click doesn't wait for the write.
    await expect.poll(async () => (await writes(site)).at(-1)).toEqual(['ctrlIoThreshold0', ...wire]);
    await expect(card(page, 'Brunnenpumpe')).toContainText(input ?? 'Netzeinspeisung');
    // Closed and opened again, so that the popup has to work out input, side and amount from the
    // saved settings and can't show its own leftovers.
    await close(page);
    await open(page, 'Brunnenpumpe');
    await expect(popup(page).locator('ion-select .select-text')).toHaveText(input ?? 'Netzeinspeisung');
    await expect(chosen(page).last()).toHaveText(`Einschalten unter ${amount}`);
  }
});

test('a threshold that is being changed stays with its input, whatever somebody else sets, and waits while there is no automatic mode', async ({
  page,
  site,
}) => {
  const set = (properties: object) =>
    site.peer('set', { edges: { edge32: { config: { components: { ctrlIoThreshold0: { properties: { ...properties } } } } } } });
  await openLoad(page, site, 'Brunnenpumpe');
  await select(page, 'Ladezustand');
  await select(page, 'Netzeinspeisung');
  await expect(field(page, 'Schwellwert')).toHaveValue('3.000');
  // Going to another input and back leaves no change: the site's 3.000 has returned and there is
  // nothing to apply.
  await expect(apply(page)).toHaveCount(0);
  await fill(page, { Schwellwert: '3500' });
  // Somebody else moves the same threshold to another input. The switching time, which was not
  // touched here, follows the site, while input, side and amount of the unfinished change stay.
  await set({ inputChannelAddress: '_sum/EssSoc', threshold: 50, switchedLoadPower: 0, invert: false, minimumSwitchingTime: 90 });
  await expect(field(page, 'Mindestschaltzeit')).toHaveValue('90');
  await expect(chosen(page).last()).toHaveText('Einschalten über 3.500 W');
  await set({ mode: 'ON' });
  // The change can't be applied outside the automatic mode, but it is not lost: the button returns
  // with the mode.
  await expect(apply(page)).toHaveCount(0);
  await set({ mode: 'AUTOMATIC' });
  await apply(page).click();
  // All four are sent, since the site now holds something else for each. More than 3500 W fed in
  // means a grid power below -3500, hence the negative threshold with `invert: true`.
  await expect
    .poll(() => writes(site))
    .toEqual([
      [
        'ctrlIoThreshold0',
        ['switchedLoadPower', 1000],
        ['threshold', -3500],
        ['inputChannelAddress', '_sum/GridActivePower'],
        ['invert', true],
      ],
    ]);
});

test('entries that make no sense are not sent', async ({ page, site }) => {
  await openLoad(page, site, 'Brunnenpumpe');
  // Equal is not enough: the threshold stands at 3000 W, and a switched load of 3000 W is refused
  // because the threshold has to be larger.
  await fill(page, { 'Geschaltete Last': '3000' });
  await expect(popup(page)).toContainText('Wert darf nicht niedriger');
  await apply(page).click();
  await toast(page, 'Der Schwellwert muss größer');
  // The load now fits the threshold, so the second refusal can only be due to the switching time.
  await fill(page, { 'Geschaltete Last': '500', Mindestschaltzeit: '4' });
  await apply(page).click();
  await toast(page, 'Eingabe ungültig');
  await close(page);
  await open(page, 'Wärmepumpe');
  // The label occurs more than once in this popup; the first field is the one meant. 5000 breaks
  // the rule between two fields, -1 below the range of the field itself.
  await field(page, 'Ab einer Überschusseinspeisung von').first().fill('5000');
  await apply(page).click();
  await toast(page, 'Der Überschusswert für den Einschaltbefehl');
  await field(page, 'Ab einer Überschusseinspeisung von').first().fill('-1');
  await apply(page).click();
  await toast(page, 'Eingabe ungültig');
  expect(await writes(site)).toEqual([]);
});

test('a heat pump is held in a state by hand; one that is out of reach claims none', async ({ page, site }) => {
  await openLoad(page, site, 'Wärmepumpe');
  await fill(page, { Mindestschaltzeit: '120' });
  await choose(page, 'Manuell');
  // Meant for the first state chosen below. The mode has been written by its tap already, and the
  // second state gets through.
  await site.peer('fault', REFUSAL);
  for (const state of ['Einschaltbefehl', 'Sperre']) {
    // In the second round this waits until the refused state has been taken back; choosing sooner
    // would mix both attempts.
    await expect(popup(page).getByRole('radio', { checked: true })).toHaveText('Normalbetrieb');
    await popup(page).getByRole('radio', { name: state }).click();
    await apply(page).click();
  }
  await expect(card(page, 'Wärmepumpe')).toContainText('ZustandSperre');
  // The state goes out alone. The switching time of 120, entered before the mode was changed, is
  // not sent along.
  expect((await writes(site)).at(-1)).toEqual(['ctrlIoHeatPump0', ['manualState', 'LOCK']]);
  await site.peer('set', { edges: { edge32: { values: { 'ctrlIoHeatPump0/State': 3 } } } });
  await expect(page.locator('ax-state-line').filter({ hasText: 'Sperre' })).toHaveCount(0);
});

test('both thresholds of a CHP unit are written when a knob is let go, also if the popup is closed at once', async ({ page, site }) => {
  await site.peer('fault', REFUSAL);
  await page.clock.install();
  await openLoad(page, site, 'Blockheizkraftwerk');
  // The last argument runs while the knob is still held: a second goes by on the page's clock and
  // nothing may be written yet.
  await drag(page, 'Schwellwert', 0.4, 0, async () => {
    await page.clock.runFor(1000);
    expect(await writes(site)).toEqual([]);
  });
  await toast(page, 'Nicht jetzt');
  // The refused 40 is gone from the knob, so the next drag starts from 20 again and must send 20
  // as the lower threshold.
  await expect(popup(page).getByRole('slider').first()).toHaveAttribute('aria-valuenow', '20');
  await drag(page, 'Schwellwert', 1, 1);
  // Closed without waiting, so the write may not depend on the popup staying open.
  await close(page);
  await expect(card(page, 'Blockheizkraftwerk')).toContainText('20 %100 %');
  expect(await writes(site)).toEqual([
    ['ctrlChpSoc0', ['lowThreshold', 40], ['highThreshold', 80]],
    ['ctrlChpSoc0', ['lowThreshold', 20], ['highThreshold', 100]],
  ]);
});

test('looking changes nothing, and a guest is offered no thresholds of a CHP unit', async ({ page, site }) => {
  // Without a value for `isOn` in the settings, the popup has to take its choice from the channel
  // that tells the property's value. Otherwise nothing would be chosen and the check below would
  // fail.
  await site.peer('set', {
    users: { [OWNER]: { edges: { edge32: 'guest' } } },
    edges: {
      edge32: {
        config: { components: { ctrlIoFixDigitalOutput0: { properties: { isOn: null } } } },
        values: { 'ctrlIoFixDigitalOutput0/_PropertyIsOn': 1 },
      },
    },
  });
  await site.open(LIVE, OWNER);
  for (const alias of ['Poolpumpe', 'Teichfilter', 'Heizstab', 'Wärmepumpe', 'Blockheizkraftwerk']) {
    await open(page, alias);
    await expect(chosen(page).first()).toBeVisible();
    await expect(apply(page)).toHaveCount(0);
    await expect(popup(page).getByText('Oberer Schwellwert')).toHaveCount(0);
    await close(page);
  }
  expect(await writes(site)).toEqual([]);
});

test.describe('pages', () => {
  const frame = (page: Page) => page.locator('ax-controller-page');
  const tap = (page: Page, name: string) => frame(page).locator('ion-segment-button', { hasText: name }).click();
  const save = (page: Page) => frame(page).getByRole('button', { name: 'Übernehmen' }).click();

  test('the sheet leads to a room, whose lines follow the chosen mode, and back', async ({ page, site }) => {
    // The channel counts in tenths of a degree: 215 is shown as 21,5 °C, and 230 further down as
    // 23 °C.
    await site.peer('set', { edges: { edge32: { values: { 'ctrlIoHeatingRoom0/FloorActual': 215 } } } });
    await site.peer('fault', REFUSAL);
    await site.open(LIVE, OWNER);
    await page.locator('.navigation-sheet').getByRole('button', { name: 'Frühstücksraum' }).click();
    await expect(frame(page)).toContainText(/Floor Actual21,5 °CFloor Target26,5 °C.*Mo-Fr 06:00-22:00/);
    await tap(page, 'Aus');
    // A list of patterns also fixes the number of lines, so the target and the time plan must be
    // gone in this mode, before anything is saved.
    await expect(frame(page).locator('.line')).toHaveText([/^Floor Actual/, /^Ambient Actual/]);
    await save(page);
    await expect(frame(page).locator('.segment-button-checked')).toHaveText(['Automatisch']);
    await tap(page, 'High');
    await save(page);
    await expect(frame(page)).toContainText('Floor Target29 °C');
    expect((await writes(site)).at(-1)).toEqual(['ctrlIoHeatingRoom0', ['mode', 'MANUAL_HIGH']]);

    // Its channels don't follow to another page.
    await leaveBy(page, () => moveTo(page, '/device/edge32/settings'));
    // The room's channels must have been given up; just the one that belongs to the open site is
    // left. The list has to match in full, so any further channel would fail this.
    await expect.poll(async () => (await site.peer('get')).subscriptions).toMatchObject([{ channels: { edge32: ['_sum/State'] } }]);
    // Changed while the page is away: the old 21,5 °C on the return would show that the room was
    // not asked for again.
    await site.peer('set', { edges: { edge32: { values: { 'ctrlIoHeatingRoom0/FloorActual': 230 } } } });
    await leaveBy(page, () => page.goBack());
    await expect(frame(page)).toContainText('Floor Actual23 °C');
    await page.locator('.navigation-sheet').getByRole('button', { name: 'Live' }).click();
    await expect(card(page, 'Poolpumpe')).toBeVisible();
  });

  test('an owner opens a charge point by its address and sets its mode, without a plan', async ({ page, site }) => {
    await site.peer('fault', BREAK);
    await site.open(`${LIVE}/evse/ctrlEvseSingle0`, OWNER);
    await tap(page, 'Schnell');
    await save(page);
    await reconnected(site);
    await save(page);
    await expect.poll(() => writes(site)).toEqual(Array(2).fill(['ctrlEvseSingle0', ['mode', 'FORCE']]));
    // The owner's page may not even ask for the plan, which is stricter than not showing it.
    expect(await site.log({ dir: 'in', method: 'getSchedule' })).toEqual([]);
    await frame(page).getByRole('button', { name: 'Schließen' }).click();
    await expect(card(page, 'Poolpumpe')).toBeVisible();
  });

  test('an administrator sees the plan: prices by mode, and powers', async ({ page, site }) => {
    const entry = { grid: -3000, production: 4000, consumption: 1000, managedConsumption: 500 };
    // Three hours with one mode each. They differ in nothing but time and mode, so the gaps in the
    // price datasets below can only come from the modes.
    const schedule = [3, 7, 0].map((mode, index) => ({ ...entry, timestamp: `2025-06-18T2${index}:00:00Z`, price: 250.5, mode }));
    await site.peer('fault', { id: 'plan', on: { method: 'getSchedule' }, result: { schedule } });
    await site.open(`${LIVE}/evse/ctrlEvseSingle0`, 'admin@example.com');
    const [prices, powers] = [0, 1].map(index => new ChartReader(page, 'ax-schedule-chart', index));
    // Each mode has a dataset of its own, filled only where the mode applies and null elsewhere.
    // The price is shown as a tenth: 250.5 becomes 25.05.
    expect(await prices.values('Force Charge')).toEqual([25.05, null, null]);
    expect(await prices.values('No Charge')).toEqual([null, null, 25.05]);
    // Watts become kW, and the signed grid power is split over the first two datasets: -3000 gives
    // 0 in one and 3 in the other. Production, consumption and its managed part follow with 4, 1
    // and 0.5.
    expect((await powers.read()).datasets.map(({ values }) => values[0])).toEqual([0, 3, 4, 1, 0.5]);
  });

  // `constructor` is a name that plain objects inherit, so a careless lookup by id would find
  // something. The heat pump does exist, but it isn't a heating room.
  for (const path of ['evse/constructor', 'io-heating-room/ctrlIoHeatPump0']) {
    test(`${path} names nothing that this page could set`, async ({ page, site }) => {
      await site.open(`${LIVE}/${path}`, OWNER);
      await expect(frame(page).getByRole('status')).toBeVisible();
      await expect(frame(page).locator('ion-segment')).toHaveCount(0);
    });
  }
});

test.describe('history', () => {
  async function showPeriod(page: Page, kind: string): Promise<void> {
    // Other pages may still be in the document with a date field of their own, so only the visible
    // one is taken.
    await page.locator('ax-pickdate .period').filter({ visible: true }).click();
    await page.getByRole('dialog').getByRole('button', { name: kind, exact: true }).click();
  }

  test.use({ viewport: { width: 1280, height: 800 } });
  test.beforeEach(({ site }) => site.keepTime());

  test('the tiles tell durations, and lead to their charts', async ({ page, site }) => {
    await site.open('/device/edge32/history', OWNER);
    await expect(card(page, 'Digitalausgänge')).toContainText(/Poolpumpe0hWegbeleuchtung23hBrunnenpumpe\d+h/);
    await expect(card(page, 'Schwellwertsteuerung')).toContainText(/^SchwellwertsteuerungEntfeuchter\d+h( \d+m)?$/);
    await expect(card(page, 'Wärmepumpe')).not.toContainText('Sperre');
    for (const [title, legend] of [
      ['Schwellwertsteuerung', /^Relay3: \d+h/],
      ['Heizstab', /^Level$/],
      ['Wärmepumpe', /^Zustand$/],
      ['Blockheizkraftwerk', /^Relay2$/],
      ['Digitalausgänge', /^Poolpumpe: 0h/],
    ] as const) {
      // Waits for the duration before leaving the tiles, so that the click meets a tile that is
      // already filled.
      await expect(card(page, title).locator('.value').last()).toHaveText(/^\d+h/);
      await card(page, title).click();
      await expect(page).toHaveURL(/chart$/);
      await expect.poll(async () => (await new ChartReader(page, 'ax-chart').read()).datasets[0].label).toMatch(legend);
      await page.goBack();
    }
  });

  test('the running time of a CHP unit, which is asked for by itself, is never that of another day', async ({ page, site }) => {
    await site.open('/device/edge32/history', OWNER);
    await expect(card(page, 'Blockheizkraftwerk').locator('.value')).toHaveText(/^\d+h/);
    // Without a limit on its times, the fault holds back the answers until the release below.
    await site.peer('fault', { id: 'late', on: { method: 'queryHistoricTimeseriesData' }, hold: true });
    await page.locator('ax-header').getByRole('button', { name: 'Voriger Zeitraum' }).click();
    // While the answer is missing the tile may show no number, because the one it had belongs to
    // the day before the change.
    await expect(card(page, 'Blockheizkraftwerk').locator('.value')).not.toHaveText(/\d/);
    await site.peer('release', { id: 'late' });
    await expect(card(page, 'Blockheizkraftwerk').locator('.value')).toHaveText(/^\d+h/);
  });

  test('a relay is drawn beside its input by the day, and alone as durations by the month', async ({ page, site }) => {
    await site.open('/device/edge32/history/digitaloutputchart', OWNER);
    await page.getByRole('button', { name: 'Teichfilter', exact: true }).click();
    const chart = new ChartReader(page, 'ax-digital-output-detail-page ax-chart-view');
    // There is a point every five minutes, so 14 * 12 is index 168, two in the afternoon. The
    // first line of the tooltip is its heading and is cut off.
    expect((await chart.tooltip(14 * 12)).slice(1)).toEqual(['Teichfilter: An', 'Ladezustand: 100 %']);
    await showPeriod(page, 'Monat');
    await expect(chart.legend).toHaveCount(1);
    const [seconds] = (await chart.values('Teichfilter'))!;
    expect(seconds).toBeGreaterThan(3600);
    // A month's chart counts seconds per day. The first day can't hold more than 86,400 of them,
    // and the value has to be more than an hour to rule out hours or a share.
    expect(seconds).toBeLessThanOrEqual(86_400);
  });

  test('the states of a heat pump fill each day and each month, and none is negative', async ({ page, site }) => {
    await site.open('/device/edge32/history/ctrlIoHeatPump0/heatpumpchart', OWNER);
    const chart = new ChartReader(page, 'ax-heat-pump-page ax-chart-view');
    expect((await chart.tooltip(3 * 12))[1]).toBe('Zustand: Normalbetrieb');
    await expect(page.locator('ax-chart-legend')).toContainText('4.Einschaltbefehl');
    // `days` is the length of the first bar. A week has hourly bars, 168 of them with 3600 s each;
    // June has 30 daily ones; the year begins with January and its 31 days, 2,678,400 s.
    for (const { kind, bars, days } of [
      { kind: 'Woche', bars: 7 * 24, days: 1 / 24 },
      { kind: 'Monat', bars: 30, days: 1 },
      { kind: 'Jahr', bars: 12, days: 31 },
    ]) {
      await showPeriod(page, kind);
      // The number of bars tells that the new period has arrived. Reading the datasets sooner
      // could give those of the period before.
      await expect.poll(async () => (await chart.read()).times.length).toBe(bars);
      const { datasets } = await chart.read();
      // Summed over all states, the first bar must be filled exactly: a gap or an overlap between
      // two states would show up here.
      expect(datasets.reduce((sum, { values }) => sum + values[0]!, 0)).toBe(days * 86_400);
      expect(datasets.flatMap(({ values }) => values).filter(seconds => seconds! < 0)).toEqual([]);
    }
    await expect(page.locator('ax-chart-legend')).toHaveCount(0);
  });
});
