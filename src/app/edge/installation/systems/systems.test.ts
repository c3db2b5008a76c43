/*
 * Holds the storage systems against tables of what they should ask, offer, record and read, so
 * that a change to shared code shows up in each system it touches. The tests commission a system
 * through the fixture and then question its `ibn` object. The first two cover the steps and the
 * choice left by an EMS box, the third follows the largest battery from its form fields into the
 * submitted protocol. The last group runs on a fake clock, because reading from a site ends either
 * with the last value or with a timeout, and the tests check which.
 */
import { commission } from './commissioning.fixture';
import type { AbstractControl } from '@angular/forms';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { VALIDATORS } from '@shared/components/form/validators';
import { SystemId, View } from '../enums';
import type { Maxil92Ibn } from './maxil/maxil-92';

const { TIRVANE_BRANA_6, TIRVANE_BRANA_10, TIRVANE_BRANA_10_GEN_2, TIRVANE_BRANA_15, TIRVANE_BRANA_20, TIRVANE_BRANA_30 } = SystemId;
const { LUMBREL_BRANA_10, MAXIL_30_ANSCHLUSS, MAXIL_30_NETZTRENNSTELLE, MAXIL_50_BALANCING, MAXIL_92 } = SystemId;

/**
 * These texts hold view names without their prefix `Configuration` or `Protocol`, in the order of
 * the steps.
 */
const PEOPLE = 'Installer Customer System';
/**
 * Has `EnergyFlowMeter` and `MpptSelection` on top of the steps in `FIRST_BRANA`.
 */
const NEWER_BRANA = `${PEOPLE} EssLimiter14aComponent EmergencyReserve EnergyFlowMeter LineSideMeterFuse MpptSelection Pv FeedInLimitation`;
const FIRST_BRANA = `${PEOPLE} EssLimiter14aComponent EmergencyReserve LineSideMeterFuse Pv FeedInLimitation`;
/**
 * The Maxil 92 can't use this, since it has no step for the Modbus bridge.
 */
const MAXIL = 'LineSideMeterFuse MaxilModbuBridge FeedInLimitation';

// The third column is pasted right before `Completion`, so it brings its own trailing space, and
// its default leaves no gap.
test.each([
  [TIRVANE_BRANA_10, `SystemVariant AvuBox ${FIRST_BRANA}`],
  [LUMBREL_BRANA_10, FIRST_BRANA],
  [TIRVANE_BRANA_6, `SystemVariant AvuBox ${NEWER_BRANA}`],
  [TIRVANE_BRANA_10_GEN_2, `SystemVariant AvuBox ${NEWER_BRANA}`],
  [TIRVANE_BRANA_15, `SystemVariant ${NEWER_BRANA}`],
  [TIRVANE_BRANA_20, `SystemVariant ${NEWER_BRANA}`],
  [TIRVANE_BRANA_30, `SystemVariant ${NEWER_BRANA}`],
  [MAXIL_30_ANSCHLUSS, `SubSystem SystemVariant ${PEOPLE} ${MAXIL}`],
  [MAXIL_30_NETZTRENNSTELLE, `SubSystem SystemVariant ${PEOPLE} EmergencyReserve ${MAXIL}`],
  [MAXIL_50_BALANCING, `SubSystem ${PEOPLE} ${MAXIL}`],
  [MAXIL_92, `SubSystem ${PEOPLE} EssLimiter14aComponent LineSideMeterFuse FeedInLimitation GridSetting`, 'Checklist '],
])('the steps of %j', (systemId, questions, checklist = '') => {
  const { ibn } = commission(systemId);
  expect(ibn.systemId).toBe(systemId);
  // `View[view]` turns the enum's number back into its name. `ConfigurationSystem` and
  // `ProtocolSystem` both shorten to `System`; their places tell them apart, the first after
  // `PreInstallationUpdate`, the second after `Customer`.
  expect(ibn.views.map(view => View[view].replace(/^(Configuration|Protocol)/, '')).join(' ')).toBe(
    `PreInstallation PreInstallationUpdate System ${questions} Summary Execute SerialNumbers ${checklist}Completion`,
  );
});

// For 'null' three Maxil systems fit but two names are expected, as both Maxil 30 share a
// sub-system. 'other' is in no system's list and leaves nothing to choose.
test.each([
  { emsType: 'null', branas: ['6', '10', '10 (Gen 2)', '15', '20', '30'], maxils: ['Tirvane Maxil 30', 'Tirvane Maxil 50'] },
  { emsType: 'wyr013', branas: ['6', '10 (Gen 2)', '15', '20', '30'], maxils: ['Tirvane Maxil'] },
  { emsType: 'wqa011', branas: ['10'], maxils: [] },
  { emsType: 'other', branas: [], maxils: [] },
])('the EMS box $emsType narrows the choice', ({ emsType, branas, maxils }) => {
  const [variant] = commission(TIRVANE_BRANA_10, {}, {}, { emsType }).ibn.getSystemVariantFields();
  // For arrays toMatchObject also compares length and order, so a surplus option fails; further
  // keys of an option are ignored.
  expect(variant.props!.options).toMatchObject(branas.map(size => ({ value: `Tirvane Brana ${size}` })));
  const [subSystem] = commission<Maxil92Ibn>(MAXIL_92, {}, {}, { emsType }).ibn.getSubSystemFields();
  expect(subSystem.props!.options).toMatchObject(maxils.map(value => ({ value })));
});

/**
 * One text for each tower, with a part written as `prefix:key`, or as the key alone if it has no
 * prefix.
 */
const BRANA_PARTS = ['batteryInverter emsBox bmsBox', 'KBP:parallelBox bmsBox', 'KBE:extensionBox bmsBox'];
const MAXIL_30_PARTS = ['PWS00:batteryInverter emsbox WSDEM3822:bmsBoxMaster', 'WSDESM3822:bmsBoxSubMaster1'];

// `limits` gives the range of towers, then that of modules per tower. `lots` is the largest number
// of modules plus the fixed parts of each tower: a Maxil 30 has 17 + 3 = 20 in the first and 17 +
// 1 = 18 in the second.
test.each([
  { systemId: TIRVANE_BRANA_10, limits: '1-3 4-10', lots: [13, 12, 12], parts: BRANA_PARTS },
  { systemId: LUMBREL_BRANA_10, limits: '1-3 4-10', lots: [13, 12, 12], parts: BRANA_PARTS },
  { systemId: TIRVANE_BRANA_6, limits: '1-3 3-14', lots: [17, 16, 16], parts: BRANA_PARTS },
  { systemId: TIRVANE_BRANA_10_GEN_2, limits: '1-3 3-14', lots: [17, 16, 16], parts: BRANA_PARTS },
  { systemId: TIRVANE_BRANA_15, limits: '1-4 3-14', lots: [17, 16, 16, 16], parts: BRANA_PARTS },
  { systemId: TIRVANE_BRANA_20, limits: '1-5 5-15', lots: [18, 17, 17, 17, 17], parts: BRANA_PARTS },
  { systemId: TIRVANE_BRANA_30, limits: '1-5 5-15', lots: [18, 17, 17, 17, 17], parts: BRANA_PARTS },
  { systemId: MAXIL_30_ANSCHLUSS, limits: '1-2 9-17', lots: [20, 18], parts: MAXIL_30_PARTS },
  { systemId: MAXIL_30_NETZTRENNSTELLE, limits: '1-2 9-17', lots: [20, 18], parts: MAXIL_30_PARTS },
  {
    systemId: MAXIL_50_BALANCING,
    limits: '1-4 12-20',
    lots: [23, 21, 21, 21],
    parts: ['50.0TL01S:batteryInverter emsBox WSDEM3822:bmsBoxMaster', 'WSDESM3822:bmsBoxSubmaster1'],
  },
  {
    systemId: MAXIL_92,
    limits: '2-5 15-15',
    lots: [19, 17, 17, 17, 17],
    parts: ['batteryInverter KMP:parallelBox emsBox bmsBox', 'KEE:extensionBox bmsBox'],
  },
])('the largest battery of $systemId reaches the protocol tower by tower', async ({ systemId, limits, lots, parts }) => {
  const { ibn, protocol } = commission(systemId);
  // The installer has confirmed 18 modules, and the site has found 12.
  const counts = ibn.getPreSettingsFields(18, 1, { numberOfTowers: 1, numberOfModulesPerTower: 12 }).map(({ props }) => props!);
  // The limits come from the battery alone: neither the confirmed 18, which is above the 17 of a
  // Maxil 30, nor the 12 found may move them.
  expect(counts.map(({ min = '', max }) => `${min}-${max}`).join(' ')).toBe(limits);
  // With 0 modules only the fixed parts of a tower remain.
  const fixedParts = (tower: number) => ibn.getSerialNumberFields(tower, 0).map(({ key, props }) => [props!['prefix'], key]);
  expect(
    parts.map((_, tower) =>
      fixedParts(tower)
        .map(part => part.filter(Boolean).join(':'))
        .join(' '),
    ),
  ).toEqual(parts);
  // One module is enough here to have its kind of field checked next to the fixed parts.
  for (const { props, validators } of parts.flatMap((_, tower) => ibn.getSerialNumberFields(tower, 1))) {
    for (const name of validators!['validation'] as (keyof typeof VALIDATORS)[]) {
      // Each validator has to reject an empty value: if it gave null, Object.values would throw.
      // The first error it gives must be as long as the placeholder.
      const [hint] = Object.values(VALIDATORS[name]({ value: '' } as AbstractControl, {})!);
      expect(props!.placeholder).toHaveLength(hint.length);
    }
  }

  const [towers, modules] = counts.map(({ max }) => max!);
  // Has to run before `protocol()`: it also stores the number of modules in the answers, from
  // which `getProtocol` works out how many serial numbers belong to each tower. The towers share
  // one model object, which does no harm as only the field settings are used.
  const forms = ibn.fillSerialNumberForms(towers, modules, Array(towers).fill({}));
  // The list is flat and doesn't say where a tower ends. Each value is therefore the number of its
  // tower, so that a wrong split becomes visible.
  ibn.answers.serialNumbers.modules = forms.flatMap(({ fieldSettings }, tower) =>
    fieldSettings.map(() => ({ label: '', value: `${tower + 1}` })),
  );
  // The second word of the category is the tower's number. A Maxil 30 must give `1=1` twenty times
  // and then `2=2` eighteen times; a lot in the wrong tower would read `2=1`.
  const recorded = (await protocol()).lots.map(({ category, serialNumber }) => `${category.split(' ')[1]}=${serialNumber}`);
  expect(recorded).toEqual(lots.flatMap((count, tower) => Array(count).fill(`${tower + 1}=${tower + 1}`)));
});

describe('reading from the site', () => {
  // `read` switches to fake timers, which would otherwise stay on for later tests.
  afterEach(() => void vi.useRealTimers());

  /** What was read, after how many seconds, when the site tells these values after one. */
  async function read(systemId: SystemId, values: object, ask: (site: ReturnType<typeof commission>) => Promise<object>) {
    // Starting at 0 makes Date.now() the time passed. The clock is replaced before the site
    // exists, so that no real timer gets in.
    vi.useFakeTimers({ now: 0 });
    const site = commission(systemId);
    setTimeout(() => site.edge.handleCurrentDataNotification({ params: { ...values } }), 1000);
    // The time is taken when the answer arrives, since the clock may run on afterwards until no
    // timer is left.
    const result = ask(site).then(told => ({ told, seconds: Date.now() / 1000 }));
    // The async variant lets promises settle between timers, which the reading depends on.
    await vi.runAllTimersAsync();
    // The last subscription must be empty, whether the values came or the time ran out; otherwise
    // the site would go on sending.
    expect(site.sent('subscribeChannels').at(-1)).toMatchObject({ channels: [] });
    return result;
  }

  // The counts are taken together or not at all: with 0 towers the 7 modules are dropped too,
  // after the full 5 seconds, in favour of the default 1 and 5. 65_535 fails in the same way, as a
  // count must be below 100. The text '2' passes, because it is converted first. Without an
  // answer, the towers start at the battery's minimum, which is 2 for a Maxil 92.
  test.each([
    { systemId: TIRVANE_BRANA_6, towers: '2', modules: 7, seconds: 1, counts: [2, 7] },
    { systemId: TIRVANE_BRANA_6, towers: 0, modules: 7, seconds: 5, counts: [1, 5] },
    { systemId: TIRVANE_BRANA_6, towers: 65_535, modules: 7, seconds: 5, counts: [1, 5] },
    { systemId: MAXIL_30_ANSCHLUSS, seconds: 5, counts: [1, 9] },
    { systemId: MAXIL_50_BALANCING, seconds: 5, counts: [1, 20] },
    { systemId: MAXIL_92, towers: 3, seconds: 5, counts: [2, 15] },
  ])('$towers towers of $modules modules count as $counts', async ({ systemId, towers, modules, seconds, counts }) => {
    const values = { 'battery0/NumberOfTowers': towers, 'battery0/NumberOfModulesPerTower': modules };
    expect(await read(systemId, values, ({ ibn, edge, websocket }) => ibn.getPreSettingInformationFromEdge(edge, websocket))).toEqual({
      told: { numberOfTowers: counts[0], numberOfModulesPerTower: counts[1] },
      seconds,
    });
  });

  // Some systems cut off the beginning of a number: a Maxil 30 keeps `INVERTER` of `PWS00INVERTER`
  // and `04700101` of the module's number, whereas a Brana 20 keeps both whole.
  const VALUES = {
    'batteryInverter0/SerialNumber': 'PWS00INVERTER',
    'batteryInverter0/S1Sn': 'S1',
    'battery0/MasterSerialNumber': '00000WSDEM38221234567890',
    'battery0/Tower0BmsSerialNumber': 'BMS0',
    'battery0/Tower0Module0SerialNumber': 'WSDE00000004700101',
    'battery0/Tower1BmsSerialNumber': '',
    'battery0/Tower1Module0SerialNumber': 'M10',
  };

  // Parts without a channel are neither awaited nor given, so a Maxil 50 is done after 1 second
  // without its inverter. One value that never counts as told costs the battery's whole timeout,
  // 12 seconds for the second tower of a Brana 20, but `module0`, which did arrive, is still
  // given.
  test.each([
    {
      systemId: TIRVANE_BRANA_20,
      tower: 0,
      seconds: 1,
      told: { batteryInverter: 'PWS00INVERTER', bmsBox: 'BMS0', module0: 'WSDE00000004700101' },
    },
    { systemId: TIRVANE_BRANA_20, tower: 1, seconds: 12, told: { module0: 'M10' } },
    {
      systemId: MAXIL_30_ANSCHLUSS,
      tower: 0,
      seconds: 1,
      told: { batteryInverter: 'INVERTER', bmsBoxMaster: '1234567890', module0: '04700101' },
    },
    { systemId: MAXIL_50_BALANCING, tower: 0, seconds: 1, told: { bmsBoxMaster: '1234567890', module0: '04700101' } },
    { systemId: MAXIL_92, tower: 0, seconds: 1, told: { batteryInverter: 'S1', bmsBox: 'BMS0', module0: 'WSDE00000004700101' } },
    { systemId: MAXIL_92, tower: 2, seconds: 5, told: {} },
  ])('tower $tower of $systemId', async ({ systemId, tower, ...expected }) => {
    // `expected` is the rest of the row, so both the numbers and the seconds are compared.
    expect(await read(systemId, VALUES, ({ ibn, edge, websocket }) => ibn.getSerialNumbersFromEdge(tower, edge, websocket, 1))).toEqual(
      expected,
    );
  });
});
