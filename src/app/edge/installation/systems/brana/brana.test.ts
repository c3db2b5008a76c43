/*
 * Runs the Brana models against a fake peer and compares what they send, propose and list. Each
 * test gets its model from commission, then looks at the recorded requests, the answers, or the
 * texts of summary and protocol. The fixture's translator gives the last part of a key followed by
 * its numbers, which is why expected texts look like MPPT labels with digits behind them.
 * EVERYTHING and NOTHING are shared by several tests; the fixture clones them, so a test may
 * change its model's answers freely.
 */
import { commission, type SomeAnswers } from '../commissioning.fixture';
import { expect, test } from 'vitest';
import { Country } from '@shared/type/country';
import { GridMeterCategory } from '@shared/type/meter';
import { FeedInSetting, FeedInType, SystemId } from '../../enums';
import type { AbstractBranaIbn } from './abstract-brana-ibn';

const { SMART_METER, COMMERCIAL_METER, INTEGRATED_METER } = GridMeterCategory;

/**
 * SOUTH has an orientation and connected ports, WEST has module facts and leaves portsConnected
 * open. Together they cover the optional rows and both answers about the ports.
 */
const SOUTH = { isSelected: true, alias: 'South', value: 12000, orientation: 'S', portsConnected: true };
const WEST = { isSelected: true, alias: 'West', value: 20000, moduleType: 'M1', modulesPerString: 12 };
/**
 * Without an alias, since an unused input sends only its flag.
 */
const UNUSED = { isSelected: false };

/** An installer who has said yes to all that can be switched on. */
const EVERYTHING: SomeAnswers = {
  avu: { isIncluded: true, serialNumber: 'KBA123456789' },
  emergencyReserve: { isEnabled: true, isReserveSocEnabled: true, value: 30, minValue: 5 },
  energyFlowMeter: { meter: COMMERCIAL_METER, value: 400 },
  pv: { dc: [SOUTH, UNUSED, WEST] },
  batteryInverter: { shadowManagementDisabled: true },
  feedInLimitation: {
    feedInType: FeedInType.DYNAMIC_LIMITATION,
    maximumFeedInPower: 8000,
    feedInSetting: FeedInSetting.FixedPowerFactor,
    fixedPowerFactor: FeedInSetting.Leading_0_95,
    naProtection: true,
  },
};

/** One who has said no, for a site that stands abroad. */
const NOTHING: SomeAnswers = {
  location: { isEqualToCustomerData: false, country: Country.NETHERLANDS },
  avu: { isIncluded: false },
  emergencyReserve: { isEnabled: false, minValue: 5 },
  energyFlowMeter: { meter: SMART_METER },
  pv: { dc: [UNUSED, UNUSED, UNUSED] },
  feedInLimitation: { feedInType: FeedInType.EXTERNAL_LIMITATION, maximumFeedInPower: 0, feedInSetting: FeedInSetting.PuEnableCurve },
};

/** The app as the site is asked to install it, its properties in their order. */
async function installedApp(systemId: SystemId, answers: SomeAnswers) {
  const { configurator, sent } = commission(systemId, answers);
  // The inner await prepares the configurator, the outer one runs it. Only then has addAppInstance
  // been recorded.
  await (await configurator()).start();
  // The fixture answers getAppInstances with an empty object here, so the app is added and not
  // updated.
  const [{ appId, alias, properties }] = sent('addAppInstance');
  // As a list of texts, the properties are compared in their order too, and JSON keeps the quotes
  // that tell a string from a number.
  return { app: `${appId} ${alias}`, properties: Object.entries(properties).map(([name, value]) => `${name}=${JSON.stringify(value)}`) };
}

/**
 * Sent by all the systems in the first table of cases, ahead of the properties for meter and
 * inputs.
 */
const COMMON = `SAFETY_COUNTRY="GERMANY" MAX_FEED_IN_POWER=8000 FEED_IN_SETTING="LEADING_0_95" HAS_EMERGENCY_RESERVE=true
  EMERGENCY_RESERVE_ENABLED=true EMERGENCY_RESERVE_SOC=30 SHADOW_MANAGEMENT_DISABLED=true HAS_ESS_LIMITER_14A=true
  NA_PROTECTION_ENABLED=true FEED_IN_TYPE="DYNAMIC_LIMITATION"`;
/**
 * Missing from the first two cases below, because the first generation is not told about the
 * meter.
 */
const METER = 'GRID_METER_CATEGORY="COMMERCIAL_METER" CT_RATIO_FIRST=400';
/**
 * The answers describe three inputs, but a system with two sends nothing about the third.
 */
const TWO_STRINGS = 'HAS_DC_PV1=true DC_PV1_ALIAS="South" HAS_DC_PV2=false';
const THREE_STRINGS = `${TWO_STRINGS} HAS_DC_PV3=true DC_PV3_ALIAS="West"`;
const TWO_PAIRS = 'HAS_MPPT_1=true ALIAS_MPPT_1="South" HAS_MPPT_2=false';

test.each([
  [SystemId.TIRVANE_BRANA_10, 'App.TIRVANE.Brana Tirvane Brana', TWO_STRINGS],
  [SystemId.LUMBREL_BRANA_10, 'App.TIRVANE.Brana Tirvane Brana', TWO_STRINGS],
  [SystemId.TIRVANE_BRANA_6, 'App.TIRVANE.Brana6 Tirvane Brana', `${METER} ${TWO_STRINGS}`],
  [SystemId.TIRVANE_BRANA_10_GEN_2, 'App.TIRVANE.Brana10.Gen2 Tirvane Brana', `${METER} ${THREE_STRINGS}`],
  [SystemId.TIRVANE_BRANA_15, 'App.TIRVANE.Brana15 Tirvane Brana', `${METER} ${THREE_STRINGS}`],
  [SystemId.TIRVANE_BRANA_20, 'App.TIRVANE.Brana.20 Tirvane Brana 20', `${METER} ${TWO_PAIRS}`],
  [SystemId.TIRVANE_BRANA_30, 'App.TIRVANE.Brana.30 Tirvane Brana 30', `${METER} ${TWO_PAIRS} HAS_MPPT_3=true ALIAS_MPPT_3="West"`],
])('the app of the %s', async (systemId, app, own) => {
  // Splitting at whitespace also removes the line breaks within COMMON. It works only as long as
  // no expected value contains a space.
  expect(await installedApp(systemId, EVERYTHING)).toEqual({ app, properties: `${COMMON} ${own}`.split(/\s+/) });
});

// The first generation reports an external limitation through a property of its own, the second
// through FEED_IN_TYPE.
test.each([
  [SystemId.TIRVANE_BRANA_10, 'RIPPLE_CONTROL_RECEIVER_ACTIV=true'],
  [SystemId.TIRVANE_BRANA_6, 'FEED_IN_TYPE="EXTERNAL_LIMITATION" GRID_METER_CATEGORY="SMART_METER"'],
])('the app of the %s is not told what has no meaning', async (systemId, own) => {
  // The country is that of the site, since NOTHING says it differs from the customer's, which is
  // Germany. Maximum, power factor, reserve value and aliases must all be absent.
  const expected = `SAFETY_COUNTRY="HOLLAND" FEED_IN_SETTING="PU_ENABLE_CURVE" HAS_EMERGENCY_RESERVE=false HAS_ESS_LIMITER_14A=false
    NA_PROTECTION_ENABLED=false ${own} HAS_DC_PV1=false HAS_DC_PV2=false`;
  expect((await installedApp(systemId, NOTHING)).properties).toEqual(expected.split(/\s+/));
});

test('what is listed and written follows from the present answers, also where the app is there already', async () => {
  const components = [
    { id: 'ess0', alias: 'Storage', factoryId: 'Ess', properties: { enabled: true } },
    { id: '_meta', alias: 'Settings', factoryId: '' },
  ];
  // Only the first entry may add to the list: the second has no components, and the third is of
  // another type.
  const configurations = [
    { type: 'Component', configuration: { components } },
    { type: 'Component', configuration: {} },
    { type: 'Other', configuration: { components } },
  ];
  // Two instances of the app are reported, and only the first, a, is to be updated.
  const { ibn, configurator, sent } = commission(SystemId.TIRVANE_BRANA_6, EVERYTHING, {
    getEstimatedConfiguration: { configurations },
    getAppInstances: { instances: [{ instanceId: 'a' }, { instanceId: 'b' }] },
  });
  // This configurator is made while the limiter is still on and is never started. The second one
  // has to follow the changed answer and not reuse what the first was told.
  await configurator();
  ibn.answers.isController14aActivated = false;
  const second = await configurator();
  await second.start();
  expect(second.getConfigurationObjectsToBeConfigured().map(({ alias }) => alias)).toEqual(['Storage', '_meta']);
  // The last request counts, as an earlier one would carry the old answer.
  expect(sent('getEstimatedConfiguration').at(-1)).toMatchObject({ properties: { HAS_ESS_LIMITER_14A: false } });
  expect(sent('updateAppInstance')).toMatchObject([{ instanceId: 'a', properties: { HAS_ESS_LIMITER_14A: false } }]);
  expect(sent('addAppInstance')).toEqual([]);
});

// An input with both ports connected counts twice, so South alone gives 2 * 12000 = 24000. With
// West it would be 24000 + 20000 = 44000, which is held at 29999. An input that is not selected
// adds nothing, whatever its value.
test.each([
  { dc: [SOUTH, UNUSED], maximum: 24000 },
  { dc: [SOUTH, WEST], maximum: 29999 },
  { dc: [{ ...WEST, isSelected: false }], maximum: 0 },
])('the installed power proposes a feed-in of $maximum W, until there is an answer', ({ dc, maximum }) => {
  const { ibn } = commission<AbstractBranaIbn>(SystemId.TIRVANE_BRANA_20, { pv: { dc } });
  // Called for its effect on the answers; the returned fields are not looked at.
  ibn.getFeedInLimitFields();
  const { feedInLimitation } = ibn.answers;
  expect(feedInLimitation.maximumFeedInPower).toBe(maximum);
  // Choosing a type is no answer about the maximum, so the next call still replaces it: West has
  // no connected ports and counts once, giving 5000.
  feedInLimitation.feedInType = FeedInType.DYNAMIC_LIMITATION;
  ibn.answers.pv.dc = [{ ...WEST, value: 5000 }];
  ibn.getFeedInLimitFields();
  expect(feedInLimitation.maximumFeedInPower).toBe(5000);
  // This differs from the last proposal and so stands for the installer's own number, which a
  // further call must keep.
  feedInLimitation.maximumFeedInPower = 700;
  ibn.getFeedInLimitFields();
  expect(feedInLimitation.maximumFeedInPower).toBe(700);
});

// One system for each input style. In the paired style the first number is the input, the other
// two its strings.
test.each([
  { systemId: SystemId.TIRVANE_BRANA_10, inputs: ['MARKED_AS 1', 'MARKED_AS 2'], meters: ['WITH_CT STANDARD'] },
  { systemId: SystemId.TIRVANE_BRANA_15, inputs: ['MPPT1', 'MPPT2', 'MPPT3'], meters: ['WITH_CT OPTIONAL', 'INTEGRATED STANDARD'] },
  {
    systemId: SystemId.TIRVANE_BRANA_20,
    inputs: ['MARKED_AS_BOTH_STRINGS 1 1 2', 'MARKED_AS_BOTH_STRINGS 2 3 4'],
    meters: ['WITH_CT STANDARD', 'WITHOUT_CT'],
  },
])('the inputs and meters of the $systemId', ({ systemId, inputs, meters }) => {
  const { ibn } = commission<AbstractBranaIbn>(systemId);
  expect(ibn.inputs.map(input => ibn.getMpptLabel(input))).toEqual(inputs);
  expect(ibn.getEnergyFlowMeterFields().map(({ label }) => label)).toEqual(meters);
});

test('protocol, summary and scheduler tell all that was switched on', async () => {
  const site = commission(SystemId.TIRVANE_BRANA_30, EVERYTHING);
  // Input 2 is unused and leaves a gap: rows for 1 are followed by rows for 3. The order of the
  // items is checked as well.
  expect(await site.ownItems()).toEqual([
    ...['LABEL: WITHOUT_CT', 'CONVERTER_RATIO: 400', 'TITLE: yes'],
    ...['EMERGENCY_RESERVE_LABEL: yes', 'EMERGENCY_RESERVE: 30'],
    ...['ALIAS_WITH_LABEL 1: South', 'VALUE_WITH_LABEL 1: 12000', 'ORIENTATION_WITH_LABEL 1: S', 'BOTH_SELECTED_LABEL 1 2: yes'],
    ...['ALIAS_WITH_LABEL 3: West', 'VALUE_WITH_LABEL 3: 20000', 'MODULE_TYPE_WITH_LABEL 3: M1', 'NUMBER_OF_MODULES_WITH_LABEL 3: 12'],
    'BOTH_SELECTED_LABEL 5 6: no',
    ...['CHOOSE: FIXED_POWER_FACTOR', 'CONSTANT_VALUE: LEADING_0_95', 'NA_PROTECTION: yes'],
    'SERIAL_NUMBER: KBA123456789',
  ]);
  // Ten rows reach just past the inverter's table, to the first row of the inputs.
  expect(site.summary().slice(0, 10)).toEqual([
    ...['EMERGENCY_RESERVE_LABEL: yes', 'EMERGENCY_RESERVE: 30 %', 'TYPE: Tirvane Brana'],
    ...[
      'MAXIMUM_FEED_IN_VALUE: 8000',
      'SHADE_MANAGEMENT_DEACTIVATE: yes',
      'FEED_IN_SETTING_DESCRIPTION: FIXED_POWER_FACTOR',
      'CONSTANT_VALUE: 0.95',
    ],
    ...['NA_PROTECTION: yes', 'COUNTRY_SETTING: germany', 'ALIAS_WITH_LABEL_BRANA_DC 1: South'],
  ]);
  // The reserve and the limiter must come before the remaining controllers.
  expect(site.controllers().slice(0, 2)).toEqual(['ctrlEmergencyCapacityReserve0', 'ctrlEssLimiter14a0']);
});

test('and nothing that was not', async () => {
  // The meter stands after the spread so that it replaces the SMART_METER of NOTHING.
  const site = commission(SystemId.TIRVANE_BRANA_10_GEN_2, { ...NOTHING, energyFlowMeter: { meter: INTEGRATED_METER } });
  expect(await site.ownItems()).toEqual(['LABEL: INTEGRATED STANDARD', 'TITLE: no', 'EMERGENCY_RESERVE_LABEL: no']);
  expect(site.summary()).toEqual([
    ...['EMERGENCY_RESERVE_LABEL: no', 'TYPE: Tirvane Brana'],
    ...['SHADE_MANAGEMENT_DEACTIVATED: no', 'NA_PROTECTION: no', 'COUNTRY_SETTING: netherlands'],
    ...['LABEL: INTEGRATED STANDARD', 'TITLE: no'],
  ]);
  // These remain when reserve and limiter are off, in the order of the scheduler.
  expect(site.controllers()).toEqual(['ctrlGridOptimizedCharge0', 'ctrlEssSurplusFeedToGrid0', 'ctrlBalancing0']);
});

test('emergency power without a reserve shows no value for one', () => {
  // A value of 20 is stored, but isReserveSocEnabled is left out, so the second row reads no
  // instead of 20 %.
  const { summary } = commission(SystemId.TIRVANE_BRANA_6, { emergencyReserve: { isEnabled: true, value: 20, minValue: 5 } });
  expect(summary().slice(0, 2)).toEqual(['EMERGENCY_RESERVE_LABEL: yes', 'EMERGENCY_RESERVE: no']);
});
