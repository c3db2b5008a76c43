/*
 * Checks the charts of storage controllers against what the simulator sends, reading the drawn
 * values, axes and tooltips back through `ChartReader`. The browser's clock is set to that of the
 * sites before each test, since the period shown hangs on it. Day charts have a value for each
 * quarter of an hour, so an index is a time of day. Some tests also read the request log, to see
 * what the page asked for and what it did not.
 */
import type { Page } from '@playwright/test';
import { ChartReader } from './charts.ts';
import { card, choose, open, popup } from './controllers.ts';
import { expect, type Site, test } from './site.ts';

const OWNER = 'storage-owner@example.com';
const PRICES = '/device/edge23/history/ctrlEssTimeOfUseTariff0/scheduleChart';

test.use({ at: '2025-06-18T13:30:00+02:00', reducedMotion: 'reduce' });
test.beforeEach(({ site }) => site.keepTime());

/**
 * Unwraps the newest history request, whose query sits in a payload inside another request. Fails
 * if none has been logged yet.
 */
async function lastQuery(site: Site): Promise<{ resolution: object; fromDate: string }> {
  return JSON.parse((await site.log({ dir: 'in', method: 'queryHistoricTimeseriesData' })).at(-1)!.text).params.payload.params;
}

async function choosePeriod(page: Page, kind: string): Promise<void> {
  await page.locator('ax-pickdate .period:visible').click();
  await page.getByRole('button', { name: kind, exact: true }).click();
}

/**
 * `more` is spread last and so wins over the defaults: the slot at 13:15 takes 1500 from the grid
 * instead of the usual -2000.
 */
const slot = (time: string, price: number | null, state: number | null, more = {}) => ({
  timestamp: `2025-06-18T${time}:00+02:00`,
  ...{ price, state, grid: -2000, production: 3000, consumption: 500, ess: -500, soc: 57.4, ...more },
});

test('the plan shows each price in the colour of its state, and says so when there is none', async ({ page, site }) => {
  const on = { method: 'getSchedule' };
  const schedule = [
    slot('13:00', 283.45678, 1),
    slot('13:15', -500, 0, { grid: 1500, ess: 1500 }),
    slot('13:30', null, 3),
    slot('13:45', 100, 2),
  ];
  await site.peer('fault', { id: 'plan', on, result: { schedule } });
  await site.open('/device/edge20/live', 'admin@example.com');
  await open(page, 'Zweiter Stromtarif');
  await choose(page, 'Automatisch');
  const [prices, forecast] = [0, 1].map(index => new ChartReader(popup(page), 'ax-schedule-chart', index));
  // This controller may not charge from the grid, and no price says that it does.
  await expect(prices.legend).toHaveText(['Eigenverbrauchsoptimierung', 'Entladung verzögert', 'Ladezustand', 'Bezug']);
  const { datasets, axes } = await prices.read();
  // A price stands in the row of its state, with null in the other: 283.45678 at state 1 becomes
  // 28.3457, and -500 at state 0 becomes -50. The slot without a price stays empty, and so does
  // 13:45, whose state 2 has no row here. Then come the charge level and the grid's power in
  // kilowatts, where a negative power counts as 0.
  expect(datasets.map(({ values }) => values)).toEqual([
    [28.3457, null, null, null],
    [null, -50, null, null],
    Array(4).fill(57.4),
    [0, 1.5, 0, 0],
  ]);
  expect([axes['left'].title, axes['left'].ticks[0], axes['x'].ticks]).toEqual(['Cent', '-53', ['13:00']]);
  expect(await prices.tooltip(0)).toEqual(['18.06.25 13:00', 'Eigenverbrauchsoptimierung: 28,3457 Cent/kWh', 'Ladezustand: 57 %']);
  // A power with a sign is split into two rows without one: the grid's -2000 and 1500 give [0,
  // 1.5] and [2, 0], the storage's -500 and 1500 give [0.5, 0] and [0, 1.5].
  expect((await forecast.read()).datasets.map(({ values }) => values.slice(0, 2))).toEqual([
    [0, 1.5],
    [2, 0],
    [3, 3],
    [0.5, 0.5],
    [0.5, 0],
    [0, 1.5],
    [57.4, 57.4],
  ]);
  // Live values have come meanwhile, and have not made them ask again.
  await site.peer('set', { edges: { edge20: { values: { 'ctrlEssTimeOfUseTariff1/QuarterlyPrices': 283.4 } } } });
  await expect(popup(page)).toContainText('28,34 Cent/kWh');
  const requests = await site.log({ dir: 'in', ...on });
  // Still two requests, though a price has come since; a third would mean that live values set off
  // a new one.
  expect(requests.map(({ text }) => JSON.parse(text).params.payload.params.componentId)).toEqual(Array(2).fill('ctrlEssTimeOfUseTariff1'));

  // The chart must be gone before the mode is chosen again, or the next check could read the old
  // drawing.
  const drawAnew = async () => {
    await choose(page, 'Aus');
    await expect(prices.view).toHaveCount(0);
    await choose(page, 'Automatisch');
  };
  // Lost with the line, it comes with the next one. What is broken costs itself alone.
  await site.peer('fault', { id: 'lost', on, times: 1, drop: 'rst' });
  // The dropped request uses up the fault above, and the one that follows it gets this plan. Its
  // leading null is left out, and the four slots keep their positions.
  await site.peer('fault', { id: 'plan', on, result: { schedule: [null, ...schedule] } });
  await drawAnew();
  await expect.poll(() => prices.values('Eigenverbrauch')).toEqual([28.3457, null, null, null]);

  await site.peer('fault', { id: 'plan', on, error: { code: 1, message: 'No prices' } });
  await drawAnew();
  await expect(prices.banner).toBeVisible();
  // A result without a schedule is no error: after the retry, the banner gives way to the words
  // for no data.
  await site.peer('fault', { id: 'plan', on, result: {} });
  await prices.banner.getByRole('button', { name: 'Erneut versuchen' }).click();
  await expect(prices.nothing).toContainText(/keine Daten/i);
  await expect(prices.banner).toHaveCount(0);
});

test('each tile tells its times and leads to the chart of its own controller', async ({ page, site }) => {
  await site.open('/device/edge20/history', OWNER);
  await expect(card(page, 'Modbus/TCP')).toContainText(/berücksichtigt3h.*vorhanden10h 3\dm/);
  await expect(card(page, 'Netzdienliche Beladung')).toContainText(/Beladungsgrenze aktiv\dh/);
  await expect(card(page, 'Netzdienliche Beladung')).not.toContainText('Beladung verzögert');
  await expect(card(page, 'Zweiter Stromtarif')).toContainText('Entladung verzögert0h 0m');
  // Index 40 below is 40 × 15 minutes after midnight. A null says that the line exists but has no
  // value at that hour; a missing line would give undefined and fail.
  for (const [alias, channel, name, value] of [
    ['Zweiter Stromtarif', 'ctrlEssTimeOfUseTariff1/QuarterlyPrices', 'Entladung verzögert', null],
    ['Zweite Kappung', 'ctrlSymmetricPeakShaving1/_PropertyRechargePower', 'Entladung über', 9],
    ['Phasengenaue Kappung', 'meter0/ActivePowerL3', 'Beladung unter', 4],
    ['Kappung am Abend', 'ctrlTimeslotPeakshaving0/StateMachine', 'Entladung über', null],
    ['Verzögerte Einspeisung', 'ctrlDelayedSellToGrid0/_PropertySellToGridPowerLimit', 'Entladung unter', 3],
    ['Modbus/TCP', 'ctrlApiModbusTcp0/Ess0SetActivePowerLessOrEquals', 'Maximale', 3],
  ] as const) {
    await card(page, alias).click();
    await expect(page.getByRole('heading', { level: 1, name: alias })).toBeVisible();
    // At ten in the morning.
    expect((await new ChartReader(page, 'ax-chart ax-chart-view').values(name))?.[40], alias).toBe(value);
    const queries = await site.log({ dir: 'in', method: 'queryHistoricTimeseriesData' });
    expect(queries.filter(({ text }) => text.includes(channel))).not.toEqual([]);
    await page.getByRole('link', { name: 'Schließen' }).click();
  }
  // The mean of a day knows neither the slot in its evening nor a direction.
  await card(page, 'Kappung am Abend').click();
  await choosePeriod(page, 'Monat');
  const chart = new ChartReader(page, 'ax-chart ax-chart-view');
  await expect.poll(async () => (await chart.values('Entladung über'))?.slice(0, 3)).toEqual([null, 7, 7]);
  expect((await chart.values('Entladung'))?.[1]).toBeGreaterThan(1);
});

test('the optimized charge: limits in kilowatts, a controller without a meter, and no request for a month', async ({ page, site }) => {
  await site.peer('set', {
    edges: { edge0: { config: { components: { ctrlGridOptimizedCharge0: { properties: { 'meter.id': null } } } } } },
  });
  await site.open('/device/edge0/history/ctrlGridOptimizedCharge0/gridOptimizedChargeChart');
  const [charge, sell] = [0, 1].map(index => new ChartReader(page, 'ax-chart-view', index));
  const [maximum, , charged, soc] = (await charge.read()).datasets.map(({ values }) => values[40]!);
  expect(charged).toBeGreaterThan(0.5);
  expect(charged).toBeCloseTo(maximum, 0);
  expect(soc).toBeGreaterThan(20);
  // 6.65 is 95 percent of 7, a product that floating point need not hit exactly, hence `closeTo`.
  expect((await sell.read()).datasets.map(({ values }) => values[0])).toEqual([7, expect.closeTo(6.65), 0]);
  await choosePeriod(page, 'Monat');
  await expect(charge.nothing).toBeVisible();
  await expect(sell.nothing).toBeVisible();
  expect(await site.log({ dir: 'in', method: 'queryHistoricTimeseriesEnergyPerPeriod' })).toEqual([]);
});

test('prices stay quarters of an hour for a whole year, negative ones too, in the currency of the site', async ({ page, site }) => {
  await site.open(PRICES, OWNER);
  const chart = new ChartReader(page);
  expect((await chart.tooltip(52))[1]).toMatch(/^Beladung aus dem Netz freigegeben: -\d+,\d+ Rp.\/kWh$/);
  await choosePeriod(page, 'Jahr');
  await expect.poll(() => lastQuery(site)).toMatchObject({ fromDate: '2025-01-01', resolution: { value: 15, unit: 'Minutes' } });
  await expect(chart.view.locator('[aria-busy=false]')).toBeVisible({ timeout: 30_000 });
  const { times, datasets, axes } = await chart.read();
  // 365 days of 96 quarters are 35,040; the hour lost in March comes back in October.
  expect([times.length, axes['left'].title]).toEqual([35_040, 'Rp.']);
  const lowest = datasets[1].values.reduce<number>((lowest, price) => Math.min(lowest, price ?? 0), 0);
  expect(parseFloat(axes['left'].ticks[0])).toBeLessThanOrEqual(lowest);
  // 10,000 quarters are 104 days of 96 and 16 more, thus four hours into 15 April. The hour
  // skipped in March makes that 05:00 on the clock.
  expect(await chart.tooltip(10_000)).toEqual([
    '15.04.25 05:00',
    expect.stringMatching(/Rp.\/kWh$/),
    expect.stringMatching(/^Ladezustand: \d+ %$/),
  ]);
});

test.describe('in the night in which the clocks are put back', () => {
  test.use({ at: '2025-10-26T01:10:00+02:00' });

  test('the prediction ends full at its target, and the plan has every quarter of an hour', async ({ page, site }) => {
    await site.open('/device/edge0/live');
    await open(page, 'Netzdienliche Beladung');
    const prediction = new ChartReader(popup(page));
    await expect.poll(() => prediction.values('Erwarteter')).toContain(100);
    const { times, datasets } = await prediction.read();
    // The page was opened in summer time, but the target lies behind the change and so has the
    // offset of winter time. A slip of one hour would miss it.
    expect(times[datasets[1].values.indexOf(100)]).toBe(Date.parse('2025-10-26T15:00:00+01:00'));

    await site.open('/device/edge0/live');
    await open(page, 'Dynamischer Stromtarif');
    const plan = await new ChartReader(popup(page)).read();
    expect(plan.times.at(-1)).toBe(Date.parse('2025-10-26T23:45:00+01:00'));
    // At each time exactly one of the three price rows has a value. None would be a lost quarter,
    // two would be one price drawn in two states.
    expect(plan.times.every((_, index) => plan.datasets.slice(0, 3).filter(({ values }) => values[index] !== null).length === 1)).toBe(
      true,
    );
  });
});
