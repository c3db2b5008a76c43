/*
 * Checks the cards of the live page, and the popups that open from them, against a site whose
 * state is laid down through `site.peer`. A test sets values or configuration, opens the page,
 * works it with pointer or keys and compares the text the user then sees. State set before the
 * page opens gives the first picture; state set afterwards shows whether an open popup follows
 * changes made elsewhere. The test of the charging order also reads the configuration back, so
 * that it covers what the site holds as well as what is drawn.
 */
import type { Page } from '@playwright/test';
import { expect, type Site, test } from './site.ts';

const HOME = 'edge0';

async function openHome(page: Page, site: Site, patch: object): Promise<void> {
  await site.peer('set', { edges: { [HOME]: { ...patch } } });
  await site.open(`/device/${HOME}/live`);
}

/** Name and value of each line, as the user reads them. */
async function expectLines(page: Page, place: string, lines: string[]): Promise<void> {
  // An array must match the elements in number and order, each with its whole text, so an extra,
  // missing or moved line fails too.
  await expect(page.locator(`${place} .line`)).toHaveText(lines, { useInnerText: true });
}

test('what a site produces and consumes adds up, on the cards and in their popups', async ({ page, site }) => {
  // Spreads one figure over three channels: `phases('meter2/ActivePower', 100)` gives
  // `meter2/ActivePowerL1` to `meter2/ActivePowerL3`, each 100.
  const phases = (address: string, power: number) => Object.fromEntries(['L1', 'L2', 'L3'].map(phase => [address + phase, power]));
  // The figures have to stay in balance: 1200 + 300 is the 1500 of AC, the 4500 of DC makes it
  // 6000, and each phase has 400 + 100 = 500. Change one and its totals must change with it.
  await openHome(page, site, {
    values: {
      '_sum/ProductionActivePower': 6000,
      '_sum/ProductionAcActivePower': 1500,
      ...phases('_sum/ProductionAcActivePower', 500),
      '_sum/ProductionDcActualPower': 4500,
      'meter1/ActivePower': 1200,
      ...phases('meter1/ActivePower', 400),
      'meter2/ActivePower': 300,
      ...phases('meter2/ActivePower', 100),
      'charger0/ActualPower': 4500,
      'charger1/ActualPower': -5,
      '_sum/ConsumptionActivePower': 9000,
      ...phases('_sum/ConsumptionActivePower', 3000),
      'evcs1/ChargePower': 3000,
      'evcs2/ChargePower': null,
      'meter3/ActivePower': 1500,
      ...phases('meter3/ActivePower', 500),
      'evcs0/ActivePower': 2100,
      ...phases('evcs0/ActivePower', 700),
    },
  });
  // The -5 W of `charger1` must read as 0, not as negative production.
  await expectLines(page, 'ax-production-card', ['Garagendach 1,2 kW', 'Gartenhaus 0,3 kW', 'Süddach 4,5 kW', 'Westdach 0 kW']);
  await page.locator('ax-production-card .card').click();
  await expectLines(page, 'ion-modal', [
    'Gesamt 6.000 W',
    ...['Gesamt AC 1.500 W', 'Phase L1 500 W', 'Phase L2 500 W', 'Phase L3 500 W'],
    ...['Garagendach 1.200 W', 'Phase L1 400 W', 'Phase L2 400 W', 'Phase L3 400 W'],
    ...['Gartenhaus 300 W', 'Phase L1 100 W', 'Phase L2 100 W', 'Phase L3 100 W'],
    ...['Gesamt DC 4.500 W', 'Süddach 4.500 W', 'Westdach 0 W'],
  ]);
  await page.locator('ion-modal').getByRole('button', { name: 'Schließen' }).click();
  // Popups are looked up by `ion-modal` alone, so the first has to be gone before the next one
  // opens.
  await expect(page.locator('ion-modal')).toHaveCount(0);

  const consumers = ['Garage links 3 kW', 'Garage rechts 0 kW', 'Wärmepumpe 1,5 kW', 'Carport 2,1 kW'];
  // The remainder is 9000 - 3000 - 0 - 1500 - 2100 = 2400 W. The `null` of `evcs2` counts as 0 and
  // doesn't spoil the sum.
  await expectLines(page, 'ax-consumption-card', ['Gesamt 9 kW', ...consumers, 'Sonstiger 2,4 kW']);
  await page.locator('ax-consumption-card .card').click();
  await expect(page.locator('ion-modal .line').last()).toHaveText('Sonstiger 2.400 W', { useInnerText: true });
});

test('an installer reads the volts and amperes of a producer, which the site sends in thousandths', async ({ page, site }) => {
  // 231_000 becomes 231 V and 1730 becomes 1,7 A, while the power is already in watts and stays
  // 400.
  const values = { 'meter1/VoltageL1': 231_000, 'meter1/CurrentL1': 1730, 'meter1/ActivePowerL1': 400 };
  await site.peer('set', { edges: { [HOME]: { values } } });
  await site.open(`/device/${HOME}/live`, 'installer@example.com');
  await page.locator('ax-production-card .card').click();
  await expect(page.locator('ion-modal .phase').first()).toHaveText('Phase L1 231 V 1,7 A 400 W', { useInnerText: true });
});

test('the user says which charging station goes first', async ({ page, site }) => {
  const [first, second, third] = ['evcs0', 'evcs1', 'evcs2'];
  await openHome(page, site, { config: { components: { evcsCluster0: { properties: { 'evcs.ids': [first, second, third] } } } } });
  await page.locator('ax-evcs-cluster-card .card').click();
  const stations = page.locator('ion-modal ion-reorder-group');
  const handle = (name: string) => stations.getByRole('button', { name });
  const toast = page.locator('ion-toast').last();
  await expect(stations).toHaveText('1. Carport 2. Garage links 3. Garage rechts', { useInnerText: true });
  await expect(page.getByRole('img', { name: /^Carport: .* kW, Garage links: .* kW, Garage rechts: .* kW$/ })).toBeVisible();

  // The dragged station is inserted and the others move down; it doesn't swap places with the
  // first.
  await handle('Garage rechts').dragTo(handle('Carport'));
  await expect(toast).toContainText('Änderung übernommen');
  await expect(stations).toHaveText('1. Garage rechts 2. Carport 3. Garage links', { useInnerText: true });
  const held = async () => (await site.peer('get', {})).edges[HOME].config.components['evcsCluster0'].properties['evcs.ids'];
  expect(await held()).toEqual([third, first, second]);

  const setByOthers = (ids: string[]) =>
    site.peer('set', { edges: { [HOME]: { config: { components: { evcsCluster0: { properties: { 'evcs.ids': ids } } } } } } });
  // The refusal of one order comes when the next one has been accepted. Between them, somebody adds a station.
  await site.peer('fault', {
    id: 'no',
    on: { method: 'updateComponentConfig' },
    times: 1,
    hold: true,
    error: { code: 0, message: 'Nein' },
  });
  // Sends Carport, Garage rechts, Garage links. Its refusal is held back, so the page goes on
  // showing this order, and the station added meanwhile joins at the end.
  await handle('Carport').press('ArrowUp');
  await setByOthers([third, first, second, 'evcs9']);
  await expect(stations).toHaveText('1. Carport 2. Garage rechts 3. Garage links 4. evcs9', { useInnerText: true });
  await handle('Garage links').press('ArrowUp');
  // The drag and the two key presses make three requests. The last must have arrived before the
  // refusal is released, or the answers would not overtake each other.
  await site.log({ dir: 'in', method: 'updateComponentConfig', count: 3, waitMs: 5000 });
  await site.peer('release', { id: 'no' });
  await expect(toast).toContainText('Nein');
  // The late refusal belongs to an order already replaced, so it is told but must not undo the
  // newer one.
  await expect(stations).toHaveText('1. Carport 2. Garage links 3. Garage rechts 4. evcs9', { useInnerText: true });
  expect(await held()).toEqual([first, second, third, 'evcs9']);

  await setByOthers([second, first]);
  await expect(stations).toHaveText('1. Garage links 2. Carport', { useInnerText: true });
  await setByOthers([first, second, third]);
  await expect(stations).toHaveText('1. Carport 2. Garage links 3. Garage rechts', { useInnerText: true });

  await site.peer('fault', { id: 'no', on: { method: 'updateComponentConfig' }, times: 1, error: { code: 0, message: 'Wieder nein' } });
  await handle('Garage links').press('ArrowDown');
  // The expected order is the one from before the key press. Without waiting for the message
  // first, the next check could pass before anything had been refused.
  await expect(toast).toContainText('Wieder nein');
  await expect(stations).toHaveText('1. Carport 2. Garage links 3. Garage rechts', { useInnerText: true });
});

test('the user stops the whole system, and the card tells how far it is', async ({ page, site }) => {
  await site.open('/device/edge1/live', 'company@example.com');
  const card = page.locator('ax-gravor-card .card');
  await expect(card).toContainText('Gestartet');
  await card.click();
  await page.locator('ion-modal ion-segment-button', { hasText: 'STOP' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Übernehmen' }).click();
  // The passing state has to be awaited before the final one, as it doesn't come back.
  await expect(card).toContainText('Stoppt...');
  await expect(card).toContainText('Gestoppt');
});
