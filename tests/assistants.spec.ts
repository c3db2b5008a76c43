/*
 * Drives five device assistant screens in a browser and compares what they show with the state of
 * a peer that plays the other end of the connection. A test usually fixes or changes the peer's
 * values first, then opens the screen, and afterwards reads rows of figures, chart series or the
 * messages the peer logged. The expected texts are computed from the snapshot that freeze takes,
 * so it has to run before the page reads anything. Connection loss, refused requests and silent
 * sites are staged through the peer, while waits such as the ten seconds before a null are played
 * on the page's clock.
 */
import type { Locator, Page } from '@playwright/test';
import { ChartReader } from './charts.ts';
import { card, reconnected, toast } from './controllers.ts';
import { expect, type Site, test } from './site.ts';
import { goBack } from './ways.ts';

test.use({ at: '2025-06-18T10:30:00+02:00', viewport: { width: 1280, height: 900 } });

async function open(site: Site, edgeId: string, screen: string): Promise<void> {
  await site.keepTime();
  await site.open(`/device/${edgeId}/settings/${screen}`, 'admin@example.com');
}

/**
 * Overrides just the listed channels of one Edge. After a freeze, its number and german still give
 * the values from before the override, so texts for overridden channels have to be written out by
 * hand.
 */
const set = (site: Site, edgeId: string, values: Record<string, number | string | null>) =>
  site.peer('set', { edges: { [edgeId]: { values } } });

/** Holds the site's values as they are now. Gives a channel's number, and the same in German. */
async function freeze(site: Site, edgeId: string) {
  // Sends the values back exactly as they were read. Both helpers close over this one snapshot, so
  // what they give does not follow later changes at the peer.
  const { values } = (await site.peer('get', {})).edges[edgeId];
  await site.peer('set', { edges: { [edgeId]: { values } } });
  const number = (address: string) => values[address] as number;
  // The divisor turns thousandths into units. Without decimals the locale's default of at most
  // three fraction digits holds: 231456 with divisor 1000 gives 231,456, with one decimal 231,5
  // and with none 231. Thousands get a dot, so 9200 becomes 9.200.
  const german = (address: string, divisor = 1, decimals?: number) =>
    (number(address) / divisor).toLocaleString('de', { minimumFractionDigits: decimals, maximumFractionDigits: decimals });
  return { number, german };
}

/**
 * The name matches as a part of the row's text and regardless of case, so several rows can be
 * found. Callers that need a single one pass a longer name, take the first or narrow the card.
 */
const row = (within: Page | Locator, name: string) => within.locator('dl > div').filter({ hasText: name });
/**
 * Takes the first matching row but all of its figures. Compared with a list, their number and
 * order must fit as well; compared with a plain string, the row must hold exactly one figure.
 */
const figures = (within: Page | Locator, name: string) => row(within, name).first().locator('b');
/**
 * A logged frame is JSON text in which the real request is wrapped as the payload of an outer one,
 * hence params twice.
 */
const paramsOf = ({ text }: { text: string }) => JSON.parse(text).params.payload.params;

/**
 * Looks at the latest subscription alone, taking it as the full set of channels the page wants
 * now. The list is also empty when nothing was subscribed yet, so an empty result says more once
 * figures have been seen.
 */
async function subscribed(site: Site, pattern: RegExp): Promise<string[]> {
  const last = (await site.log({ dir: 'in', method: 'subscribeChannels' })).at(-1);
  return last ? paramsOf(last).channels.filter((address: string) => pattern.test(address)) : [];
}

/**
 * Counts the enabled selects only, so an index can mean another select once one is enabled or
 * disabled. Waiting until the popover is gone keeps it from covering the next click.
 */
async function pick(page: Page, select: number, option: string): Promise<void> {
  await page.locator('ion-select:not(.select-disabled)').nth(select).click();
  await page.getByRole('radio', { name: option }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
}

test.describe('the Brana assistant', () => {
  test('shows the figures of the site, none without a connection, and releases them when it is left', async ({ page, site }) => {
    const { number, german } = await freeze(site, 'edge60');
    await open(site, 'edge60', 'branaServiceAssistant');
    const spread = number('battery0/MaxCellVoltage') - number('battery0/MinCellVoltage');
    // Each entry is a card's title, a part of a row's name, and then all the figures of that row
    // in order. The name 'differenz' is enough because rows are found by a part of their text.
    for (const [title, name, ...texts] of [
      ['Batterie', 'Ladezustand', `${number('ess0/Soc')} %`],
      ['Batterie', 'Gesamtspannung', `${number('battery0/Voltage')} V`],
      ['Batterie', 'Status', 'running'],
      [
        'meter0 (Grid-Meter)',
        'Phase L2',
        `${german('meter0/VoltageL2', 1000)} V`,
        `${german('meter0/CurrentL2', 1000)} A`,
        `${german('meter0/ActivePowerL2')} W`,
      ],
      [
        'MPP-Tracker',
        'Westdach',
        `${german('charger1/Voltage', 1000, 0)} V`,
        `${german('charger1/Current', 1000, 1)} A`,
        `${german('charger1/ActualPower')} W`,
      ],
      ['ess0', 'Be- & Entladeleistung', `${german('ess0/DcDischargePower')} W`],
      ['ess0', 'Leistungsfreigaben', '-9200 | 9200'],
      ['Wechselrichter (batteryInverter0)', 'DSP-Betaversion', '0'],
      ['Wechselrichter (batteryInverter0)', 'Rundsteuerempfänger', '100 %'],
      ['Zellspannungen', 'Minimale', `${german('battery0/MinCellVoltage')} mV`],
      ['Zellspannungen', 'differenz', `${spread} mV`],
    ]) {
      await expect(figures(card(page, title), name)).toHaveText(texts);
    }

    // Refusing new connections together with the drop keeps the page from reconnecting before the
    // dash is seen. The dash shows that old figures are not left standing.
    await site.peer('connection', { accept: false, drop: 'rst' });
    await expect(figures(page, 'Gesamtspannung')).toHaveText('-');
    await site.peer('connection', { accept: true });
    await expect(figures(page, 'Gesamtspannung')).toHaveText(`${number('battery0/Voltage')} V`);

    // Nobody tells that the site has gone.
    await site.peer('set', { edges: { edge60: { record: { isOnline: false } } } });
    // With the connection still up, the page has to notice the silence by itself, so its clock is
    // moved on 25 seconds. For the return no such step is made.
    await page.clock.fastForward(25_000);
    await expect(page.getByText('Qimo ist offline')).toBeVisible();
    await expect(figures(page, 'Gesamtspannung')).toHaveText('-');
    await site.peer('set', { edges: { edge60: { record: { isOnline: true } } } });
    await expect(figures(page, 'Gesamtspannung')).toHaveText(`${number('battery0/Voltage')} V`);

    await goBack(page);
    await expect.poll(() => subscribed(site, /^(battery|meter|charger|ess)/)).toEqual([]);
  });

  test('leads to the weak cell, and back to the whole battery', async ({ page, site }) => {
    await open(site, 'edge60', 'branaServiceAssistant');
    const chart = new ChartReader(page);
    await expect(chart.legend).toHaveCount(7);
    // The first point of the lowest-voltage series serves as the fingerprint by which the weak
    // cell is found further down.
    const [lowest] = (await chart.values('Minimale'))!;
    expect(await chart.values('Obergrenze')).toEqual(Array(288).fill(3.65));

    await pick(page, 0, 'Tower1');
    await pick(page, 1, 'Module3 - MOD000000000000004700204');
    await expect(chart.legend).toHaveCount(19);
    // Of the 19 series the first 14 are the cells; the rest would disturb the search for the cell
    // whose first value equals the lowest one. Expecting a list with one label also proves that no
    // second cell shares that value.
    const cells = (await chart.read()).datasets.slice(0, 14);
    expect(cells.filter(({ values }) => values[0] === lowest).map(({ label }) => label)).toEqual(['Cell008Voltage']);
    await expect.poll(() => subscribed(site, /SerialNumber/)).toEqual([]);

    await pick(page, 0, 'Tower0');
    // Changing the tower keeps the chosen module, but its label must now carry the serial number
    // from the other tower: it ends in 104 instead of 204.
    await expect(page.locator('ion-select').last().locator('.select-text')).toHaveText('Module3 - MOD000000000000004700104');
    // Polled because the old series stays readable until the new answer arrives. The margin of
    // 0.05 tells this tower's cell 8 from the weak one.
    await expect.poll(async () => (await chart.values('Cell008'))?.[0]).toBeGreaterThan(lowest! + 0.05);

    await pick(page, 0, 'Gesamt');
    // With only the tower set back, the chart still shows the 19 series of the module; the 7 of
    // the whole battery return after the second select.
    await expect(chart.legend).toHaveCount(19);
    await pick(page, 1, 'Gesamt');
    await expect(chart.legend).toHaveCount(7);
    // Half a choice has asked for nothing.
    expect(await site.log({ dir: 'in', method: 'queryHistoricTimeseriesData' })).toHaveLength(4);
  });
});

test.describe('the Gravor assistant', () => {
  test('shows each battery, and follows the chosen one', async ({ page, site }) => {
    const { number, german } = await freeze(site, 'edge62');
    // Has to follow the freeze, which would otherwise be the later word on these channels. The two
    // values give the spread expected below: 3712 - 3640 = 72 mV.
    await set(site, 'edge62', { 'battery1/MinCellVoltage': 3_640, 'battery1/MaxCellVoltage': 3_712 });
    await site.peer('set', { users: { 'admin@example.com': { language: 'EN' } } });
    await open(site, 'edge62', 'gravorLAssistant');
    await expect(figures(page, 'Strang 2')).toHaveText([
      `${number('ess1/Soc')} %`,
      `${number('battery1/Voltage')} V`,
      '72 mV',
      ...['PackShunt', 'MaxCell', 'MinCell'].map(place => `${number(`battery1/${place}Temperature`)} °C`),
      '2.0.14',
      'running',
    ]);
    await expect(figures(page, 'Wechselrichter 2')).toHaveText(['V5.56', 'grid_connected', 'running']);
    // The user's language is English here, and this figure follows it with a comma for thousands.
    // The cell voltages keep the German form, so 3.640 mV below means 3640.
    await expect(figures(page, 'Water Inlet Pressure')).toHaveText('1,150.0 mbar');
    await expect(figures(page, 'Minimale Zellspannung')).toHaveText(`${german('battery0/MinCellVoltage')} mV`);

    const chart = new ChartReader(page);
    await expect(chart.legend).toHaveCount(5);
    // Takes the first point of each of the first three series: minimum, maximum and spread.
    const [[lowest], [highest], [spread]] = (await chart.read()).datasets.map(({ values }) => values as number[]);
    expect(lowest).toBeGreaterThan(3.338);
    // Compared to six decimals, since subtracting floating-point numbers need not give the exact
    // spread.
    expect(spread).toBeCloseTo(highest - lowest, 6);

    await pick(page, 0, 'battery1');
    await expect(figures(page, 'Minimale Zellspannung')).toHaveText('3.640 mV');
    await expect(row(page, 'Maximale Zellspannungsdifferenz').locator('.stop')).toHaveText('72 mV');
    // The first query belongs to the view on opening, the second to the choice of battery1. It
    // must ask for that battery's two channels and nothing else.
    const queries = await site.log({ dir: 'in', method: 'queryHistoricTimeseriesData', count: 2, waitMs: 10_000 });
    expect(paramsOf(queries[1]).channels).toEqual(['battery1/MinCellVoltage', 'battery1/MaxCellVoltage']);

    await page.locator('ax-pickdate .period').click();
    await page.getByRole('button', { name: 'Week' }).click();
    // The week has one point per hour, 7 * 24 = 168, and the limit must be drawn through all of
    // them. Polling bridges the time until the day's series is replaced.
    await expect.poll(() => chart.values('Obergrenze')).toEqual(Array(7 * 24).fill(4.109));
  });

  test('reads the firmware of an older Edge, also behind a battery that tells none', async ({ page, site }) => {
    // Disabling the first battery before the page opens leaves a gap in front of the second. The
    // version must stay in row 2 and not move up to row 1.
    await site.peer('set', { edges: { edge63: { config: { components: { battery0: { properties: { enabled: false } } } } } } });
    await open(site, 'edge63', 'gravorLAssistant');
    await expect(row(page, 'Strang 2')).toContainText('FW: 2.0.9');
    await expect(row(page, 'Strang 1')).not.toContainText('FW');
  });
});

test('the power assistant gets its values when a site that was away returns, with the controllers in the order of the scheduler', async ({
  page,
  site,
}) => {
  const { german } = await freeze(site, 'edge60');
  await site.peer('set', { edges: { edge60: { record: { isOnline: false } } } });
  await open(site, 'edge60', 'powerAssistant');
  await expect(page.locator('ax-offline')).toBeVisible();
  // The site may return only after the page has subscribed to the Edges; otherwise the page could
  // load it as online from the start, and the return would go untested.
  await site.log({ dir: 'in', method: 'subscribeEdges', count: 1, waitMs: 5000 });
  await site.peer('set', { edges: { edge60: { record: { isOnline: true } } } });
  // A list compares the order too: storage, battery and inverter come first, then the controllers.
  await expect(card(page, 'Speichersystem').locator('h3 small')).toHaveText([
    ...['ess0', 'battery0', 'batteryInverter0', 'ctrlFixActivePower0', 'ctrlEmergencyCapacityReserve0', 'ctrlGridOptimizedCharge0'],
    ...['ctrlEssSurplusFeedToGrid0', 'ctrlEssTimeOfUseTariff0', 'ctrlBalancing0'],
  ]);
  // The open address matches each row of battery0, whereas the full addresses in brackets below
  // single out one channel, so that a longer name with the same beginning does not match.
  await expect(row(page, '(battery0/')).toHaveCount(20);
  for (const [name, text] of [
    ['> Allowed Charge Power (ess0/AllowedChargePower)', '-9.200 W'],
    ['(ess0/ActivePower)', `${german('ess0/ActivePower')} W`],
    ['(battery0/BpChargeMaxVoltage)', `${german('battery0/BpChargeMaxVoltage')} A`],
    ['(ctrlFixActivePower0/_PropertyMode)', 'Aus'],
    ['(ctrlBalancing0/_PropertyEnabled)', 'Enabled'],
  ]) {
    await expect(figures(page, name)).toHaveText(text);
  }
  await expect(card(page, 'Not-implemented Controllers').locator('b')).toHaveText(['ctrlIoFixDigitalOutput0']);
});

test('a site without battery, inverter and scheduler breaks no assistant, and what is missing is not 0', async ({ page, site }) => {
  await open(site, 'edge64', 'powerAssistant');
  await expect(figures(page, 'Max Apparent Power')).toHaveText('5.000 W');
  await expect(page.locator('h3 small')).toHaveText(['ess0']);

  await site.visit('/device/edge64/settings/branaServiceAssistant');
  await expect(figures(card(page, 'ess0'), 'Status')).toHaveText('started');
  // The filled list checks two things at once: there are ten figures, and each is a dash, not a 0.
  await expect(card(page, 'Batterie').locator('b')).toHaveText(Array(10).fill('-'));
  await expect(card(page, 'meter2 (Notstromverbraucher)').locator('b')).toHaveText(Array(9).fill('-'));
  // Joining both locators with or lets a single count of 0 rule out the row as well as the
  // selects.
  await expect(row(page, 'Kategorie').or(page.locator('ion-select'))).toHaveCount(0);

  await site.visit('/device/edge64/settings/gravorLAssistant');
  await expect(figures(page, 'Leistungsfreigaben')).toHaveText('-5000 | 5000');
  await expect(card(page, 'Cooling Unit').locator('b')).toHaveText(['', '-', '-', '-', '-', '-']);
  await expect(card(page, 'Zellspannungen')).toHaveCount(0);

  await site.visit('/device/edge64/settings/serviceAssistant');
  await expect(page.getByText('Nichts gefunden')).toBeVisible();
});

test.describe('the Soltaro dashboards', () => {
  // Finds the action in every open dashboard. With two batteries open a title can match twice, so
  // a test then takes the first or expects both.
  const action = (page: Page, title: string) => page.locator('ax-battery-action', { hasText: title });
  const writes = async (site: Site, count: number) =>
    (await site.log({ dir: 'in', method: 'setChannelValue', count, waitMs: 10_000 })).map(paramsOf);

  // The older Edge sends its channels with the configuration.
  for (const edgeId of ['edge61', 'edge65']) {
    // The dashboard of battery0 is open from the start, so one click puts battery1 beside it. The
    // table further down holds, for each dashboard, the number of rows with figures, of actions,
    // of chart lines and of notes on reduced tasks.
    test(`read both versions side by side on ${edgeId}`, async ({ page, site }) => {
      const { number } = await freeze(site, edgeId);
      await open(site, edgeId, 'serviceAssistant');
      await page.getByRole('button', { name: 'Rack Lager (battery1)' }).click();
      const [b, c] = [0, 1].map(index => page.locator('ax-battery-dashboard').nth(index));
      await expect(figures(b, 'Minimale Zellspannung')).toHaveText([
        `${number('battery0/MinCellVoltage')} mV`,
        `(${number('battery0/Cluster1MinCellVoltageId')} - id)`,
      ]);
      await expect(figures(c, 'Minimale Zellspannung Lvl. 1')).toHaveText(['2800 mV', '(2850 mV)']);
      for (const [dashboard, rows, actions, lines, reduces] of [
        [b, 17, 20, 6, 0],
        [c, 21, 26, 10, 1],
      ] as const) {
        await expect(dashboard.locator('dl > div:has(b)')).toHaveCount(rows);
        await expect(dashboard.locator('ax-battery-action')).toHaveCount(actions);
        await expect(new ChartReader(dashboard).legend).toHaveCount(lines);
        await expect(dashboard.getByText('Reduce Tasks ist')).toHaveCount(reduces);
      }
      // Two texts need two elements in this order: the first dashboard says that the action is not
      // available yet, the second shows its state.
      await expect(action(page, 'Sleep(0x201D)')).toContainText(['noch nicht verfügbar', '0 (State is not set)']);
      await expect(action(page, 'BmsContactorControl(0x2010)')).toContainText('3 (On grid)');
      await expect(action(page, 'SetEmsAddress').locator('.line')).toHaveText([/^Value/]);
      await expect(action(page, 'SetSoc').first().locator('.line')).toHaveText([/^Set value/]);

      await page.getByRole('button', { name: 'Rack Halle' }).click();
      // A second click on an open battery closes its dashboard, and its channels must leave the
      // subscription while those of battery1 stay.
      await expect.poll(() => subscribed(site, /^battery.\/Soc/)).toEqual(['battery1/Soc']);
    });
  }

  test('write a value as it is typed, and null ten seconds later, also after the screen was left', async ({ page, site }) => {
    await open(site, 'edge61', 'serviceAssistant');
    const threshold = action(page, 'StopParameterCellUnderVoltageProtection');
    const refusing = action(page, 'VoltageLowProtection');
    // The peer refuses this value. The text must stay in the field, and no null may follow, since
    // nothing was set.
    await refusing.getByRole('textbox').fill('500000');
    await page.keyboard.press('Enter');
    await toast(page, 'Error setting battery0/VoltageLowProtection to [500000]');
    await expect(refusing.getByRole('textbox')).toHaveValue('500000');

    await threshold.getByRole('textbox').fill('2500');
    // Toggled but not yet sent: writing the threshold in between must neither send this switch nor
    // reset it.
    await action(page, 'SystemReset').locator('ion-toggle').click();
    await threshold.getByRole('button').click();
    await toast(page, 'Successfully set battery0/StopParameterCellUnderVoltageProtection to [2500]');
    await expect(threshold).toContainText('2500 mV');
    await action(page, 'SystemReset').getByRole('button').click();
    await toast(page, 'Successfully set battery0/SystemReset to [true]');
    await goBack(page);
    await expect.poll(() => subscribed(site, /^battery/)).toEqual([]);

    await page.clock.fastForward(10_000);
    // Five messages: the refused write alone, and two accepted writes with a null each. Text
    // fields send strings, the toggle a boolean. The screen was left before the nulls were due, so
    // they cannot depend on it being open.
    const written = await writes(site, 5);
    const valuesOf = (id: string) =>
      written.filter(({ componentId, channelId }) => `${componentId}/${channelId}` === `battery0/${id}`).map(({ value }) => value);
    expect(['VoltageLowProtection', 'StopParameterCellUnderVoltageProtection', 'SystemReset'].map(valuesOf)).toEqual([
      ['500000'],
      ['2500', null],
      [true, null],
    ]);
  });

  test('stay open through a lost connection, hold a value for the whole ten seconds, and tell of a null that is refused', async ({
    page,
    site,
  }) => {
    await open(site, 'edge61', 'serviceAssistant');
    await page.getByRole('button', { name: 'Rack Halle' }).click();
    await page.getByRole('button', { name: 'Rack Lager' }).click();
    // Typed before the connection drops and sent only after the reconnect, so the 80 arriving
    // later shows that the screen and its input survived.
    await action(page, 'SetSoc').getByRole('textbox').fill('80');
    await site.peer('connection', { drop: 'rst' });
    await reconnected(site);
    await expect(figures(page, 'Minimale Zellspannung Lvl. 1').first()).toHaveText('2800 mV');

    // The clock can only be paused at a time still ahead of the page, hence the three seconds.
    // From then on it moves just by the runFor steps, however long the clicks take.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 3_000));
    await action(page, 'SetSoc').getByRole('textbox').press('Enter');
    await toast(page, 'Successfully set battery1/SetSoc to [80]');
    await page.clock.runFor(5_000);
    await action(page, 'SetSoc').getByRole('textbox').fill('81');
    await page.keyboard.press('Enter');
    await toast(page, 'Successfully set battery1/SetSoc to [81]');
    // The 80 was sent at 0 s and the 81 at 5 s; now it is 14.9 s. A null for the first write would
    // have been due at 10 s, so its absence below shows that the second write started the ten
    // seconds anew.
    await page.clock.runFor(9_900);
    // Whatever was sent before this has arrived with it.
    await action(page, 'VoltageLowProtection').getByRole('textbox').press('Enter');
    await toast(page, 'Eingabe ungültig');
    await action(page, 'VoltageLowProtection').getByRole('textbox').fill('2.700');
    await page.keyboard.press('Enter');
    expect((await writes(site, 3)).map(({ value }) => value)).toEqual(['80', '81', '2700']);
    // Must be in place before the clock resumes, because the null is due a tenth of a second later
    // and is meant to meet this refusal.
    await site.peer('fault', { id: 'busy', on: { method: 'setChannelValue' }, error: { code: 1, message: 'Busy' } });
    await page.clock.resume();
    await toast(page, 'Error setting battery1/SetSoc to [null]');
  });

  test('send the null also after a write whose answer was lost, but not after one that never reached the site', async ({ page, site }) => {
    await open(site, 'edge61', 'serviceAssistant');
    const on = { method: 'setChannelValue' };
    await site.peer('fault', { id: 'away', on, times: 1, error: { code: 3000, message: 'Edge is not connected' } });
    await action(page, 'EmsCommunicationTimeout').getByRole('textbox').fill('60');
    await page.keyboard.press('Enter');
    await toast(page, 'Error setting battery0/EmsCommunicationTimeout');

    // Here the request reaches the peer and only the answer is lost with the connection. The page
    // cannot know whether the value was set, so the null has to follow.
    await site.peer('fault', { id: 'lost', on, times: 1, drop: 'rst' });
    // However long the new login takes, it is done within the ten seconds.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 3_000));
    await action(page, 'SystemReset').getByRole('button').press('Enter');
    await toast(page, 'Verbindung unterbrochen');
    const [{ seq }] = await site.log({ dir: 'in', method: 'setChannelValue' });
    // Each round moves the paused clock by half a second so that the page's reconnect timers can
    // run. Asking for entries after the write leaves out the subscription of the first login.
    await expect
      .poll(() => page.clock.fastForward(500).then(() => site.log({ dir: 'in', method: 'subscribeEdges', after: seq })))
      .not.toEqual([]);
    await page.clock.fastForward(10_000);
    // The write answered with 'Edge is not connected' stands alone. The switch was not touched, so
    // its button sends false, followed by the null.
    expect((await writes(site, 3)).map(({ channelId, value }) => [channelId, value])).toEqual([
      ['EmsCommunicationTimeout', '60'],
      ['SystemReset', false],
      ['SystemReset', null],
    ]);
  });

  test('say why nothing can be read when the channels are refused', async ({ page, site }) => {
    await site.peer('fault', {
      id: 'refused',
      on: { method: 'getChannelsOfComponent' },
      error: { code: 1, message: 'Component not found' },
    });
    await open(site, 'edge61', 'serviceAssistant');
    await expect(page.getByRole('alert').first()).toContainText('Component not found');
    // Whether they are there, nobody knows.
    await expect(page.getByText('nicht in battery0 vorhanden')).toHaveCount(0);
    // Without a known list of channels no input is offered, so nothing can be written either.
    await expect(page.getByRole('textbox')).toHaveCount(0);
    // The same id with times 0 switches the fault off, so that the retry can succeed.
    await site.peer('fault', { id: 'refused', times: 0 });
    await page.getByRole('button', { name: 'Erneut versuchen' }).first().click();
    // The values are not frozen in this test, so only the form of the figure is checked.
    await expect(figures(page, 'Ladezustand').first()).toHaveText(/\d %/);
  });
});
