/*
 * Works charging stations through their popups on the live page and checks both ends: the text on
 * card and popup, and the configuration requests that reached the site. A test prepares values or
 * faults, calls `openStation`, picks modes and moves sliders, then sends the pending changes
 * together. `writes` gives one entry for each request, the component first and then pairs of
 * property and value. These lists are compared in order and in full from a given position, so a
 * superfluous request or property fails a test. A fault has to be set before the request it is
 * meant to hit.
 */
import type { Page } from '@playwright/test';
import { apply, card, choose, chosen, close, drag, open, popup, reconnected, toast, writes } from './controllers.ts';
import { expect, type Site, test } from './site.ts';

// At night there is no surplus: whatever charges was told to.
test.use({ at: '2025-06-18T23:00:00+02:00', reducedMotion: 'reduce' });

const OWNER = 'loads@example.com';
/**
 * Hits a single request; the next one goes through again.
 */
const REFUSAL = { id: 'no', on: { method: 'updateComponentConfig' }, times: 1, error: { code: 0, message: 'Nicht jetzt' } };

const toggle = (page: Page, name: string) => popup(page).getByRole('switch', { name });

async function openStation(page: Page, site: Site, alias: string, edgeId = 'edge30'): Promise<void> {
  await site.open(`/device/${edgeId}/live`, OWNER);
  // Waits for Hof whichever station is to be opened, so values set beforehand must leave Hof ready
  // to charge.
  await expect(card(page, 'Hof')).toContainText('Ladebereit');
  await open(page, alias);
}

async function send(page: Page): Promise<void> {
  await apply(page).click();
  // The button goes when nothing is left to send, which is also the case after a refusal that
  // drops the choice. Where a choice survives a failure the button stays, so those tests click it
  // directly.
  await expect(apply(page)).toHaveCount(0);
}

// `wrongPower` is the channel that this Edge's page must not read for Hof. It is set to 0, so
// reading it would show 0 W instead of some 10.000 W.
for (const { age, edgeId, wrongPower } of [
  { age: 'a new', edgeId: 'edge30', wrongPower: 'evcs0/ChargePower' },
  { age: 'an old', edgeId: 'edge31', wrongPower: 'evcs0/ActivePower' },
]) {
  test(`charge now, slower, and not at all, on ${age} Edge`, async ({ page, site }) => {
    await site.peer('set', { edges: { [edgeId]: { values: { [wrongPower]: 0 } } } });
    await openStation(page, site, 'Hof', edgeId);
    await choose(page, 'An');
    await drag(page, 'Maximale Ladeleistung', 1);
    await send(page);
    await expect(popup(page)).toContainText(/StatusLädtLadeziel1\d\.\d00 WLadeleistung10\.\d+ W/);
    await drag(page, 'Maximale Ladeleistung', 0.5);
    await expect(popup(page)).toContainText('Maximale Ladeleistung7.600 W');
    await send(page);
    await expect(card(page, 'Hof')).toContainText('ModusManuellMaximale Ladeleistung7,6 kW');
    await choose(page, 'Aus');
    await send(page);
    await expect(card(page, 'Hof')).toContainText('Ladestation deaktiviert');
    // Opening the popup afresh shows that the mode comes from the configuration and not from what
    // was last tapped.
    await close(page);
    await open(page, 'Hof');
    await expect(chosen(page)).toHaveText(['Aus']);
    await expect(popup(page).getByRole('switch')).toHaveCount(0);
    // The controller keeps the power for each of three phases, hence 11_000 / 3 and 7600 / 3. The
    // second request has only the new power, as the mode is unchanged, and switching off leaves
    // mode and power as they were.
    expect(await writes(site)).toEqual([
      ['ctrlEvcs0', ['chargeMode', 'FORCE_CHARGE'], ['forceChargeMinPower', 11_000 / 3], ['enabledCharging', true]],
      ['ctrlEvcs0', ['forceChargeMinPower', 7600 / 3]],
      ['ctrlEvcs0', ['enabledCharging', false]],
    ]);
  });
}

test('surplus on one phase, with a minimum, a priority and a limit', async ({ page, site }) => {
  await openStation(page, site, 'Rollerplatz');
  await choose(page, 'Automatisch');
  await toggle(page, 'Mindestladung garantieren').click();
  await choose(page, 'Speicher');
  await toggle(page, 'Maximale Energie').click();
  await expect(popup(page)).toContainText(/Ladestärke1\.400 W.*Energielimit20 kWh/s);
  await expect(popup(page).getByRole('slider').last()).toHaveAttribute('aria-valuenow', '20');
  await send(page);
  await expect(popup(page)).toContainText('StatusLädt');
  // On one phase the power goes out undivided: 3,7 kW is sent as 3700. The energy limit is shown
  // in kWh and sent in Wh, so 100 becomes 100_000.
  await drag(page, 'Ladestärke', 1);
  await drag(page, 'Energielimit', 1);
  await send(page);
  await expect(card(page, 'Rollerplatz')).toContainText('Ladestärke3,7 kWPriorisierungSpeicherEnergielimit100 kWh');
  expect(await writes(site)).toEqual([
    [
      'ctrlEvcs1',
      ['chargeMode', 'EXCESS_POWER'],
      ['defaultChargeMinPower', 1400],
      ['priority', 'STORAGE'],
      ['energySessionLimit', 20_000],
      ['enabledCharging', true],
    ],
    ['ctrlEvcs1', ['defaultChargeMinPower', 3700], ['energySessionLimit', 100_000]],
  ]);
});

test('in a garage: a refusal brings the old mode back, and after a broken connection one tap sends the same again', async ({
  page,
  site,
}) => {
  await site.peer('fault', REFUSAL);
  const config = { components: { ctrlEvcs1: { properties: { forceChargeMinPower: 0 } } } };
  // With 0 as stored power and 0 as number of phases, the slider must still start at 1400 and the
  // request must carry 1400, neither 0 nor the result of a division by 0.
  await site.peer('set', { edges: { edge30: { config, values: { 'evcs1/Phases': 0 } } } });
  await openStation(page, site, 'Rollerplatz');
  await choose(page, 'An');
  await drag(page, 'Maximale Ladeleistung', 1);
  await send(page);
  await toast(page, 'Nicht jetzt');
  // The refusal discards the mode and the dragged power alike, so the next attempt starts from the
  // stored values.
  await expect(chosen(page)).toHaveText(['Aus']);
  await site.peer('fault', { id: 'break', on: { method: 'updateComponentConfig' }, times: 1, apply: false, drop: 'rst' });
  await choose(page, 'An');
  await expect(popup(page).getByRole('slider')).toHaveAttribute('aria-valuenow', '1400');
  // Not `send`, which waits for the button to go: here the choice has to outlive the broken
  // connection.
  await apply(page).click();
  await toast(page, 'Verbindung unterbrochen');
  await reconnected(site);
  await send(page);
  await expect(popup(page)).toContainText('StatusLädt');
  const chargeNow = ['ctrlEvcs1', ['chargeMode', 'FORCE_CHARGE'], ['forceChargeMinPower', 1400], ['enabledCharging', true]];
  // Leaves out the refused request. The other two are the one that met the break and its
  // repetition, which must be identical.
  expect((await writes(site)).slice(1)).toEqual([chargeNow, chargeNow]);
});

test('a choice that could not reach the site stays, to be sent with one tap', async ({ page, site }) => {
  await openStation(page, site, 'Rollerplatz');
  await choose(page, 'An');
  // Set now, but it meets the first request after the connection is back. Unlike the refusal with
  // code 0, this error must leave the choice standing, so that a further tap can send it.
  await site.peer('fault', { ...REFUSAL, error: { code: 3000, message: 'Edge [edge30] is not connected' } });
  await site.peer('connection', { accept: false, drop: 'rst' });
  // Tapped again until the page reports the lost connection. None of these taps may reach the
  // site: the two writes at the end are the one answered with the error and the one accepted.
  await expect(async () => {
    await apply(page).click();
    await expect(page.locator('ion-toast', { hasText: 'Keine Verbindung' })).toBeAttached({ timeout: 1000 });
  }).toPass();
  await site.peer('connection', { accept: true });
  await reconnected(site);
  // The change waits, the values don't.
  await site.peer('set', { edges: { edge30: { values: { 'evcs1/ChargePower': 900 } } } });
  await expect(popup(page)).toContainText('Ladeleistung900 W');
  await apply(page).click();
  await toast(page, 'is not connected');
  await apply(page).click();
  await toast(page, 'Änderung übernommen');
  expect(await writes(site)).toEqual(Array(2).fill(['ctrlEvcs1', ['chargeMode', 'FORCE_CHARGE'], ['enabledCharging', true]]));
});

test('the values stand still while something is being changed, but a lost station is told, and what somebody else has set', async ({
  page,
  site,
}) => {
  const set = (values: Record<string, number>) => site.peer('set', { edges: { edge30: { values } } });
  await set({ 'evcs0/ActivePower': -500, 'evcs0/SetChargePowerLimit': 23_050 });
  await openStation(page, site, 'Hof');
  // The sign of -500 is dropped, and the limit of 23_050 is shown as no more than 11.000 W.
  await expect(popup(page)).toContainText('Ladeziel11.000 WLadeleistung500 W');
  await choose(page, 'Speicher');
  // With a choice pending, the new power of 900 W has to wait until `send`, but the notice about
  // the switching time appears at once.
  await set({ 'evcs0/ActivePower': 900, 'ctrlEvcs0/AwaitingHysteresis': 1 });
  await expect(popup(page)).toContainText('Mindestschaltzeit der Ladestation aktiv');
  await expect(popup(page)).toContainText('Ladeleistung500 W');
  await send(page);
  await expect(popup(page)).toContainText('Ladeleistung900 W');
  const components = { ctrlEvcs0: { properties: { enabledCharging: false } } };
  await site.peer('set', { edges: { edge30: { config: { components } } } });
  // Nothing is pending here, so the popup follows the change made elsewhere.
  await expect(chosen(page)).toHaveText(['Aus']);
  await expect(apply(page)).toHaveCount(0);
  await choose(page, 'An');
  const automatic = { ctrlEvcs0: { properties: { enabledCharging: true, chargeMode: 'EXCESS_POWER', priority: 'CAR' } } };
  await site.peer('set', { edges: { edge30: { config: { components: automatic } } } });
  // The card shows that the foreign change has arrived. Only then does it mean something that the
  // popup still has the user's own choice.
  await expect(card(page, 'Hof')).toContainText('PriorisierungAuto');
  await expect(chosen(page)).toHaveText(['An']);
  await set({ 'evcs0/State': 3 });
  // The whole text is compared: the message replaces all settings, even with a choice pending.
  await expect(popup(page).locator('.popup-body')).toHaveText('Keine Verbindung zur Ladestation.');
  await expect(card(page, 'Hof').locator('.card-body')).toHaveText('Keine Verbindung zur Ladestation.');
});

test('stations that are only watched, or have no controller any more, offer nothing to set', async ({ page, site }) => {
  await site.peer('set', { edges: { edge30: { values: { 'evcs3/Plug': 0 } } } });
  await openStation(page, site, 'Mietergarage');
  await expect(popup(page).getByRole('button')).toHaveCount(1);
  // A station that is only watched must not carry the notice that it can't be controlled, which is
  // for one without a controller.
  await expect(popup(page)).not.toContainText(/Ladeziel|gesteuert/);
  await close(page);
  await open(page, 'Gästeparkplatz');
  await expect(popup(page)).toContainText(/Kabel nicht angeschlossen.*Diese Ladestation kann nicht gesteuert werden/);
  await close(page);
  await open(page, 'Hof');
  await choose(page, 'Aus');
  await expect(apply(page)).toBeVisible();
  // `null` takes the controller away while a choice is waiting. The choice must go with it, and
  // nothing may be sent.
  await site.peer('set', { edges: { edge30: { config: { components: { ctrlEvcs0: null } } } } });
  await expect(popup(page)).toContainText('Diese Ladestation kann nicht gesteuert werden');
  await expect(apply(page)).toHaveCount(0);
  expect(await writes(site)).toEqual([]);
});

test('a car that needs more current: the station hears of it at once, its controller when the dialog closes', async ({ page, site }) => {
  const dialog = page.getByRole('dialog', { name: 'Fahrzeugverwaltung' });
  const administration = page.locator('ax-administration-popup');
  // Closing is part of the visit because it is what sets off the request to the controller; `act`
  // runs while the dialog is open.
  const visit = async (act?: () => Promise<unknown>) => {
    await popup(page).getByRole('button', { name: 'Fahrzeugverwaltung' }).click();
    await expect(dialog).toBeVisible();
    await act?.();
    await administration.getByRole('button', { name: 'Schließen' }).click();
    await expect(administration).toHaveCount(0);
  };
  await site.peer('fault', REFUSAL);
  await openStation(page, site, 'Hof');
  await choose(page, 'An');
  await visit(async () => {
    await administration.getByRole('switch').click();
    await toast(page, 'Nicht jetzt');
    await expect(administration.getByRole('switch')).not.toBeChecked();
  });
  await visit(async () => {
    await administration.getByRole('switch').click();
    await toast(page, 'Änderung übernommen');
  });
  // The controller's minimum is now 2300 for each phase, and 3 * 2300 = 6900 W. The mode chosen
  // before the visits is still unsent.
  await expect(popup(page)).toContainText('Maximale Ladeleistung6.900 W');
  await visit(() => expect(administration.getByRole('switch')).toBeChecked());
  await send(page);
  await site.log({ dir: 'in', method: 'updateComponentConfig', count: 4, waitMs: 5000 });
  // After the refused request come the station, its controller on closing, and the mode by `send`.
  // The mode goes without a power, as 2300 is already stored. Closing after the refusal, or
  // without a change, sends nothing.
  expect((await writes(site)).slice(1)).toEqual([
    ['evcs0', ['minHwCurrent', 10_000]],
    ['ctrlEvcs0', ['forceChargeMinPower', 2300]],
    ['ctrlEvcs0', ['chargeMode', 'FORCE_CHARGE'], ['enabledCharging', true]],
  ]);

  // Closed before the site has answered.
  const components = { evcs0: { properties: { minHwCurrent: 6000 } }, ctrlEvcs0: { properties: { forceChargeMinPower: 1400 } } };
  // Puts both components back, so that the switch is off again and turning it on is a change.
  await site.peer('set', { edges: { edge30: { config: { components } } } });
  await site.peer('fault', { id: 'late', on: { method: 'updateComponentConfig' }, times: 1, hold: true });
  await visit(async () => {
    await expect(administration.getByRole('switch')).not.toBeChecked();
    await administration.getByRole('switch').click();
  });
  await site.peer('release', { id: 'late' });
  // The controller's request may come only after the held answer, when the dialog is long closed,
  // so the list is polled. The first four entries belong to the steps above.
  await expect
    .poll(async () => (await writes(site)).slice(4))
    .toEqual([
      ['evcs0', ['minHwCurrent', 10_000]],
      ['ctrlEvcs0', ['forceChargeMinPower', 2300]],
    ]);
});
