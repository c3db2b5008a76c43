// Whole commissionings, held against what the site and the Backend have afterwards; and what can go wrong from the configuration on.
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { Installer } from './installer.ts';
import { expect, type Site, test } from './site.ts';

// In Berlin it is the 6th already.
test.use({ at: '2025-03-05T23:30:00Z', reducedMotion: 'reduce' });
test.beforeEach(({ site }) => site.keepTime());

/**
 * The error that the refusing faults in these tests answer with.
 */
const REFUSAL = { code: 1, message: 'Abgelehnt' };
/**
 * The line break and the four spaces belong to the value that goes into systemId; tidying them up
 * would make it another id.
 */
const MAXIL_30_WITH_EMERGENCY_POWER = 'Netztrennstelle \n    (Maxil 30 mit Notstromversorgung)';

/**
 * Names just the parts of a submitted protocol that the checks read. The JSON is not verified
 * against it.
 */
interface Protocol {
  items: { category: string; name: string; value?: string }[];
  lots: { category: string; name: string; serialNumber: string }[];
}

/**
 * A snapshot of one site at the time of the call. Whoever changes something afterwards has to
 * fetch it again.
 */
async function siteHolds(site: Site, edgeId: string) {
  const { config, apps, host } = (await site.peer('get', {})).edges[edgeId];
  return { components: config.components, apps, host };
}

/**
 * Reads the protocols from the log of incoming requests, in the order they arrived. It therefore
 * shows how often one was submitted as well as what it said.
 */
async function protocolsOf(site: Site): Promise<Protocol[]> {
  return (await site.log({ dir: 'in', method: 'submitSetupProtocol' })).map(({ text }) => JSON.parse(text).params.protocol);
}

/**
 * Turns an item into one line of text, so that a failed comparison is easy to read. An item
 * without a value would end in "undefined".
 */
const linesOf = ({ items }: Protocol) => items.map(({ name, value }) => `${name} = ${value}`);
const lotsOf = ({ lots }: Protocol) => lots.map(({ category, name, serialNumber }) => `${category}, ${name}: ${serialNumber}`);

/** Goes on with a commissioning whose questions are answered, at the step with this number. */
async function resume(page: Page, site: Site, edgeId: string, ibn: object, viewIndex: number): Promise<Installer> {
  const customer = { lastName: 'Sommer', country: 'de' };
  // The answers of the test come last and so replace the usual ones of the same name, as a whole
  // and not field by field.
  const answers = { customer, location: { isEqualToCustomerData: true }, energyFlowMeter: { meter: 'SMART_METER' }, ...ibn };
  await site.peer('set', { users: { 'installer@example.com': { edges: { [edgeId]: 'installer' } } } });
  // Runs on every load of the page, reloads included. It fills the storage only when that is
  // empty; otherwise a reload would throw away what the page has stored since and put the first
  // answers back.
  await page.addInitScript(stored => sessionStorage.length || Object.assign(sessionStorage, stored), {
    edge: JSON.stringify({ id: edgeId }),
    ibn: JSON.stringify(answers),
    viewIndex: String(viewIndex),
    emsBoxSerialNumber: 'KEF123456789',
  });
  await site.open('/overview/installation', 'installer@example.com');
  return new Installer(page, site);
}

const BRANA_30 = { systemId: 'Tirvane Brana 30' };
const MAXIL_50 = { systemId: 'Tirvane Maxil 50 Balancing' };
/** What the usual answers bring onto a site. */
const USUAL_PROPERTIES = {
  SAFETY_COUNTRY: 'GERMANY',
  FEED_IN_SETTING: 'QU_ENABLE_CURVE',
  FEED_IN_TYPE: 'NO_LIMITATION',
  GRID_METER_CATEGORY: 'SMART_METER',
  HAS_EMERGENCY_RESERVE: true,
  HAS_ESS_LIMITER_14A: true,
};
/**
 * Numbers of the steps for the Brana 15, 20 and 30 with the usual answers. Other systems have
 * another number of steps, so their tests pass 11, 13 or 14 for the same configuration step.
 */
const [EXECUTE, SERIAL_NUMBERS, COMPLETION] = [15, 16, 17];

test('a Brana 30 with five towers, from the add button to the PDF and the live view', async ({ page, site }) => {
  // Triples the time limit, since the whole path is walked in one test.
  test.slow();
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim('TURM-TURM-TURM-TURM');
  await installer.chooseProduct('Tirvane Brana', 'Tirvane Brana 30');
  await installer.people();
  await installer.enterTwice();
  await installer.at('configuration-emergency-reserve');
  await installer.tick('Notstromreserve aktivieren');
  await installer.next();
  await installer.select('Zähler', '.*ohne Stromwandler');
  await installer.type('Wandlerverhältnis', '400');
  await installer.next();
  await installer.select('Wert', '63 A');
  await installer.next();
  // MPPT 2 stays out on purpose. The next step then has two fields for a name, and the one with
  // index 1 belongs to MPPT 3, which is why "Scheune" is expected as ALIAS_MPPT_3 and on charger2.
  await installer.tick('MPPT 1');
  await installer.tick('MPPT 3');
  await installer.tick('kontrolliert');
  await installer.next();
  await installer.type('Bezeichnung', 'Süddach');
  await installer.type('Installierte Leistung', '8200');
  await installer.type('Bezeichnung', 'Scheune', 1);
  await installer.next();
  // No maximum is typed here, so the 9200 W expected below do not come from an entry of this test.
  await installer.select('Auswahl', 'Dynamische');
  await installer.next();
  await installer.confirmSummary();

  // Accepts 2:00 down to 1:40, as some seconds may pass before the timer is looked at.
  await expect(page.getByRole('timer')).toHaveText(/^(2:00|1:[45]\d)$/);
  await installer.sitOut();
  // An empty list would pass this too; the name "Scheune" in the next check shows that the
  // components are there.
  await expect(page.locator('.components > li:not(.done)')).toHaveCount(0);
  await expect(page.locator('.components')).toContainText('Scheune');
  await installer.next();

  await installer.type('Parallel Box', '000000002');
  // Gives the numbers 000000003 to 000000005. With the parallel box these are four boxes for the
  // towers two to five.
  for (const nth of [0, 1, 2]) {
    await installer.field('Extension Box', nth).fill(`00000000${nth + 3}`);
  }
  await installer.next();
  // Waits for the good outcome before the site and its log are read, as these reads do not wait
  // themselves.
  await expect(installer.step.locator('.badge.good')).toBeVisible();

  const { apps, components } = await siteHolds(site, 'edge81');
  expect(apps).toMatchObject([{ appId: 'App.TIRVANE.Brana.30', alias: 'Tirvane Brana 30' }]);
  // Compares the complete set, unlike the looser check above it. An additional property, such as a
  // name for the unused MPPT 2, would fail.
  expect(apps[0].properties).toEqual({
    SAFETY_COUNTRY: 'GERMANY',
    MAX_FEED_IN_POWER: 9200,
    FEED_IN_SETTING: 'QU_ENABLE_CURVE',
    HAS_EMERGENCY_RESERVE: true,
    EMERGENCY_RESERVE_ENABLED: true,
    EMERGENCY_RESERVE_SOC: 20,
    HAS_ESS_LIMITER_14A: true,
    NA_PROTECTION_ENABLED: false,
    FEED_IN_TYPE: 'DYNAMIC_LIMITATION',
    GRID_METER_CATEGORY: 'COMMERCIAL_METER',
    CT_RATIO_FIRST: 400,
    HAS_MPPT_1: true,
    ALIAS_MPPT_1: 'Süddach',
    HAS_MPPT_2: false,
    HAS_MPPT_3: true,
    ALIAS_MPPT_3: 'Scheune',
  });
  expect(components).toMatchObject({ charger2: { alias: 'Scheune' }, scheduler0: { properties: { 'controllers.ids': [] } } });
  expect(await site.log({ dir: 'in', method: 'createComponentConfig' })).toHaveLength(1);

  const [protocol, ...others] = await protocolsOf(site);
  // One submission and no more: a protocol sent twice would turn up in the rest.
  expect(others).toEqual([]);
  expect(protocol).toMatchObject({ qimo: { id: 'edge81' }, customer: { lastname: 'Sommer', address: { zip: '94469', country: 'de' } } });
  expect(linesOf(protocol)).toEqual(
    expect.arrayContaining([
      'Maximale Einspeiseleistung [W] = 9200',
      'Wert [A] = 63',
      'Notstromreserve [%] = 20',
      'MPPT 1: Leistung [Wp] = 8200',
      'MPPT 3: Bezeichnung = Scheune',
    ]),
  );
  // The empty first entry keeps the index at tower minus one. Tower 2 finds the parallel box at
  // index 1 and tower 3 the extension box 000000003 at index 2; tower 1 takes the two system lines
  // instead.
  const boxes = ['', 'Parallel Box Seriennummer: KBP000000002', ...[3, 4, 5].map(n => `Extension Box Seriennummer: KBE00000000${n}`)];
  const system = ['Wechselrichter Seriennummer: 9010KETU04700100', 'EMS-Box (Qimo-Box) Seriennummer: KEF123456781'];
  // Checks number and order of the lots. Tower 1 has 2 + 1 + 6 = 9 lines and the four others 1 + 1
  // + 6 = 8, together 41.
  expect(lotsOf(protocol)).toEqual(
    [1, 2, 3, 4, 5].flatMap(tower =>
      [
        ...(tower === 1 ? system : [boxes[tower - 1]]),
        `BMS-Box & Sockel Seriennummer: BMS000000000000004700${tower}00`,
        ...[1, 2, 3, 4, 5, 6].map(module => `Batteriemodul ${module} Seriennummer: MOD000000000000004700${tower}0${module}`),
      ].map(lot => `Batterieturm ${tower}, ${lot}`),
    ),
  );

  await expectPdf(page, installer, 'edge81');
  await installer.press('Zum Online-Monitoring');
  await expect(page).toHaveURL(/device\/edge81\/live/);
  await expect(page.locator('ax-storage-card .percent')).toContainText(/\d+\s%/);
  await expect(page.getByText('Scheune').filter({ visible: true }).first()).toBeVisible();
});

async function expectPdf(page: Page, installer: Installer, edgeId: string): Promise<void> {
  // Listens before the button is pressed, because a quick download could otherwise start
  // unnoticed. The promise is awaited after the press.
  const saved = page.waitForEvent('download');
  await installer.press('herunterladen');
  const download = await saved;
  // The clock of the test stands at 23:30 UTC on the 5th, which is 00:30 on the 6th in Berlin. A
  // name built from the UTC date would fail here.
  expect(download.suggestedFilename()).toBe(`IBN-${edgeId}-06.03.2025.pdf`);
  // Latin-1 turns each byte into one character, so the binary file can be searched as text. The s
  // flag lets the dot run across line breaks, from the header to the id of the site.
  expect(await readFile(await download.path(), 'latin1')).toMatch(new RegExp(`^%PDF.*${edgeId}-\\d`, 's'));
}

test('a Maxil 30 with a grid-disconnection point, from the add button to the PDF', async ({ page, site }) => {
  test.slow();
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim('MX30-MX30-MX30-MX30');
  await installer.chooseProduct('Tirvane Maxil', 'Tirvane Maxil 30', /Netztrennstelle/);
  await installer.people('Österreich');
  await installer.next();
  await installer.type('Wert', '100');
  await installer.select('Zählertyp', 'SOCOMEC');
  await installer.next();
  await installer.next();
  await installer.select('Auswahl', 'Dynamische');
  await installer.type('Maximale Einspeiseleistung', '21000');
  await installer.next();
  await installer.confirmSummary();

  await expect(page.locator('ax-doing')).toHaveText('1 von 15 Komponenten sind eingerichtet.');
  await installer.sitOut();
  await expect(page.locator('.components > li.done')).toHaveCount(15);
  await installer.next();
  await installer.type('Netztrennstelle', '0815');
  // Those of the second string are still there when it comes back.
  for (const strings of ['1', '2']) {
    await installer.type('Anzahl der Strings', strings);
    await installer.press('Weiter');
    // One string shows one tower and two show two, which proves that the number has been taken
    // over before the fields of the second string are filled.
    await expect(installer.step.locator('.tower')).toHaveCount(Number(strings));
  }
  await installer.field('BMS Box Submaster').fill('1234567890');
  // Index 1 is the second string. The digits are those of its module 9, so the step has to refuse
  // the pair and name both; the correction to 04700208 makes them differ.
  await installer.field('Batteriemodul 8', 1).fill('04700209');
  await installer.press('Weiter');
  await expect(page.getByText('bei: Batteriemodul 8, Batteriemodul 9 (Batteriestring 2)')).toBeVisible();
  await installer.field('Batteriemodul 8', 1).fill('04700208');
  await installer.next();
  await expectPdf(page, installer, 'edge83');
  // Visits the former step once more before the site is read, so the checks below also cover what
  // coming back leaves behind.
  await installer.back();
  await installer.next();

  const { components, host } = await siteHolds(site, 'edge83');
  const controllers = ['ctrlEmergencyCapacityReserve0', 'ctrlGridOptimizedCharge0', 'ctrlBalancing0'];
  const devices = 'modbus0 modbus3 io0 modbus4 modbus1 io1 offGridSwitch0 modbus2 meter0 battery0 batteryInverter0 ess0'.split(' ');
  // The keys keep the order in which the components came onto the site. The last 16 are the
  // scheduler, 12 devices and 3 controllers; what stood there before is left out. The 12 + 3 are
  // the 15 components counted on the page.
  expect(Object.keys(components).slice(-16)).toEqual(['scheduler0', ...devices, ...controllers]);
  expect(components).toMatchObject({
    scheduler0: { properties: { 'controllers.ids': controllers } },
    modbus0: { properties: { ip: '192.168.0.7', port: 20108 } },
    modbus1: { properties: { ip: '192.168.1.11' } },
    modbus4: { alias: 'WAGO-Bridge', properties: { ip: '192.168.1.50' } },
    io0: { properties: { 'modbus.id': 'modbus3' } },
    io1: { factoryId: 'IO.WAGO', properties: { 'modbus.id': 'modbus4', password: 'plix' } },
    meter0: { factoryId: 'Meter.Socomec.Threephase', properties: { type: 'GRID' } },
    batteryInverter0: { factoryId: 'Battery-Inverter.Sinexcel', properties: { countryCode: 'GERMANY', emergencyPower: 'ENABLE' } },
    ess0: { factoryId: 'Ess.Generic.OffGrid', properties: { startStop: 'START' } },
    ctrlEmergencyCapacityReserve0: { properties: { isReserveSocEnabled: false, reserveSoc: 20 } },
    ctrlGridOptimizedCharge0: { properties: { maximumSellToGridPower: 21000 } },
  });
  // Both addresses have to be on eth1, in this order, as the devices configured above lie in
  // 192.168.0 and 192.168.1.
  expect(JSON.stringify(host.interfaces['eth1'])).toMatch(/192\.168\.0\.9.*192\.168\.1\.49/);
  // The password of io1 goes to the site but must not stay in the storage of the browser.
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('plix');

  const [protocol] = await protocolsOf(site);
  // The site holds no reserve back.
  expect(linesOf(protocol).at(-1)).toBe('Notstromfunktion aktiviert? = Ja');
  expect(linesOf(protocol)).toEqual(expect.arrayContaining(['Zähler = SOCOMEC', 'Wert [A] = 100']));
  // The first string has inverter, disconnection point, BMS box and 9 modules, which fill
  // positions 0 to 11. The second has a BMS box and 9 modules, positions 12 to 21. The positions
  // picked below are the borders of these groups.
  expect(lotsOf(protocol)).toHaveLength(22);
  expect([0, 1, 2, 12, 21].map(position => lotsOf(protocol)[position])).toEqual([
    'Batteriestring 1, Wechselrichter Seriennummer: PWS000004700100',
    'Batteriestring 1, Netztrennstelle Seriennummer: 0815',
    'Batteriestring 1, BMS Box Master Seriennummer: WSDEM38220004700100',
    'Batteriestring 2, BMS Box Submaster Seriennummer: WSDESM38221234567890',
    'Batteriestring 2, Batteriemodul 9 Seriennummer: WSDE...04700209',
  ]);
});

test('a Maxil 92 with its checklist and second run, from the add button to the PDF', async ({ page, site }) => {
  test.slow();
  const installer = new Installer(page, site);
  await installer.begin();
  await installer.claim('MX92-MX92-MX92-MX92');
  await installer.chooseProduct('Tirvane Maxil', 'Tirvane Maxil');
  await installer.people();
  // Turns the dimming off, as the outcome shows: HAS_ESS_LIMITER_14A is expected as false and the
  // protocol says "Nein".
  await installer.tick('Dimmung');
  await installer.next();
  await installer.type('Wert', '250');
  await installer.next();
  await installer.select('Auswahl', 'Dynamische');
  await installer.type('Maximale Einspeiseleistung', '90000');
  await installer.next();
  await installer.choose(/4110/);
  await installer.next();
  await installer.confirmSummary();

  // This system takes longer: the timer may show 8:00 down to 7:40.
  await expect(page.getByRole('timer')).toHaveText(/^(8:00|7:[45]\d)$/);
  // Shared by the check during the first run and the one at the end. Between them BATTERY_TARGET
  // alone is expected to change, from START to AUTO.
  const properties = {
    SAFETY_COUNTRY: 'GERMANY',
    FEED_IN_TYPE: 'DYNAMIC_LIMITATION',
    MAX_FEED_IN_POWER: 90000,
    HAS_ESS_LIMITER_14A: false,
  };
  // Has to be read before the first run is sat out, while the target is still START.
  expect((await siteHolds(site, 'edge85')).apps).toMatchObject([
    { alias: 'maxil-92', properties: { ...properties, BATTERY_TARGET: 'START' } },
  ]);
  await installer.sitOut(60_000);
  // This press does not leave the step yet. It brings up the hint about the 15 minutes, and the
  // next one goes on.
  await installer.press('Weiter');
  await expect(page.getByText('etwa 15 Minuten')).toBeInViewport();
  await expect(installer.step.getByRole('button', { name: 'Weiter' })).toBeInViewport();
  await installer.next();
  await installer.type('Parallel Box', '000000001');
  await installer.field('Extension Box').fill('000000002');
  await expect(page.getByText('automatisch an')).toBeHidden();
  await installer.next();
  await installer.tickChecklist();
  // The second run, which follows the checklist. After it the app is expected with the target
  // AUTO.
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  await installer.next();
  await expectPdf(page, installer, 'edge85');
  // Nothing has changed: the inverter isn't set up again.
  await installer.back();
  await installer.next();

  const { apps, components } = await siteHolds(site, 'edge85');
  expect(apps).toMatchObject([{ appId: 'App.TIRVANE.Maxil.92', properties: { ...properties, BATTERY_TARGET: 'AUTO' } }]);
  expect(components['scheduler0'].properties['controllers.ids']).toEqual(['ctrlBalancing0']);
  const [protocol] = await protocolsOf(site);
  // These are the last two lines of the protocol, so an item added behind them would fail here.
  expect(linesOf(protocol).slice(-2)).toEqual(['Netzeinstellung = VDE-AR-N 4110', 'Dimmung nach §14a EnWG = Nein']);
  expect(lotsOf(protocol)).toHaveLength(36);
  expect(lotsOf(protocol)[19]).toBe('Batterieturm 2, Extension Box Seriennummer: KEE000000002');
});

test('a refused estimate, a refused app and a site that goes away are told, and the next try mends each', async ({ page, site }) => {
  await site.peer('fault', { id: 'estimate', on: { method: 'getEstimatedConfiguration' }, times: 1, error: REFUSAL });
  // Holds the refusal back until it is released. In between, the page can be checked while the
  // request is under way.
  await site.peer('fault', { id: 'app', on: { method: 'addAppInstance' }, times: 1, error: REFUSAL, hold: true });
  const installer = await resume(page, site, 'edge80', BRANA_30, EXECUTE);
  const trouble = installer.step.getByRole('alert');
  await expect(trouble).toHaveText(/Konfiguration der Komponenten ist nicht verfügbar/);

  await installer.press('Konfiguration starten');
  // Makes sure that the request has reached the site. Releasing earlier could leave nothing to
  // release.
  await site.log({ dir: 'in', method: 'addAppInstance', count: 1, waitMs: 10_000 });
  await expect(page.locator('ax-doing')).toHaveText('Das System wird eingerichtet.');
  await site.peer('release', { id: 'app' });
  await expect(trouble).toHaveText(/Nicht alle Komponenten/);
  await expect(page.getByRole('timer')).toBeVisible();
  // Lets the time of the run pass although the app was refused. The message has to outlast the end
  // of the timer, and no component may count as done.
  await page.clock.fastForward('02:00');
  await expect(page.locator('ax-doing')).toHaveCount(0);
  await expect(trouble).toHaveText(/Nicht alle Komponenten/);
  // Finds the entry by its text and goes up to the parent element, where the pictures of the state
  // are.
  const storage = page.locator('.components').getByText('Speichersystem').locator('..');
  await expect(storage.getByRole('img', { name: 'Fehler' })).toBeVisible();
  await expect(page.locator('.components > li.done')).toHaveCount(0);

  // This time the request is neither carried out nor answered, so the page has to notice the
  // silence by itself and say something other than on a refusal.
  await site.peer('fault', { id: 'silence', on: { method: 'addAppInstance' }, times: 1, answer: false, apply: false });
  await installer.press('Konfiguration starten');
  await expect(storage.getByRole('img', { name: 'Wird konfiguriert' })).toBeVisible();
  await installer.sitOut(60_000);
  await expect(trouble).toHaveText(/hat nicht geantwortet/);
  await expect(storage.getByRole('img', { name: 'Noch nicht konfiguriert' })).toHaveCount(2);

  // Puts the battery into a state that the function test objects to. The setup itself goes
  // through, so the message is a warning about the test.
  await site.peer('set', { edges: { edge80: { values: { 'battery0/State': 3 } } } });
  await installer.press('Konfiguration starten');
  await expect(page.getByRole('timer')).toBeVisible();
  await page.clock.fastForward('02:00');
  await expect(page.locator('ion-toast').filter({ hasText: /Funktionstests.*(abgeschlossen|beendet)/ })).toHaveClass(/warning/);
  await expect(trouble).toHaveText(/Funktionstest mit Fehlern/);
  // Takes the state back without another run. The message must disappear and the components must
  // turn to done from the live values alone.
  await site.peer('set', { edges: { edge80: { values: { 'battery0/State': null } } } });
  await expect(trouble).toBeHidden();
  await expect(page.locator('.components > li:not(.done)')).toHaveCount(0);
});

test('what is answered differently afterwards is written onto the site before the protocol can tell of it', async ({ page, site }) => {
  test.slow();
  // The second entry has neither name nor power, like an input that was not selected. It gets its
  // name further below.
  const pv = { dc: [{ isSelected: true, alias: 'Dach', value: 8000 }, { isSelected: false }] };
  const feedInLimitation = { feedInType: 'DYNAMIC_LIMITATION', maximumFeedInPower: 5000, feedInSetting: 'QU_ENABLE_CURVE' };
  const ibn = { systemId: 'Tirvane Brana 20', mppt: { mppt1: true, mppt2: false, connectionCheck: true }, pv, feedInLimitation };
  const installer = await resume(page, site, 'edge80', ibn, EXECUTE);
  const next = installer.step.getByRole('button', { name: 'Weiter' });
  await installer.sitOut();

  // Looking back demands nothing.
  await installer.back();
  await installer.back();
  // The stored 5000 is shown with the German thousands separator.
  await expect(installer.field('Maximale Einspeiseleistung')).toHaveValue('5.000');
  await installer.next();
  await installer.confirmSummary();
  // Nothing was changed on the way, so the step may be left without a new run.
  await expect(next).toBeEnabled();

  // The steps in the order in which they are met going backwards. Waiting for each one keeps a
  // press from landing on a step that is about to vanish.
  for (const tag of ['configuration-summary', 'protocol-feed-in-limitation', 'protocol-pv', 'configuration-mppt-selection']) {
    await installer.back();
    await installer.at(tag);
  }
  await installer.tick('MPPT 2');
  await installer.next();
  // Index 1 is the field of MPPT 2, as MPPT 1 is selected too and comes first.
  await installer.type('Bezeichnung', 'Garage', 1);
  await installer.next();
  await installer.type('Maximale Einspeiseleistung', '1234');
  await installer.next();
  await installer.confirmSummary();
  await expect(installer.step).toContainText('noch nicht mit Ihren Angaben konfiguriert');
  await expect(next).toBeDisabled();
  // The block must not live in the memory of the page alone: after a reload the new answers are
  // still there and still differ from the site.
  await page.reload();
  await expect(page.locator('.components')).toContainText('Garage');
  await expect(next).toBeDisabled();

  // The app exists by now, so the second run changes it instead of adding one. That is the request
  // to refuse.
  await site.peer('fault', { id: 'app', on: { method: 'updateAppInstance' }, times: 1, error: REFUSAL });
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  await expect(installer.step.getByRole('alert')).toHaveText(/Nicht alle Komponenten/);
  // The installer may go on, but no protocol tells of what failed.
  await installer.next();
  await installer.type('Parallel Box', '000000002');
  await installer.next();
  await expect(installer.step).toContainText('noch nicht mit Ihren Angaben konfiguriert');
  await expect(installer.step.getByRole('button', { name: 'Zum Online-Monitoring' })).toBeEnabled();
  // The installer has reached the last step, yet nothing may have been submitted, as the site
  // still differs from the answers.
  expect(await protocolsOf(site)).toEqual([]);
  await installer.press('Konfiguration');

  // This site accepts every setting, and keeps the limit as a text of its own.
  await site.peer('fault', { id: 'own form', on: { method: 'updateAppInstance' }, times: 1, hold: true });
  await installer.press('Konfiguration starten');
  // The change is already on the site while its answer is held back. This gap is what allows the
  // stored form to be replaced before the page hears of the success.
  await expect.poll(async () => (await siteHolds(site, 'edge80')).apps[0].properties).toMatchObject({ ALIAS_MPPT_2: 'Garage' });
  const [{ appId, alias, properties }] = (await siteHolds(site, 'edge80')).apps;
  // Keeps the other properties and turns the limit into the text "1234.0". The page has to take it
  // for the 1234 that was typed; otherwise the run would not end with everything done.
  await site.peer('set', { edges: { edge80: { apps: [{ appId, alias, properties: { ...properties, MAX_FEED_IN_POWER: '1234.0' } }] } } });
  await site.peer('release', { id: 'own form' });
  await installer.sitOut();
  await expect(page.locator('.components > li:not(.done)')).toHaveCount(0);
  await installer.next();
  await installer.next();
  await expect(installer.step.locator('.badge.good')).toBeVisible();
  // Others change it now, past the app.
  const limiter = { properties: { maximumSellToGridPower: 0 } };
  // Changes the component and leaves the app alone. A page that compared the app only would miss
  // it.
  await site.peer('set', { edges: { edge80: { config: { components: { ctrlGridOptimizedCharge0: limiter } } } } });
  await installer.back();
  await installer.next();
  await expect(installer.step).toContainText('noch nicht mit Ihren Angaben konfiguriert');
  // Still the one protocol from before: coming back to the last step must not send another while
  // the site differs.
  expect(await protocolsOf(site)).toHaveLength(1);
  await installer.press('Konfiguration');
  await installer.at('configuration-execute');

  // Long afterwards it turns out to be another model. The site is busy at first, and doesn't speak of its apps.
  await site.peer('fault', { id: 'busy', on: { method: 'getAppInstances' }, times: 7, error: REFUSAL });
  // Runs on the reload below. The storage is filled by then, so the script of resume leaves it
  // alone and the order of the two does not matter.
  await page.addInitScript(() => {
    sessionStorage.setItem('ibn', sessionStorage.getItem('ibn')!.replace('Brana 20', 'Brana 30'));
  });
  await page.reload();
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  await expect(next).toBeEnabled();
  // Exactly one app, the new one. The Brana 20 must not stay beside it.
  expect((await siteHolds(site, 'edge80')).apps).toMatchObject([{ appId: 'App.TIRVANE.Brana.30' }]);
});

test('the fourth component is refused; the next tries remove what the former have left, also from another device', async ({
  page,
  site,
}) => {
  const feedInLimitation = { feedInType: 'DYNAMIC_LIMITATION', maximumFeedInPower: 0 };
  // The run starts without a press here, as the loop below sees its first component at once.
  const installer = await resume(page, site, 'edge84', { ...MAXIL_50, modbusBridgeType: 0, feedInLimitation }, 11);
  for (const done of [1, 2, 3]) {
    await expect(page.locator('ax-doing')).toContainText(`${done} von 11`);
    if (done === 3) {
      // Laid while the third component is under way, so that the next creation, the fourth, meets
      // it. Laid sooner, it would hit another one.
      await site.peer('fault', { id: 'fourth', on: { method: 'createComponentConfig' }, times: 1, error: REFUSAL });
    }
    await page.clock.fastForward(15_000);
  }
  await expect(installer.step.getByRole('alert')).toHaveText(/Nicht alle Komponenten/);
  // Counted from zero, so this is the fourth component.
  await expect(page.locator('.components > li').nth(3).getByRole('img', { name: 'Fehler' })).toBeVisible();
  await installer.sitOut();

  await installer.press('Konfiguration starten');
  await installer.sitOut();
  await expect(page.locator('.components > li.done')).toHaveCount(11);
  const deleted = await site.log({ dir: 'in', method: 'deleteComponentConfig' });
  // The three that had been created are removed before the new try, the last one first. Thus io0
  // goes before modbus3, the bridge it refers to in the Maxil 30 test.
  expect(deleted.map(({ text }) => JSON.parse(text).params.payload.params.componentId)).toEqual(['io0', 'modbus3', 'modbus0']);

  // Months later, on another device: nothing there knows what was answered then.
  const anew = JSON.stringify({ ...MAXIL_50, modbusBridgeType: 1, feedInLimitation: { feedInType: 'NO_LIMITATION' } });
  // Replaces the answers as a whole on every load, unlike the script of resume, which would leave
  // a filled storage alone.
  await page.addInitScript(ibn => sessionStorage.setItem('ibn', ibn), anew);
  await page.reload();
  await expect(installer.step).toContainText('noch nicht mit Ihren Angaben konfiguriert');
  await expect(installer.step.getByRole('button', { name: 'Weiter' })).toBeDisabled();
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  const { components } = await siteHolds(site, 'edge84');
  const devices = 'modbus0 io0 modbus1 modbus2 meter0 battery0 batteryInverter0 ess0 ctrlBalancing0'.split(' ');
  // The scheduler and 9 components, two fewer than the 11 of the first answers. Neither modbus3
  // nor the controller for the feed-in limit may be left over from them.
  expect(Object.keys(components).slice(-10)).toEqual(['scheduler0', ...devices]);
  // A controller that is gone from the site must be gone from the scheduler's list too.
  expect(components['scheduler0'].properties['controllers.ids']).toEqual(['ctrlBalancing0']);
});

test('a run goes on through a lost connection, and no second one starts beside it', async ({ page, site }) => {
  const installer = await resume(page, site, 'edge83', { systemId: MAXIL_30_WITH_EMERGENCY_POWER, modbusBridgeType: 1 }, 13);
  await expect(page.locator('ax-doing')).toContainText('1 von 13');
  // The step has no way back now, so the browser's has none either.
  await page.goBack();
  await expect(page.locator('ax-doing')).toContainText('1 von 13');
  // Cuts the open connection and accepts no new one until the peer is told otherwise below.
  await site.peer('connection', { accept: false, drop: 'rst' });
  await expect(page.locator('configuration-execute')).toBeHidden();
  // Long enough for the page to give up hope and show that the server cannot be reached.
  await page.clock.fastForward(16_000);
  await expect(page.getByRole('heading', { name: 'Server nicht erreichbar' })).toBeVisible();
  await site.peer('connection', { accept: true });
  await installer.sitOut();
  await expect(page.locator('.components > li.done')).toHaveCount(13);
  // 13 components but 14 requests: the interruption costs one repeated request. A second run
  // beside the first would ask for more.
  expect(await site.log({ dir: 'in', method: 'createComponentConfig' })).toHaveLength(14);
});

test('a logout ends a run for good, and so does a reload; the installer starts it anew', async ({ page, site }) => {
  const installer = await resume(page, site, 'edge84', { ...MAXIL_50, modbusBridgeType: 1 }, 11);
  // Makes sure that the run is under way before the logout; without this there might be nothing to
  // end.
  await expect(page.locator('ax-doing')).toContainText('1 von 9');
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('link', { name: 'installer@example.com' }).click();
  await page.getByRole('button', { name: 'Abmelden' }).click();
  await expect(page).toHaveURL(/\/login$/);
  // Fetches the log anew on each call, so that the number before the logout can be compared with
  // later ones.
  const created = () => site.log({ dir: 'in', method: 'createComponentConfig' });
  const before = await created();
  const { password } = (await site.peer('get', {})).users['installer@example.com'];
  await page.getByLabel('E-Mail').fill('installer@example.com');
  await page.getByLabel('Passwort', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/overview$/);
  // The same span that takes a run one component further in the test above. If the old run were
  // still alive, it would create the next component now.
  await page.clock.fastForward(15_000);
  await expect(page.locator('ax-add-edge')).toBeAttached();
  expect(await created()).toEqual(before);
  // Nothing of the answers may remain for the next person who logs in on this device.
  expect(await page.evaluate(() => Object.keys(sessionStorage))).toEqual([]);

  // Loads the page with an empty storage, so the script of resume puts the answers back and the
  // installer stands at the configuration again.
  await site.open('/overview/installation', 'installer@example.com');
  const trouble = installer.step.getByRole('alert');
  // The components of the ended run are still on the site. The step therefore waits for the button
  // instead of starting by itself.
  await expect(trouble).toHaveText(/Es gibt bereits eine Konfiguration/);
  await installer.press('Konfiguration starten');
  // Moves the clock on in steps of five seconds until the new run has created a component. The
  // reload below then surely interrupts a run that was working.
  await expect(async () => {
    await page.clock.fastForward(5000);
    expect((await created()).length).toBeGreaterThan(before.length);
  }).toPass({ intervals: [50] });
  await page.reload();
  await expect(trouble).toHaveText(/Es gibt bereits eine Konfiguration/);
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  await expect(page.locator('.components > li.done')).toHaveCount(9);
});

test('what is left on a site is overwritten only when the installer says so', async ({ page, site }) => {
  const installer = await resume(page, site, 'edge82', { systemId: 'Tirvane Brana 10' }, 14);
  await expect(installer.step.getByRole('alert')).toHaveText(/Es gibt bereits eine Konfiguration/);
  await expect(page.locator('.components').getByRole('img', { name: 'Vorkonfiguriert' })).toHaveCount(3);
  // A minute without an answer from the installer must not start anything; the site still has no
  // app afterwards.
  await page.clock.fastForward(60_000);
  expect((await siteHolds(site, 'edge82')).apps).toEqual([]);
  await installer.press('Konfiguration starten');
  await installer.sitOut();
  expect((await siteHolds(site, 'edge82')).apps).toMatchObject([{ appId: 'App.TIRVANE.Brana' }]);
});

test('serial numbers that never come are typed, survive a reload and must differ', async ({ page, site }) => {
  // The site already holds the app that the answers call for, so this test can start at the serial
  // numbers without a run.
  const apps = [{ appId: 'App.TIRVANE.Brana15', alias: 'Tirvane Brana', properties: USUAL_PROPERTIES }];
  // Takes the battery and the inverter off the site, which leaves no component to read their
  // serial numbers from.
  await site.peer('set', { edges: { edge80: { apps, config: { components: { battery0: null, batteryInverter0: null } } } } });
  const installer = await resume(page, site, 'edge80', { systemId: 'Tirvane Brana 15' }, SERIAL_NUMBERS);
  await installer.sitOut(3000);
  await expect(page.getByText('Nicht alle Seriennummern konnten ausgelesen werden')).toBeVisible();
  await expect(installer.field('Batteriemodul 5')).toBeEmpty();

  // Two modules are refused and three accepted. The step had started with fields for at least
  // five.
  await installer.type('Anzahl der Module', '2');
  await installer.press('Bestätigen');
  await expect(page.getByText('geben Sie bitte gültige Werte ein')).toBeVisible();
  await installer.type('Anzahl der Module', '3');
  await installer.press('Bestätigen');
  await installer.sitOut(3000);
  await installer.press('Weiter');
  // Pressing on with empty fields leads the cursor to the first one that is missing.
  await expect(installer.field('Wechselrichter')).toBeFocused();

  // Fills up to 24 characters with zeros in front, so plate('1') is 23 zeros and a 1.
  const plate = (end: string) => end.padStart(24, '0');
  await installer.type('Wechselrichter', '1234567890123456');
  await installer.type('BMS-Box', plate('b'));
  await installer.type('Batteriemodul 1', plate('1'));
  // The inverter, the BMS box and module 1 are not typed again below. They reach the protocol only
  // if they survive this reload.
  await page.reload();
  await installer.sitOut(3000);
  await installer.type('Batteriemodul 2', plate('2'));
  // The same number as module 1, to be refused by naming both modules.
  await installer.type('Batteriemodul 3', plate('1'));
  await installer.press('Weiter');
  await expect(page.getByText(/Gleiche Seriennummern bei: Batteriemodul 1, Batteriemodul 3/)).toBeVisible();
  await installer.type('Batteriemodul 3', plate('3'));
  await installer.next();
  await expect(installer.step.locator('.badge.good')).toBeVisible();

  await installer.back();
  await installer.sitOut(3000);
  // A changed number after a submission has to lead to a second protocol, in contrast to coming
  // back without a change.
  await installer.type('Batteriemodul 3', plate('4'));
  await installer.next();
  await expect(installer.step.locator('.badge.good')).toBeVisible();
  const submitted = (await protocolsOf(site)).map(({ lots }) => lots.map(({ serialNumber }) => serialNumber));
  // The order of the lots: inverter, EMS box from the stored answers, BMS box, three modules. The
  // "b" typed above is expected in upper case.
  const expected = (last: string) => ['1234567890123456', 'KEF123456789', ...['B', '1', '2', last].map(plate)];
  expect(submitted).toEqual([expected('3'), expected('4')]);
});

test('a refused protocol is told and sent again, or given up; its download is tried three times', async ({ page, site }) => {
  const apps = [{ appId: 'App.TIRVANE.Brana.30', alias: 'Tirvane Brana 30', properties: USUAL_PROPERTIES }];
  await site.peer('set', { edges: { edge80: { apps } } });
  // The first submission stays without an answer, as nothing releases this fault. The page has to
  // give up waiting by itself.
  await site.peer('fault', { id: 'silent', on: { method: 'submitSetupProtocol' }, times: 1, hold: true });
  // Busy for a moment, the app manager refuses to speak of any app.
  await site.peer('fault', { id: 'busy', on: { method: 'getAppInstances' }, times: 7, error: REFUSAL });
  const installer = await resume(page, site, 'edge80', BRANA_30, COMPLETION);
  // The first request must have arrived before the refusal is laid, so that the two faults meet
  // different requests.
  await site.log({ dir: 'in', method: 'submitSetupProtocol', count: 1, waitMs: 10_000 });
  await site.peer('fault', { id: 'submit', on: { method: 'submitSetupProtocol' }, times: 1, error: REFUSAL });
  await page.clock.fastForward('02:00');
  // Exactly one message, even though the sending fails in more than one way.
  await expect(page.getByText('Das Protokoll konnte nicht gesendet werden.')).toHaveCount(1);
  await expect(page.getByText('Die Anlage antwortet nicht')).toBeHidden();
  // The answers outlive a visit to the site.
  await installer.press('Zum Online-Monitoring');
  await expect(page).toHaveURL(/device\/edge80\/live/);
  await expect(page.locator('ax-storage-card')).toBeVisible();
  // Returning must find the last step again with its message, so that the protocol can be sent
  // from there.
  await page.goBack();
  await expect(installer.step.getByRole('alert')).toHaveText('Das Protokoll konnte nicht gesendet werden.');
  await installer.press('erneut senden');
  await expect(page.getByText('Das Protokoll wurde gesendet.')).toBeVisible();
  await expect(installer.step.getByRole('alert')).toBeHidden();

  const on = { method: 'getSetupProtocol' };
  // A successful answer without a document gets a message of its own and must not be saved as a
  // file.
  await site.peer('fault', { id: 'empty', on, times: 1, result: { payload: '' } });
  await installer.press('herunterladen');
  await expect(page.getByText('Ungültige Antwort vom Server')).toBeVisible();

  // Four refusals, but the page stops after three tries. The fourth is left for the download
  // below, which therefore succeeds only because it tries again.
  await site.peer('fault', { id: 'refused', on, times: 4, error: REFUSAL });
  await installer.press('herunterladen');
  // The pauses between the tries take real time, hence the longer limit.
  await expect(page.getByText('konnte nicht heruntergeladen werden')).toBeVisible({ timeout: 20_000 });
  // One request for the empty answer and three refused ones.
  expect(await site.log({ dir: 'in', ...on })).toHaveLength(4);
  await expectPdf(page, installer, 'edge80');

  await installer.press('Zum APP Center');
  await expect(page).toHaveURL(/device\/edge80\/settings\/app$/);
  await expect(page.getByText('Tirvane Brana 30').filter({ visible: true }).first()).toBeVisible();

  // Refused for good, it doesn't stand in the way of the next site.
  await site.peer('fault', { id: 'for good', on: { method: 'submitSetupProtocol' }, error: REFUSAL });
  await page.goBack();
  await installer.press('Angaben verwerfen');
  await page.locator('ion-alert').getByRole('button', { name: 'Angaben verwerfen' }).click();
  await installer.at('pre-installation');
  // The discarded answers must not return. The script of resume fills an empty storage again, so
  // this relies on the page having stored something of its own after the discarding.
  await page.reload();
  await installer.at('pre-installation');
});
