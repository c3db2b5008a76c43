/*
 * Takes the battery analysis from the price entry to chart and table, with the clock set to 1
 * March 2025. The tests hold back, refuse or replace the answers to
 * `possibleBatteryCapacityExtension` and check that the savings row shows figures only when there
 * is a result for the price in question. `savings` gives the cells of that row, and `analyse`
 * enters a price and starts.
 */
import type { Page } from '@playwright/test';
import { ChartReader } from './charts.ts';
import { expect, test } from './site.ts';
import { goBack } from './ways.ts';

test.use({ at: '2025-03-01T12:00:00+01:00', viewport: { width: 1280, height: 800 } });
test.beforeEach(({ site }) => site.keepTime());

const START = '/device/edge66/settings/movara';
const OWNER = 'analysis@example.com';
/**
 * A locator looks the cells up anew on each use, so a count of 0 means that the row has no figures
 * at that moment.
 */
const savings = (page: Page) => page.getByRole('row', { name: /Ersparnis/ }).getByRole('cell');

async function analyse(page: Page, price: string): Promise<void> {
  await page.getByLabel('Cent/kWh').fill(price);
  await page.getByRole('button', { name: 'Analyse starten' }).click();
}

test('from the start page through the price to chart and table; the savings belong to the price above them', async ({ page, site }) => {
  await site.open(START, OWNER);
  await page.getByRole('link', { name: 'Zur Analyse' }).click();
  // This price is turned down with a toast and is missing from the requests checked below, so it
  // was never sent.
  await analyse(page, '0.5');
  await expect(page.locator('ion-toast')).toBeVisible();
  // Holds four answers back until the release, which keeps several questions open at the same
  // time.
  await site.peer('fault', { id: 'slow', on: { method: 'possibleBatteryCapacityExtension' }, times: 4, hold: true });
  await analyse(page, '31,5');
  await expect(page.locator('ax-movara-constants')).toContainText('31,5 Cent/kWh');
  // What the table will tell can be read meanwhile.
  await expect(page.getByRole('row', { name: /Ersparnis/ })).toBeVisible();
  await expect(savings(page)).toHaveCount(0);
  await page.getByRole('link', { name: 'Bearbeiten' }).click();
  await expect(page.getByLabel('Cent/kWh')).toHaveValue('31,5');
  await analyse(page, '40');
  // An open question is put once more when the user returns to it.
  const requests = await site.log({ dir: 'in', method: 'possibleBatteryCapacityExtension', count: 4, waitMs: 10_000 });
  // The comma of '31,5' goes out as a point. The period ends the day before the set date,
  // 2025-02-28, and starts a year earlier.
  expect(requests.map(({ text }) => JSON.parse(text).params.payload.params.payload.params)).toEqual(
    ['31.5', '31.5', '40', '40'].map(electricityPrice => ({ fromDate: '2024-02-28', toDate: '2025-02-28', electricityPrice })),
  );
  // Released in reverse, the answers for 31.5 come after those for 40, and must not replace the
  // savings of the price now shown.
  await site.peer('release', { id: 'slow', reverse: true });

  await expect(savings(page)).toHaveCount(5);
  await expect(page.locator('ax-movara-constants')).toContainText(/5\s*Be- und Entladeleistung\s*5,6 kW.*40 Cent\/kWh/);
  const { datasets, axes } = await new ChartReader(page, 'ax-grid-buy-chart').read();
  expect(axes['x'].ticks.slice(0, 2)).toEqual(['+ 1 Modul', '+ 2 Module']);
  expect(datasets[0].values[0]).toBeGreaterThan(100);
  // Cents become euros: 200 kWh at 40 cents are 80 euros. `closeTo` with one digit allows a
  // difference below 0.05, which leaves room for rounding in the table.
  const euros = (cents: number) => datasets[0].values.map(kWh => expect.closeTo((kWh! * cents) / 100, 1));
  const shown = async () => (await savings(page).allInnerTexts()).map(text => Number(text.replace(',', '.')));
  await expect.poll(shown).toEqual(euros(40));

  // Going back changes the price in the address, and table and constants have to follow it
  // together.
  await page.goBack();
  await expect(page.locator('ax-movara-constants')).toContainText('31,5 Cent/kWh');
  await expect.poll(shown).toEqual(euros(31.5));
});

for (const [name, fault] of Object.entries({ refused: { error: { code: 0, message: 'No' } }, empty: { result: {} } })) {
  test(`a simulation that is ${name} is told and leaves no savings, and the next try survives a break`, async ({ page, site }) => {
    await site.peer('fault', { id: name, on: { method: 'possibleBatteryCapacityExtension' }, ...fault });
    await site.open(`${START}/batteryExtension?electricityPrice=30`, OWNER);
    await expect(page.getByRole('alert')).toContainText(name === 'refused' ? 'No' : 'Simulation not available');
    await expect(savings(page)).toHaveCount(0);
    // The same id puts this fault in the place of the lasting one. It strikes once, so after a
    // single click the page has to ask again by itself.
    await site.peer('fault', { id: name, on: { method: 'possibleBatteryCapacityExtension' }, times: 1, drop: 'rst' });
    await page.getByRole('button', { name: 'Erneut versuchen' }).click();
    await expect(savings(page)).toHaveCount(5);
  });
}

test('a battery that can grow no further has no bars, and misses no data', async ({ page, site }) => {
  // The present state is the only entry, so there is no larger battery to compare it with.
  const present = { numberOfModules: 10, capacity: 28_000, kWPeak: 10_000, gridBuy: 900, gridBuyCosts: 27_000 };
  const result = { simulationData: [present], charge: 1000, discharge: 900 };
  await site.peer('fault', { id: 'full', on: { method: 'possibleBatteryCapacityExtension' }, result });
  await site.open(`${START}/batteryExtension?electricityPrice=30`, OWNER);
  const chart = new ChartReader(page, 'ax-grid-buy-chart');
  await expect(chart.legend).toHaveText(['Batteriemodul-Erweiterung']);
  // An empty chart here is a valid result, so the notice for missing data must not appear.
  await expect(chart.nothing).toHaveCount(0);
});

test('without a price the analysis asks for one, and the way back leads out; a young site is offered none', async ({ page, site }) => {
  // On the set date the site is nine months old, less than the year that an analysis looks back
  // on.
  await site.peer('set', { edges: { edge66: { record: { firstSetupProtocol: '2024-06-01' } } } });
  await site.open(`${START}/batteryExtension`, OWNER);
  await expect(page.getByRole('button', { name: 'Analyse starten' })).toBeDisabled();
  await goBack(page);
  await expect(page.locator('ax-movara')).toContainText('Energiewelt');
  await expect(page.getByRole('link', { name: 'Zur Analyse' })).toHaveCount(0);
});
