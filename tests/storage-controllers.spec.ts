/*
 * Changes the settings of storage controllers in their popups and compares what the card shows,
 * what the popup tells, and what `writes` finds to have been sent. The table of changes runs
 * through one common test of refusal, broken connection and success. The tests after it cover
 * rights, wrong entries, limits after a refusal, the Modbus popup and a storage that follows its
 * new limit. Faults are set before the click that is to meet them.
 */
import type { Page } from '@playwright/test';
import { apply, card, choose, closeWheels, close, field, fill, open, popup, reconnected, toast, writes } from './controllers.ts';
import { expect, type Site, test } from './site.ts';

const FARM = 'edge20';
const OWNER = 'storage-owner@example.com';
const GUEST = 'storage-guest@example.com';

test.use({ at: '2025-06-18T10:00:00+02:00', reducedMotion: 'reduce' });

/**
 * The clock has to be installed before the page loads, so that its first reading of the time is
 * already that of the site.
 */
async function openFarm(site: Site, user = OWNER): Promise<void> {
  await site.keepTime();
  await site.open(`/device/${FARM}/live`, user);
}

/**
 * `wire` is the component's id and then the changed properties with their values, in the order in
 * which they are sent, not that in which the fields are filled. `shows` is the card's text, with
 * nothing between label and value. It must not be true before the change, because a refused change
 * is recognised by its absence.
 */
const CHANGES: { alias: string; change: (page: Page) => Promise<unknown>; wire: unknown[]; shows: string }[] = [
  {
    alias: 'Zweite Kappung',
    change: page => fill(page, { 'Beladung unter': '9.000' }),
    wire: ['ctrlSymmetricPeakShaving1', ['rechargePower', 9000]],
    shows: 'Beladung unter9 kW',
  },
  {
    alias: 'Phasengenaue Kappung',
    // A zero is a real limit: it is sent as 0, not passed over like a field without an entry.
    change: page => fill(page, { 'Beladung unter': '0', 'Entladung über': '2500' }),
    wire: ['ctrlAsymmetricPeakShaving0', ['peakShavingPower', 2500], ['rechargePower', 0]],
    shows: 'Entladung über2,5 kW',
  },
  {
    alias: 'Kappung am Abend',
    async change(page) {
      await popup(page).getByRole('checkbox', { name: 'Mo' }).click();
      // The charging power is typed as 3000 and sent as -3000, while `7:30` goes out as typed,
      // without a leading zero.
      await fill(page, { Enddatum: '', Startzeit: '7:30', Ladeleistung: '3000', 'Entladung über': '7500' });
    },
    wire: [
      'ctrlTimeslotPeakshaving0',
      ['peakShavingPower', 7500],
      ['slowChargePower', -3000],
      ['startTime', '7:30'],
      ['endDate', ''],
      ['monday', false],
    ],
    shows: 'Entladung über7,5 kW',
  },
  {
    alias: 'Verzögerte Einspeisung',
    // Dot and space both part the thousands: `8.000` becomes 8000 and `1 000` becomes 1000.
    change: page => fill(page, { 'Beladung über': '8.000', 'Entladung unter': '1 000' }),
    wire: ['ctrlDelayedSellToGrid0', ['continuousSellToGridPower', 1000], ['sellToGridPowerLimit', 8000]],
    shows: 'Beladung über8 kW',
  },
  {
    alias: 'Zweiter Stromtarif',
    async change(page) {
      await popup(page).getByRole('switch').click();
      await expect(popup(page)).toContainText('Betatest');
      await choose(page, 'Automatisch');
    },
    wire: ['ctrlEssTimeOfUseTariff1', ['mode', 'AUTOMATIC'], ['controlMode', 'CHARGE_CONSUMPTION']],
    shows: 'ModusAutomatisch',
  },
  {
    alias: 'Netzdienliche Beladung',
    async change(page) {
      await choose(page, 'Hoch');
      await choose(page, 'Manuell');
      await popup(page).getByRole('button', { name: 'Endzeit: 17:00' }).click();
      await page.locator('ion-popover ion-picker-column-option', { hasText: '16' }).first().click();
      // Waits until the chosen hour has reached the field, so that the wheels are not closed too
      // early.
      await expect(popup(page).locator('ax-time-field')).toHaveText('16:00');
      await closeWheels(page);
    },
    wire: ['ctrlGridOptimizedCharge0', ['mode', 'MANUAL'], ['delayChargeRiskLevel', 'HIGH'], ['manualTargetTime', '16:00']],
    shows: 'ModusManuell',
  },
];

for (const { alias, change, wire, shows } of CHANGES) {
  test(`${alias}: exactly what was changed is sent, and neither a refusal nor a broken connection passes for done`, async ({
    page,
    site,
  }) => {
    const on = { method: 'updateComponentConfig' };
    // Refuses the first attempt and is then used up, which leaves the second to the fault set
    // further down.
    await site.peer('fault', { id: 'no', on, times: 1, error: { code: 1, message: 'Not now' } });
    await openFarm(site);
    await open(page, alias);
    await change(page);
    await apply(page).click();
    await toast(page, 'Not now');
    await close(page);
    await expect(card(page, alias)).not.toContainText(shows);

    // The change arrives but is neither carried out nor answered, as the connection drops. The
    // popup keeps the entries, so after reconnecting one more click on the button sends them
    // again.
    await site.peer('fault', { id: 'break', on, times: 1, apply: false, drop: 'rst' });
    await open(page, alias);
    await change(page);
    await apply(page).click();
    await toast(page, 'Verbindung unterbrochen');
    await reconnected(site);
    await apply(page).click();
    await toast(page, 'Änderung übernommen');
    await expect(apply(page)).toHaveCount(0);
    await close(page);
    // Refused, lost and accepted: all three attempts carry the whole change, so neither failure
    // made the page take a part of it for saved.
    expect(await writes(site)).toEqual([wire, wire, wire]);
    await expect(card(page, alias)).toContainText(shows);
  });
}

test('looking changes nothing; a guest sees what is his to see, and is refused', async ({ page, site }) => {
  await openFarm(site, GUEST);
  // The numbers count the input fields that the guest finds in the popup: eight in one of them,
  // none in the other four.
  for (const [alias, fields] of [
    ['Lastspitzenkappung', 0],
    ['Phasengenaue Kappung', 0],
    ['Kappung am Abend', 8],
    ['Netzdienliche Beladung', 0],
    ['Modbus/TCP', 0],
  ] as const) {
    await open(page, alias);
    await expect(popup(page)).toContainText(/\d\sW/);
    await expect(popup(page)).not.toContainText('Admins');
    await expect(popup(page).locator('ion-input')).toHaveCount(fields);
    await expect(apply(page)).toHaveCount(0);
    await close(page);
  }
  // His role is told before his entry is found wrong.
  await open(page, 'Verzögerte Einspeisung');
  await fill(page, { 'Beladung über': '-1' });
  await apply(page).click();
  await toast(page, 'Unzureichende Rechte');
  await close(page);
  expect(await writes(site)).toEqual([]);

  // Here the site decides.
  await open(page, 'Dynamischer Stromtarif');
  await expect(popup(page)).not.toContainText('Admins');
  // The switch is on at first: the click turns it off, and the site's refusal turns it on again.
  // Unlike the limit above, this change does reach the site, hence the one write.
  await popup(page).getByRole('switch').click();
  await apply(page).click();
  await toast(page, 'Änderung fehlgeschlagen');
  await expect(popup(page).getByRole('switch')).toBeChecked();
  expect(await writes(site)).toEqual([['ctrlEssTimeOfUseTariff0', ['controlMode', 'DELAY_DISCHARGE']]]);
});

test('wrong entries are told, stay on the screen, and are not sent', async ({ page, site }) => {
  await openFarm(site);
  // `12.5` is turned down as an entry, while `7.001` is read as 7001 and fails against the other
  // limit of its controller.
  for (const [alias, entries, message] of [
    ['Lastspitzenkappung', { 'Beladung unter': '12.5' }, 'Eingabe ungültig'],
    ['Phasengenaue Kappung', { 'Beladung unter': '7.001' }, 'mindestens so groß'],
    ['Kappung am Abend', { Endzeit: '24:00' }, 'Eingabe ungültig'],
    ['Verzögerte Einspeisung', { 'Entladung unter': '' }, 'Eingabe ungültig'],
    ['Verzögerte Einspeisung', { 'Entladung unter': '6.000' }, 'muss größer'],
  ] as const) {
    await open(page, alias);
    await fill(page, entries);
    await apply(page).click();
    await expect(page.locator('ion-toast').last()).toContainText(message);
    await expect(apply(page)).toBeVisible();
    const [[name, text]] = Object.entries(entries);
    await expect(field(page, name)).toHaveValue(text);
    await close(page);
  }
  expect(await writes(site)).toEqual([]);
});

test('a refusal takes the limits back; an accepted change shows before the site has sent its configuration', async ({ page, site }) => {
  // A date of an older form stands in nobody's way.
  await site.peer('set', {
    edges: { [FARM]: { config: { components: { ctrlTimeslotPeakshaving0: { properties: { startDate: '2025-01-01' } } } } } },
  });
  const on = { method: 'updateComponentConfig' };
  await site.peer('fault', { id: 'no', on, times: 1, hold: true, error: { code: 1, message: 'Not now' } });
  await openFarm(site);
  await open(page, 'Kappung am Abend');
  await fill(page, { 'Entladung über': '8000', Startzeit: '18:00' });
  await apply(page).click();
  await expect(popup(page).getByRole('progressbar')).toBeVisible();
  await expect(field(page, 'Startzeit')).toBeHidden();
  // The request must have arrived before its answer is released. While the answer is held, the
  // popup shows progress in place of the fields.
  await site.log({ dir: 'in', ...on, count: 1, waitMs: 10_000 });
  await site.peer('release', { id: 'no' });
  await toast(page, 'Not now');
  // The refused limit falls back to 7.000, while the start time stays as typed and can be sent
  // again.
  await expect(field(page, 'Entladung über')).toHaveValue('7.000');
  await expect(field(page, 'Startzeit')).toHaveValue('18:00');
  await expect(apply(page)).toBeVisible();

  // Answered as done but not carried out, so the simulator's configuration never has the 8500.
  // What the card and the reopened popup show comes from the page itself.
  await site.peer('fault', { id: 'slow', on, apply: false, result: {} });
  await fill(page, { 'Entladung über': '8500' });
  await apply(page).click();
  await close(page);
  await expect(card(page, 'Kappung am Abend')).toContainText('8,5 kW');
  await open(page, 'Kappung am Abend');
  await expect(field(page, 'Entladung über')).toHaveValue('8.500');
});

test('the Modbus popup lists a set-point that is written while it is open, and saves the protocol', async ({ page, site }) => {
  await openFarm(site, GUEST);
  await expect(card(page, 'Modbus/TCP')).toContainText('Externe Vorgabe wird berücksichtigt');
  await open(page, 'Modbus/TCP');
  await expect(popup(page)).toContainText(/SetActivePowerEquals\/706\)Vorgabe2.000 W.*LessOrEquals\/710\)Vorgabe3.000 W/);
  const writeChannels = ['Ess0SetActivePowerEquals', 'Ess0SetReactivePowerEquals'];
  await site.peer('set', { edges: { [FARM]: { config: { components: { ctrlApiModbusTcp0: { properties: { writeChannels } } } } } } });
  await expect(popup(page)).toContainText('SetReactivePowerEquals/708)Vorgabe2.500 W');

  await site.peer('fault', { id: 'no', on: { method: 'getModbusProtocolExportXlsx' }, times: 1, error: { code: 1, message: 'Busy' } });
  await popup(page).getByRole('button', { name: 'Protokoll herunterladen' }).click();
  await toast(page, ': Busy');
  // Not awaited here: listening has to begin before the click, or a quick download would be
  // missed.
  const download = page.waitForEvent('download');
  await popup(page).getByRole('button', { name: 'Protokoll herunterladen' }).click();
  expect((await download).suggestedFilename()).toBe(`Modbus-tcp-${FARM}.xlsx`);
});

test('a storage obeys a new limit a moment later', async ({ page, site }) => {
  await site.open('/device/edge21/live', OWNER);
  await open(page, 'Lastspitzenkappung');
  await fill(page, { 'Beladung unter': '0', 'Entladung über': '1200' });
  await site.peer('set', { edges: { edge21: { config: { components: { charger0: { properties: { enabled: false } } } } } } });
  await apply(page).click();
  // This is a measurement, not the entry. It reaches 1200 some time after the write, and the
  // retries of the assertion bridge the time until then.
  await expect(popup(page)).toContainText('Gemessener Wert1.200 W');
});
