/*
 * Checks the history pages against totals that the test works out itself from a simulated world,
 * so the expected figures don't come from the page under test. choose, stepBack and pickRange move
 * the period, and expectPeriod then compares tiles, legend and chart values with counted.
 * ChartReader gives access to what the chart holds and draws. Other tests plant faults through
 * site.peer and read the log, to check which questions are asked and how late, refused or lost
 * answers are dealt with. All dates hang on the fixed NOW: from the 20th, one step back is the
 * 19th.
 */
import { readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import { Clock } from '../simulator/clock.ts';
import { slotsOf } from '../simulator/world/history.ts';
import { buildWorld } from '../simulator/world/scenarios/build.ts';
import { ChartReader } from './charts.ts';
import { expect, type Site, test } from './site.ts';

// On the 20th the site records nothing, so all totals stand still while a road runs.
const NOW = '2025-11-20T14:00:00+01:00';
const HISTORY = '/device/edge10/history';
const OWNER = 'history@example.com';
/**
 * DATA fetches the values of the chart, TOTALS the sums of a period. Showing a period on the
 * history page takes one DATA and three TOTALS, which is why faults below that are to hit one
 * whole period strike TOTALS three times.
 */
const DATA = 'queryHistoricTimeseriesData';
const TOTALS = 'queryHistoricTimeseriesEnergy';
const DESKTOP = { width: 1280, height: 900 };

test.use({ at: NOW, locale: 'de-DE' });
test.beforeEach(({ site }) => site.keepTime());

/**
 * A world of the test's own, needed for the counters of this one site. The comparison holds
 * because the scenario gives the same history here as in the simulator, so a scenario with chance
 * in it would break these tests.
 */
const { history } = buildWorld('demo', new Clock()).edges['edge10'];

/** What the simulated site itself has counted, in Wh. */
function counted(channel: string, fromDate: string, toDate = fromDate, timezone = 'Europe/Berlin'): number {
  // Slots of 100 years are longer than any period asked for here, so everything falls into a
  // single slot, and its growth is the total.
  const slots = slotsOf({ timezone, fromDate, toDate }, { value: 100, unit: 'Years' });
  return history.growth([channel], slots, Date.parse(NOW))[channel][0] as number;
}

/**
 * Rounds to one decimal in German notation, the way the pages are expected to show it: 12345 Wh
 * become 12.3 with a comma, followed by kWh.
 */
const decimal = (value: number) => value.toLocaleString('de', { maximumFractionDigits: 1 });
const kWh = (energy: number) => `${decimal(energy / 1000)} kWh`;
/**
 * Slots without a value count as 0, and a missing list sums up to 0 as well.
 */
const sum = (values: (number | null)[] = []) => values.reduce<number>((sum, value) => sum + (value ?? 0), 0);
/**
 * Pages beneath the current one stay in the document, so one selector can match several copies.
 * The filter leaves those on screen.
 */
const shown = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Finds the line of a tile by a part of its text, then the figure in that line.
 */
const valueOf = (tile: Locator, name: string) => tile.locator('.line', { hasText: name }).locator('.value');

async function choose(page: Page, kind: string): Promise<void> {
  await shown(page, 'ax-pickdate .period').click();
  await page.locator('ax-pickdate-popover').getByRole('button', { name: kind, exact: true }).click();
}

async function stepBack(page: Page, steps = 1): Promise<void> {
  await button(page, 'Voriger Zeitraum').waitFor();
  // In one go: a busy machine would let so much time pass between taps that they weren't quick any more.
  await button(page, 'Voriger Zeitraum').evaluate(async (arrow: HTMLElement, steps) => {
    for (let step = 0; step < steps; step++) {
      arrow.click();
      // One drawn frame between clicks lets the page take in each step, while the whole series
      // still counts as quick.
      await new Promise(requestAnimationFrame);
    }
  }, steps);
}

/**
 * Without a last day the range is a single day, which is then clicked twice, as beginning and as
 * end.
 */
async function pickRange(page: Page, monthsBack: number, first: string, last = first): Promise<void> {
  await choose(page, 'Anderer Zeitraum');
  // The calendar is worked by keyboard from the day of NOW, so this label has to change whenever
  // NOW does.
  await button(page, 'Donnerstag, 20. November 2025').focus();
  for (let month = 0; month < monthsBack; month++) {
    const before = await page.locator(':focus').getAttribute('aria-label');
    await page.keyboard.press('PageUp');
    // PageUp moves the focus by one month. Waiting for another label makes sure that a press has
    // taken effect before the next one follows.
    await expect(page.locator(':focus')).not.toHaveAttribute('aria-label', before!);
  }
  // The comma before the day keeps it apart from longer numbers: "3. November 2025" alone would
  // also match the 13th and the 23rd.
  await page.getByRole('button', { name: `, ${first}` }).click();
  await page.getByRole('button', { name: `, ${last}` }).click();
}

/** Tiles and legend tell the site's own totals, and the chart's values add up to them. */
async function expectPeriod(page: Page, [from, to]: string[], slots: number, hoursOfSlot: number | null, timezone?: string): Promise<void> {
  // For a single day there is no second date, and counted then ends the period on the first one.
  const energy = (channel: string) => counted(channel, from, to, timezone);
  const [consumed, bought, charged] = ['_sum/ConsumptionActiveEnergy', '_sum/GridBuyActiveEnergy', '_sum/EssDcChargeEnergy'].map(energy);
  const chart = new ChartReader(page, 'ax-energy-chart');
  // The long timeout stands here because this line waits for the new period to arrive. The pattern
  // is anchored and minds case, whereas a plain string would ignore case and find Direktverbrauch
  // too.
  await expect(chart.legend.filter({ hasText: /^\s*Verbrauch/ })).toHaveText(`Verbrauch: ${kWh(consumed)}`, { timeout: 30_000 });
  await expect(chart.legend.filter({ hasText: 'Bezug' })).toHaveText(`Bezug: ${kWh(bought)}`);
  await expect(valueOf(shown(page, 'ax-grid-tile'), 'Bezug')).toHaveText(kWh(bought));
  await expect(valueOf(shown(page, 'ax-storage-tile'), 'Beladung')).toHaveText(kWh(charged));
  await expect(valueOf(shown(page, 'ax-production-tile'), 'Stall Ost')).toHaveText(kWh(energy('charger0/ActualEnergy')), {
    timeout: 30_000,
  });
  // What the tile calls other consumption is the total less the metered consumers: 20 kWh with
  // 12.5 kWh metered leaves 7.5 kWh. meter2 belongs to them although its channel speaks of
  // production.
  const metered = sum(['evcs0/ActiveConsumptionEnergy', 'evcs1/ActiveConsumptionEnergy', 'meter2/ActiveProductionEnergy'].map(energy));
  await expect(valueOf(shown(page, 'ax-consumption-tile'), 'Sonstiger')).toHaveText(kWh(consumed - metered));
  // The share that was not bought: with 5 of 20 kWh from the grid, 1 - 5 / 20 gives 75 %.
  await expect(shown(page, 'ax-ratio-tile').first()).toContainText(`${Math.round(100 * (1 - bought / consumed))} %`);

  // A line holds power in kW, so its sum becomes energy only when multiplied by the hours of a
  // slot: 96 values of 2 kW at 0.25 h make 48 kWh. Bars hold kWh already, and null stands for
  // them. The ratio to the counted total must be 1 within 0.0005, or within 0.05 where a slot is
  // longer than an hour.
  const { times, datasets } = await chart.read();
  const consumption = datasets.find(({ label }) => label.startsWith('Verbrauch'))!;
  expect([times.length, consumption.type]).toEqual([slots, hoursOfSlot ? 'line' : 'bar']);
  // The mean of a slot with a gap in it stands for the whole slot.
  expect((sum(consumption.values) * (hoursOfSlot ?? 1) * 1000) / consumed).toBeCloseTo(1, hoursOfSlot && hoursOfSlot > 1 ? 1 : 3);
}

// The width decides how fine the lines are. A day has 96 slots on the phone and 288 on the
// desktop, a week 21 and 168.
for (const { screen, viewport, minutes, hours } of [
  { screen: 'phone', viewport: { width: 390, height: 844 }, minutes: 15, hours: 8 },
  { screen: 'desktop', viewport: DESKTOP, minutes: 5, hours: 1 },
]) {
  test(`on a ${screen}, tiles and chart agree with the site for each kind of period`, async ({ page, site }) => {
    // Triples the time limit, as six periods are loaded and compared in one test.
    test.slow();
    await page.setViewportSize(viewport);
    await site.open(HISTORY, OWNER);
    // The 20th has no records, so the comparison begins with the day before.
    await stepBack(page);
    await expectPeriod(page, ['2025-11-19'], (24 * 60) / minutes, minutes / 60);
    await choose(page, 'Woche');
    // The week of the 19th begins on the 17th, and two steps back lead to the one from the 3rd to
    // the 9th.
    await stepBack(page, 2);
    await expectPeriod(page, ['2025-11-03', '2025-11-09'], (7 * 24) / hours, hours);
    await pickRange(page, 1, '26. Oktober 2025');
    // Summer time ends on this day, which makes it 25 hours long: 100 slots on the phone, 300 on
    // the desktop.
    await expectPeriod(page, ['2025-10-26'], (25 * 60) / minutes, minutes / 60);
    await choose(page, 'Monat');
    // A newly chosen kind starts from the present and not from the day picked in October. Days
    // still to come have their slot too, hence 30.
    await expectPeriod(page, ['2025-11-01', '2025-11-30'], 30, null);
    await choose(page, 'Jahr');
    await expectPeriod(page, ['2025-01-01', '2025-12-31'], 12, null);
    await choose(page, 'Gesamt');
    // The total begins on the first day of the site but is drawn by calendar years, so 2023, 2024
    // and 2025 give three bars.
    await expectPeriod(page, ['2023-10-09', '2025-12-31'], 3, null);
  });
}

test.describe(() => {
  test.use({ timezoneId: 'America/New_York', viewport: DESKTOP });
  test('a browser in another time zone gets its own days, also the short one in spring', async ({ page, site }) => {
    await site.open(HISTORY, OWNER);
    // NOW is 8 in the morning in New York and still the 20th, so the day from which pickRange
    // starts is the same as in Berlin.
    await pickRange(page, 8, '9. März 2025');
    // Summer time starts here on this day, so it has 23 hours of 12 slots. The time zone goes
    // along because the day also begins at another moment than in Berlin, which changes the
    // counted totals.
    await expectPeriod(page, ['2025-03-09'], 23 * 12, 5 / 60, 'America/New_York');
    const chart = new ChartReader(page);
    // Slot 23 starts 115 minutes after midnight, at 01:55. The next one is already 03:00, since
    // the hour between doesn't exist on this day.
    expect([(await chart.tooltip(23))[0], (await chart.tooltip(24))[0]]).toEqual(['09.03.25 01:55', '09.03.25 03:00']);
  });
});

async function requests(site: Site, after: number): Promise<string[]> {
  // Sorting by name makes the result independent of the order in which the questions arrive, so it
  // can be compared with a fixed list.
  return (await site.log({ dir: 'in', after })).flatMap(({ method }) => (method?.startsWith('queryHistoric') ? [method] : [])).sort();
}

test('a period costs four requests, and after twenty quick ones only the last period is shown', async ({ page, site }) => {
  await site.open('/device/edge10/live', OWNER);
  await button(page, 'Historie').click();
  await expect(new ChartReader(page).nothing).toBeVisible();
  // No tile may be waiting any more before the requests are counted, or one still to be sent would
  // be missed.
  await expect(page.locator('ax-history .waiting')).toHaveCount(0);
  expect(await requests(site, 0)).toEqual([DATA, TOTALS, TOTALS, TOTALS]);
  const { last } = await site.peer('log', {});
  await stepBack(page);
  await expectPeriod(page, ['2025-11-19'], 96, 0.25);
  expect(await requests(site, last)).toEqual([DATA, TOTALS, TOTALS, TOTALS]);

  // Three questions for totals are held and will be answered with an error, while the next fault
  // holds what else is asked of this site. So no answer can arrive before all the steps are done.
  await site.peer('fault', { id: 'refused', on: { method: TOTALS }, times: 3, hold: true, error: { code: 1, message: 'No' } });
  await site.peer('fault', { id: 'slow', on: { edgeId: 'edge10' }, hold: true });
  await stepBack(page, 20);
  await expect(shown(page, 'ax-pickdate .period')).toHaveText('Donnerstag, 30.10.2025');
  // All four questions for the last period must have reached the site before anything is released.
  // Twenty days before 19 November is 30 October.
  await expect
    .poll(async () => (await site.log({ dir: 'in' })).filter(({ text }) => text.includes('"fromDate":"2025-10-30"')).length)
    .toBe(4);
  // With the answers held, a digit in a tile could only be a figure of a former period.
  await expect(page.locator('ax-history .value').filter({ hasText: /\d/ })).toHaveCount(0);
  // The opposite order lets answers for days that were passed by come after newer ones, and the
  // refusals come last of all. None of them may replace the right figures or raise an alert.
  await site.peer('release', { id: 'slow', reverse: true });
  await site.peer('release', { id: 'refused' });
  await expectPeriod(page, ['2025-10-30'], 96, 0.25);
  await expect(page.getByRole('alert')).toHaveCount(0);

  // A saved setting may be a restart, which takes open questions along. If it is none, the first answer will do.
  await site.peer('fault', { id: 'slow', times: 0 });
  const { last: beforeSave } = await site.peer('log', {});
  const data = (count: number) => site.log({ dir: 'in', after: beforeSave, method: DATA, count, waitMs: 10_000 });
  await site.peer('fault', { id: 'first', on: { method: DATA }, times: 1, hold: true });
  await stepBack(page);
  // The first question must have arrived before the next fault is planted. That one is meant for
  // the second question, which follows the saved setting.
  expect(await data(1)).toHaveLength(1);
  await site.peer('fault', { id: 'lost', on: { method: DATA }, hold: true });
  await site.peer('set', { edges: { edge10: { config: {} } } });
  expect(await data(2)).toHaveLength(2);
  // The second question stays held to the end, so the chart can be filled by the first answer
  // alone.
  await site.peer('release', { id: 'first' });
  await expectPeriod(page, ['2025-10-29'], 96, 0.25);
});

test('the bars of a month add up in the tooltip, also on its longest day; what is hidden by keyboard leaves the scale and stays hidden', async ({
  page,
  site,
}) => {
  await site.open(HISTORY, OWNER);
  await choose(page, 'Monat');
  const chart = new ChartReader(page);
  const direct = chart.legend.filter({ hasText: 'Direktverbrauch' });
  // The list of the month must be complete with its entry for direct consumption before the period
  // is moved.
  await expect(direct).toHaveCount(1);
  await stepBack(page);
  await expectPeriod(page, ['2025-10-01', '2025-10-31'], 31, null);
  // Slots count from 0, so 25 is the 26th, the day with 25 hours.
  const [title, ...lines] = await chart.tooltip(25);
  // Takes the figure out of a tooltip line: a line with "Bezug: 12,3 kWh" becomes 12.3, as
  // parseFloat stops at the unit.
  const told = (name: string) =>
    parseFloat(
      lines
        .find(line => line.startsWith(name))!
        .split(': ')[1]
        .replace(',', '.'),
    );
  expect(title).toBe('26. Oktober');
  const byKeyboard = chart.view.getByRole('slider');
  await byKeyboard.press('End');
  await expect(byKeyboard).toHaveAttribute('aria-valuetext', /^31. Oktober, .*Erzeugung [\d,]+ kWh/);
  // The tooltip rounds, so the comparison allows a difference of less than 0.05 kWh.
  expect(told('Erzeugung')).toBeCloseTo(counted('_sum/ProductionActiveEnergy', '2025-10-26') / 1000, 1);
  // Direct consumption, discharge and grid purchase are the three sources of what was consumed, so
  // together they have to give the counted total.
  expect(told('Direktverbrauch') + told('Entladung') + told('Bezug')).toBeCloseTo(
    counted('_sum/ConsumptionActiveEnergy', '2025-10-26') / 1000,
    1,
  );

  // The highest mark of the left axis stands for the scale, which must be worked out anew once the
  // entry is hidden.
  const top = async () => (await chart.read()).axes['left'].ticks.at(-1);
  const before = await top();
  await direct.press('Enter');
  await expect.poll(top).not.toBe(before);
  // Hiding one entry may change the scale, but not what the tooltip tells about production.
  expect(await chart.tooltip(25)).toContain(lines.find(line => line.startsWith('Erzeugung')));
  await page.reload();
  await choose(page, 'Monat');
  await expect(direct).toHaveAttribute('aria-pressed', 'false');
  // One legend entry stands for four datasets here, one in each stack. After the reload all four
  // have to be hidden, not just the entry switched off.
  expect((await chart.read()).datasets.filter(({ hidden }) => hidden).map(({ stack }) => stack)).toEqual(['0', '1', '2', '3']);
});

test('the lines of a day run through their values, also a single one, and nothing bridges the hours without any', async ({
  page,
  site,
}) => {
  await page.setViewportSize(DESKTOP);
  await site.open(HISTORY, OWNER);
  await stepBack(page, 8);
  const chart = new ChartReader(page);
  // Waits for the 12th, eight steps back, so that the values read next are not those of a day
  // passed on the way.
  await expect(chart.legend.filter({ hasText: /^\s*Verbrauch/ })).toContainText(kWh(counted('_sum/ConsumptionActiveEnergy', '2025-11-12')));
  const { times, datasets } = await chart.read();
  const { axis, values } = datasets.find(({ label }) => label.startsWith('Verbrauch'))!;
  // In the gap, where a bridge would be, and where a 0.
  const last = values[values.indexOf(null) - 1]!;
  // Each point with a value is looked up at that value. Within the gap the points alternate: even
  // slots are checked at 0, odd ones at the last value before the gap.
  const isInked = await chart.isInked(
    axis,
    times.map((time, index) => [time, values[index] ?? (index % 2) * last]),
  );
  // In a wide window a slot has 5 minutes, so 24 empty ones make a gap of two hours.
  expect(values.filter(value => value === null)).toHaveLength(24);
  expect(isInked).toEqual(values.map(value => value !== null));

  const byKeyboard = chart.view.getByRole('slider');
  const timestamps = ['08:00', '12:00', '16:00'].map(time => `2025-11-11T${time}:00+01:00`);
  // The given result replaces the site's own answer. Its one value has a null on either side, so
  // there is no neighbour to draw a line to, and it must show as a point of its own.
  await site.peer('fault', {
    id: 'alone',
    on: { method: DATA },
    result: { timestamps, data: { '_sum/ConsumptionActivePower': [null, 2000, null] } },
  });
  await stepBack(page);
  await expect.poll(async () => (await chart.read()).times).toEqual(timestamps.map(time => Date.parse(time)));
  // 2000 W from the site stand at 2 on the axis, which is in kW.
  expect(await chart.isInked(axis, [[Date.parse(timestamps[1]), 2]])).toEqual([true]);
  // What has no value yet is left out.
  await byKeyboard.press('End');
  // The last slot, 16:00, is empty, so End has to stop at 12:00, the last one with a value.
  await expect(byKeyboard).toHaveAttribute('aria-valuetext', /2 kW/);
});

test('each page opens by its address and tells the totals of the site', async ({ page, site }) => {
  test.slow();
  const of = (channel: string) => counted(channel, '2025-11-19');
  const energy = (name: string, channel: string) => `${name}: ${kWh(of(channel))}`;
  // The share of the whole that is left without the part: buying 5 of 20 kWh leaves 75 %. With
  // what was sold and produced, the same formula gives self-consumption.
  const rest = (part: string, whole: string) =>
    `${decimal(100 * (1 - of(`_sum/${part}ActiveEnergy`) / of(`_sum/${whole}ActiveEnergy`)))} %`;
  // A plain string has to match the whole entry, so these also state that no total stands behind
  // the name of a phase.
  const PHASES = ['Phase L1', 'Phase L2', 'Phase L3'];
  // Each list is the complete legend in its order, since toHaveText compares number and order too.
  // A pattern stands where the name or a part of it is enough.
  const pages: Record<string, (string | RegExp)[]> = {
    autarchychart: [`Autarkie: ${rest('GridBuy', 'Consumption')}`],
    selfconsumptionchart: [`Eigenverbrauch: ${rest('GridSell', 'Production')}`],
    productionchart: [
      energy('Gesamt', '_sum/ProductionActiveEnergy'),
      /Scheunendach/,
      /Balkonmodul/,
      /Ost/,
      energy('Stall West', 'charger1/ActualEnergy'),
    ],
    'productionchart/meter1': [energy('Scheunendach', 'meter1/ActiveProductionEnergy'), ...PHASES],
    'productionchart/charger0': [energy('Stall Ost', 'charger0/ActualEnergy')],
    'productionchart/meter3/currentVoltage': ['Strom', 'Spannung'],
    consumptionchart: [/Gesamt/, energy('Hoflader', 'evcs0/ActiveConsumptionEnergy'), /Milchkühlung/, /Gästeparkplatz/, /Sonstiger/],
    'consumptionchart/_sum': [energy('Gesamt', '_sum/ConsumptionActiveEnergy'), ...PHASES],
    'consumptionchart/evcs1': [energy('Gästeparkplatz', 'evcs1/ActiveConsumptionEnergy')],
    gridchart: [
      energy('Einspeisung', '_sum/GridSellActiveEnergy'),
      energy('Bezug', '_sum/GridBuyActiveEnergy'),
      'Netzausfall: 0h 0m',
      /: 0h 45m/,
    ],
    'gridchart/meter0': ['Gesamt', ...PHASES],
  };
  for (const [path, legend] of Object.entries(pages)) {
    await site.open(`${HISTORY}/${path}`, OWNER);
    await stepBack(page);
    // The path serves as message, so that a failure tells which page it was.
    await expect(new ChartReader(page).legend, path).toHaveText(legend);
  }
  // One component that exists but doesn't produce, two unknown ones, and a name that plain objects
  // inherit and that a careless lookup would therefore find. All must end at the same note.
  for (const path of ['productionchart/meter0', 'consumptionchart/nobody', 'gridchart/constructor', 'gridchart/nobody/currentVoltage']) {
    await site.open(`${HISTORY}/${path}`, OWNER);
    await expect(page.getByText('Für diese Komponente gibt es kein Diagramm.'), path).toBeVisible();
  }
  await page.getByRole('link', { name: 'Schließen' }).click();
  await expect(page.locator('ax-grid-tile')).toBeVisible();
});

test('an installer finds the outage, and the way down to the currents of a meter; an owner ends a page before', async ({ page, site }) => {
  await page.setViewportSize(DESKTOP);
  await site.open(HISTORY, 'admin@example.com');
  await stepBack(page, 9);
  await expect(valueOf(shown(page, 'ax-grid-tile'), 'Netzausfall')).toHaveText('1h 30m');
  await page.locator('ax-grid-tile a').click();
  // The box ends at the start of its last slot. The slot of 02:25 lasts until 02:30, which makes
  // the hour and a half told by the tile.
  expect((await new ChartReader(page, 'ax-grid-page ax-chart-view').read()).boxes).toEqual([
    { from: Date.parse('2025-11-11T01:00+01:00'), to: Date.parse('2025-11-11T02:25+01:00') },
  ]);
  await button(page, 'Phasengenau').click();
  await expect(shown(page, 'ax-grid-details-page h1')).toHaveText('Netz - Phasengenau');
  await button(page, 'Strom & Spannung').click();
  const chart = new ChartReader(page, 'ax-current-voltage-page ax-chart-view');
  expect((await chart.tooltip(100)).slice(3, 5)).toEqual([
    expect.stringMatching(/^Strom L3: -?\d+,\d\d? A$/),
    expect.stringMatching(/^Spannung L1: 2[23]\d,\d\d? V$/),
  ]);

  // The pages beneath have slept through the change.
  await stepBack(page);
  await page.getByRole('link', { name: 'Schließen' }).click();
  // The step was made on the topmost page. The history beneath has to take over the 10th when it
  // comes back into view.
  await expectPeriod(page, ['2025-11-10'], 288, 5 / 60);

  await site.open(`${HISTORY}/gridchart/meter0`, OWNER);
  await expect(page.locator('ax-grid-details-page h1')).toHaveText('Netz - Phasengenau');
  // The one button left shows that an owner is not offered the step on to currents and voltages.
  await expect(page.locator('ax-footer-subnavigation button')).toHaveCount(1);
});

test('the storage page has a chart for each system and charger, or all of them in one', async ({ page, site }) => {
  await site.open(HISTORY, OWNER);
  await stepBack(page);
  await page.locator('ax-storage-tile a').click();
  const headings = page.locator('ax-storage-chart h2');
  await expect(headings).toHaveText(['Ladezustand', 'Gesamt', 'Speicher Haus', 'Speicher Stall', 'Stall Ost', 'Stall West']);
  // Discharge counts as positive and charge as negative, so a day on which more was charged gives
  // a net below 0.
  const net = (counted('_sum/EssDcDischargeEnergy', '2025-11-19') - counted('_sum/EssDcChargeEnergy', '2025-11-19')) / 1000;
  const chart = new ChartReader(page, 'ax-storage-chart', 1);
  // Index 1 is the second chart, the one for the whole storage. Its 96 values are kW over quarter
  // hours, so their sum divided by 4 is in kWh.
  await expect.poll(async () => sum(await chart.values('Be')) / 4).toBeCloseTo(net, 2);
  for (const name of ['Gesamt', 'Phasen']) {
    await button(page, 'Anzeige-Optionen').click();
    await page.getByRole('switch', { name }).click();
    // The switches have to be gone before the options are opened again for the second one.
    await expect(page.getByRole('switch')).toHaveCount(0);
  }
  await expect(headings).toHaveText(['Ladezustand', 'Gesamt']);
  // With a list, toContainText looks for these entries in this order and allows others between
  // them, so not every phase has to be named.
  await expect(chart.legend).toContainText([
    'Gesamt',
    'Phase L1',
    'Speicher Haus',
    '(Speicher Haus) Phase L3',
    'Speicher Stall',
    'Stall West',
  ]);

  // Open options leave with their page.
  await button(page, 'Anzeige-Optionen').click();
  // Makes sure that the options are open, as their absence after the step back would otherwise
  // prove nothing.
  await expect(page.getByRole('switch')).toHaveCount(2);
  await page.goBack();
  await expect(page.getByRole('switch')).toHaveCount(0);
});

test('the production offers its phases only while it draws lines, and tells two chargers of one name apart', async ({ page, site }) => {
  // The second charger gets the name of the first before the page opens, so only the figures can
  // tell the two apart.
  await site.peer('set', { edges: { edge10: { config: { components: { charger1: { alias: 'Stall Ost' } } } } } });
  await site.open(`${HISTORY}/productionchart`, OWNER);
  await stepBack(page);
  await button(page, 'Anzeige-Optionen').click();
  await page.getByRole('switch', { name: 'Phasen' }).click();
  const chart = new ChartReader(page);
  await expect(chart.legend).toContainText(['Gesamt', 'Phase L1', 'Phase L3', 'Scheunendach']);
  // The chargers are the last two datasets. Slot 48 of quarter hours is 12:00.
  const powers = (await chart.read()).datasets.slice(-2).map(({ values }) => values[48]!);
  const figures = powers.map(power => `Stall Ost: ${power.toLocaleString('de', { maximumFractionDigits: 2 })} kW`);
  expect((await chart.tooltip(48)).slice(-2)).toEqual(figures);
  await pickRange(page, 0, '3. November 2025', '12. November 2025');
  // Ten days are drawn as bars, for which no phases are offered, so the button for the options
  // goes as well.
  await expect(button(page, 'Anzeige-Optionen')).toHaveCount(0);
});

test.describe(() => {
  test.use({ hasTouch: true });
  test('a tooltip outlasts the finger that called it, until a tap beside the chart', async ({ page, site }) => {
    await site.open(HISTORY, OWNER);
    await page.locator('.period').tap();
    // The first one closes the choice.
    await button(page, 'Voriger Zeitraum').tap({ force: true });
    await button(page, 'Voriger Zeitraum').tap();
    await expectPeriod(page, ['2025-11-19'], 96, 0.25);
    await page.locator('ax-energy-chart canvas').tap();
    await expect(page.getByRole('tooltip')).toContainText('19.11.25');
    // The figures stand in the legend, and nothing hides the curve.
    const legend = new ChartReader(page, 'ax-energy-chart').legend.first();
    // While the tooltip is open the legend tells the power of the touched slot, afterwards the
    // energy of the day again. The end of the pattern matters, since kW is also the beginning of
    // kWh.
    await expect(legend).toHaveText(/^Erzeugung: [\d,]+ kW$/);
    await page.locator('ax-energy-tile').getByRole('heading').tap();
    await expect(page.getByRole('tooltip')).toHaveCount(0);
    await expect(legend).toHaveText(/^Erzeugung: [\d,]+ kWh$/);
  });
});

/** With a Backend that has no records of its own, and passes all questions on. */
async function setOnline(site: Site, isOnline: boolean): Promise<void> {
  for (const method of [DATA, TOTALS]) {
    const fault = { id: `away: ${method}`, on: { method }, error: { code: 3000, message: 'Edge is not connected' } };
    // The fault is planted again under the same id with times 0, which ends it.
    await site.peer('fault', isOnline ? { ...fault, times: 0 } : fault);
  }
  // This comes after the faults because the client asks again as soon as it hears that the site is
  // back. If they were still in place, that question would be refused as well.
  await site.peer('set', { edges: { edge10: { record: { isOnline } } } });
}

test('a day without records, a refusal and a lost connection each show why, and the chart comes back by itself', async ({ page, site }) => {
  const chart = new ChartReader(page);
  await site.open(`${HISTORY}/consumptionchart`, OWNER);
  await expect(chart.nothing).toHaveText('keine Daten verfügbar');
  await expect(chart.banner).toHaveCount(0);

  // A refusal and an answer without content are treated alike: a banner, and no legend left from
  // the day before.
  for (const answer of [{ error: { code: 1, message: '<b>No</b>' } }, { result: {} }]) {
    await site.peer('fault', { id: 'once', on: { method: DATA }, times: 1, ...answer });
    await stepBack(page);
    // In the second round the banner of the first may still be there, so the loading has to end
    // before it is checked.
    await expect(chart.view.getByRole('progressbar')).toHaveCount(0);
    await expect(chart.banner).toHaveText(/^Die Daten konnten nicht geladen werden/);
    await expect(chart.legend).toHaveCount(0);
  }

  // The question is lost together with its connection. Nobody clicks here, so the client has to
  // ask again by itself once it is connected.
  await site.peer('fault', { id: 'once', on: { method: DATA }, times: 1, drop: 'rst' });
  await stepBack(page);
  await expect(chart.legend.first()).toHaveText(`Gesamt: ${kWh(counted('_sum/ConsumptionActiveEnergy', '2025-11-17'))}`, {
    timeout: 30_000,
  });
  await expect(chart.banner).toHaveCount(0);

  await setOnline(site, false);
  await stepBack(page);
  await expect(chart.nothing).toHaveText('Das Gerät ist nicht verbunden!');
  await setOnline(site, true);
  await expect(chart.legend.first()).toHaveText(`Gesamt: ${kWh(counted('_sum/ConsumptionActiveEnergy', '2025-11-16'))}`);

  // A refusal may come without any text. The chart still has to show its usual note instead of
  // staying empty.
  await site.peer('fault', { id: 'once', on: { method: DATA }, times: 1, error: { code: 1, message: '' } });
  await stepBack(page);
  await expect(chart.nothing).toHaveText('keine Daten verfügbar');
});

test('the tiles come back with the chart, at another try and when the site is back, also beneath another page', async ({ page, site }) => {
  // Ends only when chart and tiles have both given up. If questions were still open when the site
  // returns, their answers could fill the page without it having to ask again.
  const missDay = async () => {
    await setOnline(site, false);
    await stepBack(page);
    await expect(new ChartReader(page).nothing).toHaveText('Das Gerät ist nicht verbunden!');
    await expect(page.locator('ax-history .waiting')).toHaveCount(0);
  };
  await site.open(HISTORY, OWNER);
  await expect(new ChartReader(page).nothing).toBeVisible();
  for (const [method, times] of [
    [DATA, 1],
    [TOTALS, 3],
  ] as const) {
    // One DATA and three TOTALS are all the questions of one period, so the whole day fails, and
    // the next try gets through.
    await site.peer('fault', { id: method, on: { method }, times, error: { code: 1, message: 'No' } });
  }
  await stepBack(page);
  await expect(page.locator('ax-history .waiting')).toHaveCount(0);
  await button(page, 'Erneut versuchen').click();
  await expectPeriod(page, ['2025-11-19'], 96, 0.25);

  await missDay();
  await setOnline(site, true);
  await expectPeriod(page, ['2025-11-18'], 96, 0.25);

  await missDay();
  await page.locator('ax-grid-tile a').click();
  const chart = new ChartReader(page, 'ax-grid-page ax-chart-view');
  await expect(chart.nothing).toBeVisible();
  // The site returns while the history lies beneath the grid page. Its tiles have missed the 17th
  // and must have it when they come back into view.
  await setOnline(site, true);
  await expect(chart.legend.first()).toBeVisible();
  await page.goBack();
  await expectPeriod(page, ['2025-11-17'], 96, 0.25);

  // Somebody installs a heat pump and its meter meanwhile.
  await page.locator('ax-grid-tile a').click();
  await expect(chart.legend.first()).toBeVisible();
  const pump = { factoryId: 'Controller.Io.HeatPump.SgReady', alias: 'Neue Wärmepumpe' };
  const meter = { factoryId: 'Meter.Socomec.Threephase', alias: 'Neuer Zähler', properties: { type: 'CONSUMPTION_METERED' } };
  // The delay keeps the answer for the new components under way while the test goes back, so the
  // history returns in the middle of it.
  await site.peer('fault', { id: 'slow', on: { method: TOTALS }, delayMs: 1000 });
  const before = (await site.log({ dir: 'in', method: TOTALS })).length;
  await site.peer('set', { edges: { edge10: { config: { components: { ctrlIoHeatPump9: pump, meter9: meter } } } } });
  // Waits until one more question than before has arrived, the first one after the change of the
  // configuration.
  await site.log({ dir: 'in', method: TOTALS, count: before + 1, waitMs: 5000 });
  await page.goBack();
  await expect(page.getByRole('heading', { name: pump.alias })).toBeVisible();
  await expect(page.locator('ax-consumption-tile')).toContainText(meter.alias);
  // The names on the page could come from the configuration alone. This proves that the totals of
  // both new components are asked for too.
  await expect.poll(async () => (await site.log({ dir: 'in', method: TOTALS })).at(-1)!.text).toMatch(/meter9\/.*ctrlIoHeatPump9\//);
});

test('the total is that of the open site, and the year on a site that knows no first day', async ({ page, site }) => {
  // Changes the site through the menu and the list, without a reload, so that anything the client
  // remembers about the former site could still do harm.
  const openHistoryOf = async (name: string) => {
    await button(page, 'Menü').click();
    await page.locator('ax-menu a[href="/overview"]').click();
    await shown(page, `text=${name}`).click();
    await button(page, 'Historie').click();
  };
  const since = (firstSetupProtocol: string) => ({ record: { firstSetupProtocol } });
  await site.peer('set', { edges: { edge10: since('2025-11-12T00:00+01:00'), edge12: since('2025-11-17T00:00+01:00') } });
  await site.open('/device/edge12/history', OWNER);
  await choose(page, 'Gesamt');
  await openHistoryOf('Gut Lindenhof');
  // The chosen kind goes along to the next site, but its first day must not: from 12 November to
  // the end of the year are 19 + 31 = 50 days, while the former site would give 45.
  await expectPeriod(page, ['2025-11-12', '2025-12-31'], 50, null);
  await openHistoryOf('Familie Klee');
  await expect(shown(page, 'ax-pickdate .period')).toHaveText('2025');
});

test('the export comes once, and is named after its own period, however late it is', async ({ page, site }) => {
  await site.open(HISTORY, OWNER);
  await choose(page, 'Woche');
  await site.peer('fault', { id: 'late', on: { method: 'queryHistoricTimeseriesExportXlxs' }, hold: true });
  // The second click comes while the answer is held back. It must not cause another export, which
  // the count at the end checks.
  await button(page, 'Download als EXCEL-Datei').dblclick();
  await site.log({ method: 'queryHistoricTimeseriesExportXlxs', count: 1, waitMs: 5000 });
  // Now the page shows another week than the one being exported, and the file must still be named
  // after the 17th to the 23rd.
  await stepBack(page);
  // Listening for the download starts before the release, as the file could otherwise arrive
  // unnoticed.
  const [download] = await Promise.all([page.waitForEvent('download'), site.peer('release', { id: 'late' })]);
  expect(download.suggestedFilename()).toBe('Export-edge10-17.-23.11.2025.xlsx');
  // An xlsx file is a zip archive and starts with PK. Read as latin1 each byte is one character,
  // and the flag lets the dot pass line breaks. 23:00 UTC on the 16th is midnight of the 17th in
  // Berlin, the start of the exported week.
  expect(readFileSync(await download.path(), 'latin1')).toMatch(/^PK.*2025-11-16T23:00/s);
  expect(await site.log({ method: 'queryHistoricTimeseriesExportXlxs', dir: 'in' })).toHaveLength(1);
});

test('a chart follows the language, the theme and the width without asking the site again', async ({ page, site }) => {
  await site.open(HISTORY, OWNER);
  await stepBack(page);
  await expectPeriod(page, ['2025-11-19'], 96, 0.25);
  const chart = new ChartReader(page);
  const hours = async () => (await chart.read()).axes['x'].ticks.length;
  // The colour is drawn into the canvas and can't be read from the page's styles, so it is taken
  // from the options of the chart object attached to the canvas.
  const ink = () => chart.view.locator('canvas').evaluate(canvas => Reflect.get(canvas, 'chart').options.scales.x.ticks.color);
  const [light, few] = [await ink(), await hours()];
  // All further changes concern the display alone, so from here on the log may not show another
  // question for history data.
  const { last } = await site.peer('log', {});

  await page.setViewportSize(DESKTOP);
  await expect.poll(hours).toBeGreaterThan(few);
  await page.evaluate(() => document.documentElement.setAttribute('data-theme', 'dark'));
  await expect.poll(ink).not.toBe(light);
  await button(page, 'Menü').click();
  await page.locator('ax-menu a[href="/user"]').click();
  await page.locator('ion-select', { hasText: 'German' }).click();
  await page.locator('ion-popover').getByText('English').click();
  // The step back is meant for the user page, so the popover has to be gone first.
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await page.goBack();
  await expect(chart.legend.first()).toHaveText(
    `Production: ${kWh(counted('_sum/ProductionActiveEnergy', '2025-11-19')).replace(',', '.')}`,
  );
  expect(await requests(site, last)).toEqual([]);
});

test('a phone that is held sideways gives the chart its screen', async ({ page, site }) => {
  await site.open(`${HISTORY}/gridchart`, OWNER);
  const chart = new ChartReader(page);
  await page.setViewportSize({ width: 844, height: 390 });
  await stepBack(page);
  await expect(chart.legend.first()).toBeInViewport({ ratio: 1 });
  await expect(button(page, 'Voriger Zeitraum')).toBeInViewport({ ratio: 1 });
  // The window is 390 pixels high, so the chart must get at least 240 of them, with legend and
  // arrow still fully in view.
  expect((await chart.view.locator('canvas').boundingBox())!.height).toBeGreaterThanOrEqual(240);
});

test('a history that was kept while another site was open shows its own site again, in the period chosen meanwhile', async ({
  page,
  site,
}) => {
  await site.open(HISTORY, OWNER);
  await stepBack(page);
  await expectPeriod(page, ['2025-11-19'], 96, 0.25);
  await button(page, 'Menü').click();
  await page.locator('ax-menu a[href="/overview"]').click();
  await page.getByText('Familie Klee').click();
  await button(page, 'Historie').click();
  // This step is made in the history of the other site and moves the common period to the 18th,
  // which the first history has to show on its return.
  await stepBack(page);
  await expect(new ChartReader(page).legend).toHaveText([/Erzeugung/, /Einspeisung/, /Bezug/, /Verbrauch/]);
  // One step after the other: a page that arrives late writes its address over that of the next step.
  for (const screen of ['ax-live', 'ax-overview', 'ax-history']) {
    await page.goBack();
    await expect(shown(page, screen)).toHaveCount(1);
  }
  // The history that comes back has to be the kept one, without a second copy beside it in the
  // document.
  await expect(page.locator('ax-history')).toHaveCount(1);
  // counted knows the first site alone, so these figures also prove that the page has left the
  // other site's values behind.
  await expectPeriod(page, ['2025-11-18'], 96, 0.25);
});
