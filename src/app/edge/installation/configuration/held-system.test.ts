/*
 * Checks when a site counts as already holding a storage system, and which components of an
 * earlier one have to go. Most sites are built from the settings that a model's commissioning
 * yields for given answers, put into the shape in which a site reports its components, with
 * changes laid over them. What is wanted comes from a second commissioning, so the tables compare
 * two sets of answers. Smaller cases with components made by hand cover apps, the emergency
 * reserve and a system that an app brings along.
 */
import { commission, type SomeAnswers } from '../systems/commissioning.fixture';
import { expect, test } from 'vitest';
import { FeedInType, ModbusBridgeType, SystemId } from '../enums';
import { possibleComponents } from '../steps/run/site-systems';
import { BaseMode, type ConfigurationObject, toProperties } from './configuration-object';
import { findLeftovers, type HeldSystem, holdsFigures, holdsSystem } from './held-system';

const { MAXIL_30_ANSCHLUSS, MAXIL_30_NETZTRENNSTELLE, MAXIL_50_BALANCING } = SystemId;
const TCP = { modbusBridgeType: ModbusBridgeType.TCP_IP };
const RS485 = { modbusBridgeType: ModbusBridgeType.RS485 };
const NO_FEED_IN = { feedInLimitation: { feedInType: FeedInType.DYNAMIC_LIMITATION, maximumFeedInPower: 0 } };

type Components = Record<string, [factoryId: string, properties?: Record<string, unknown>]>;

const settingsOf = (systemId: SystemId, answers: SomeAnswers) => {
  const { ibn } = commission(systemId, answers);
  // Holds only for models that are set up component by component: an app's settings are a single
  // object, which siteWith could not map over.
  return ibn.getSiteSettings(ibn.answers) as ConfigurationObject[];
};
const possible = possibleComponents(commission(MAXIL_50_BALANCING).ibn.translate);

/**
 * A plan may leave out its properties. They become an empty record, since the code under test
 * reads them of every component it looks at.
 */
const componentsOf = (plans: Components): HeldSystem['components'] =>
  Object.fromEntries(Object.entries(plans).map(([id, [factoryId, properties = {}]]) => [id, { factoryId, properties }]));

/** A site that was commissioned with these answers, and what others have changed there. */
function siteWith(objects: ConfigurationObject[], changes: Components = {}): HeldSystem {
  const written = objects.map(({ componentId, factoryId, properties = [] }) => [
    componentId,
    [factoryId, Object.fromEntries(properties.map(({ name, value }) => [name, value]))],
  ]);
  // A controller that the scheduler does not list counts as not at work, so without this no site
  // with a controller would pass.
  const scheduled = objects.map(({ componentId }) => componentId).filter(id => id.startsWith('ctrl'));
  // The changes come last and replace a component as a whole, the scheduler too: `scheduler0:
  // ['']` leaves no list of controllers.
  return {
    apps: [],
    components: componentsOf({ ...Object.fromEntries(written), scheduler0: ['', { 'controllers.ids': scheduled }], ...changes }),
  };
}

/** Nobody uses it yet, or any more. */
const OWN_COUPLER: Components = { modbus4: ['Bridge.Modbus.Tcp'], io1: ['IO.WAGO', { 'modbus.id': 'modbus4' }] };
/**
 * Names every setting again, because a change is not merged with what the commissioning wrote.
 */
const limiter = (changes: Record<string, unknown>): Components => ({
  ctrlGridOptimizedCharge0: [
    'Controller.Ess.GridOptimizedCharge',
    { sellToGridLimitEnabled: true, maximumSellToGridPower: 0, mode: 'AUTOMATIC', ...changes },
  ],
});

// The second column changes the wanted answers, the third the site. A held '0.0' equals the wanted
// 0 as a number. A held '' does not, although Number('') is 0 as well: blank text is never
// compared as a number.
test.each<[string, SomeAnswers, Components, boolean]>([
  ['nothing else', {}, {}, true],
  ['another mode and address', {}, { ...limiter({ mode: 'MANUAL' }), modbus1: ['Bridge.Modbus.Tcp'] }, true],
  ['the limit in a form of its own', {}, limiter({ maximumSellToGridPower: '0.0' }), true],
  ['another limit', {}, limiter({ maximumSellToGridPower: 8000 }), false],
  ['no limit', {}, limiter({ maximumSellToGridPower: '' }), false],
  ['a limit that is off', {}, limiter({ sellToGridLimitEnabled: false }), false],
  ['a controller that is off', {}, limiter({ enabled: false }), false],
  ['another meter', {}, { meter0: ['Meter.Socomec.Threephase'] }, false],
  ['controllers that nobody runs', {}, { scheduler0: [''] }, false],
  ['an old limit', { feedInLimitation: { feedInType: FeedInType.NO_LIMITATION } }, {}, false],
  ['a bridge and a coupler of the customer', {}, OWN_COUPLER, true],
])('a Maxil 50 without feed-in that holds %s', (_, changed, changes, isHeld) => {
  const site = siteWith(settingsOf(MAXIL_50_BALANCING, { ...TCP, ...NO_FEED_IN }), changes);
  const wanted = settingsOf(MAXIL_50_BALANCING, { ...TCP, ...NO_FEED_IN, ...changed });
  // Both are needed: holdsSystem looks at factories, switches and leftovers and would accept a
  // limit of 8000, which only holdsFigures compares with the wanted 0.
  expect(holdsSystem(site, wanted, possible) && holdsFigures(site, wanted)).toBe(isHeld);
});

const wanted = { appId: 'App.A', alias: 'A', properties: { LIMIT: 0, TYPE: 'X', HAS_PV: false } };

// The second site passes without HAS_PV, since a missing setting equals false, and 'X ' is
// trimmed. IS_DIMMED fails because a setting that is on but not named would have to be switched
// off.
test.each([
  { apps: [], isHeld: false },
  { apps: [{ appId: 'App.A', properties: { LIMIT: '0.0', TYPE: 'X ', OTHER: false, TEXT: 'a' } }], isHeld: true },
  { apps: [{ appId: 'App.A', properties: { TYPE: 'X' } }], isHeld: false }, // no limit is not a limit of 0 W
  { apps: [{ appId: 'App.A', properties: { ...wanted.properties, HAS_PV: true } }], isHeld: false },
  { apps: [{ appId: 'App.A', properties: { ...wanted.properties, IS_DIMMED: true } }], isHeld: false },
  { apps: [{ appId: 'App.B', properties: wanted.properties }], isHeld: false },
  { apps: [wanted, { appId: 'App.B', properties: {} }], isHeld: false },
])('a site with the apps $apps', ({ apps, isHeld }) => {
  expect(holdsSystem({ apps, components: {} }, wanted, possible)).toBe(isHeld);
});

// A figure counts only while its switch is wanted on, so 5 against 20 passes with the reserve off.
// With `enabled: false` the component is read as if it had no properties, and the wanted switch is
// then missing.
test.each([
  { held: { isReserveSocEnabled: true, reserveSoc: 20 }, isHeld: true },
  { held: { isReserveSocEnabled: true, reserveSoc: 30 }, isHeld: false },
  { held: { isReserveSocEnabled: false, reserveSoc: 20 }, isHeld: false },
  { held: { isReserveSocEnabled: true, reserveSoc: 20, enabled: false }, isHeld: false },
  { named: { isReserveSocEnabled: false, reserveSoc: 5 }, held: { reserveSoc: 20 }, isHeld: true }, // it holds nothing back
  { named: {}, held: { isReserveSocEnabled: true }, isHeld: true },
])('a reserve of $named that is $held', ({ named = { isReserveSocEnabled: true, reserveSoc: 20 }, held, isHeld }) => {
  const wanted = { componentId: 'ctrl0', properties: toProperties(named) } as unknown as ConfigurationObject;
  expect(holdsFigures({ apps: [], components: componentsOf({ ctrl0: ['', held] }) }, [wanted])).toBe(isHeld);
});

const COUPLER = 'modbus4 io1 offGridSwitch0';
/**
 * Names io1 only within a channel address. That keeps io1 in the first pass, and in the second the
 * bridge modbus4 that io1 needs.
 */
const HEATING: Components = { ctrlChp0: ['Controller.ChannelSingleThreshold', { outputChannelAddress: 'io1/DigitalOutputM1C1' }] };

// The columns are the former model and answers, the new ones, what else is on the site, the ids to
// be removed and those that this commissioning has written. The last three rows differ in who
// vouches for the coupler: unwritten and unused it stays, written it goes, and written but used by
// the heating it stays again.
test.each<[SystemId, SomeAnswers, SystemId, SomeAnswers, Components, leftovers: string, written?: string[]]>([
  [MAXIL_50_BALANCING, { ...TCP, ...NO_FEED_IN }, MAXIL_50_BALANCING, RS485, {}, 'modbus3 ctrlGridOptimizedCharge0'],
  [MAXIL_30_NETZTRENNSTELLE, TCP, MAXIL_30_ANSCHLUSS, TCP, {}, `${COUPLER} ctrlEmergencyCapacityReserve0`],
  [MAXIL_30_NETZTRENNSTELLE, TCP, MAXIL_30_ANSCHLUSS, TCP, HEATING, 'offGridSwitch0 ctrlEmergencyCapacityReserve0'],
  [
    MAXIL_30_NETZTRENNSTELLE,
    TCP,
    MAXIL_30_NETZTRENNSTELLE,
    { ...TCP, emergencyReserve: { isEnabled: false, minValue: 15 } },
    {},
    'ctrlEmergencyCapacityReserve0',
  ],
  [
    MAXIL_30_ANSCHLUSS,
    RS485,
    MAXIL_30_ANSCHLUSS,
    RS485,
    { modbus3: ['Bridge.Modbus.Tcp'], evcs0: ['Evcs.Keba.KeContact', { 'modbus.id': 'modbus3' }] },
    '',
  ],
  [MAXIL_30_ANSCHLUSS, RS485, MAXIL_30_ANSCHLUSS, RS485, { io1: ['IO.KMtronic'] }, ''],
  [MAXIL_50_BALANCING, TCP, MAXIL_50_BALANCING, RS485, OWN_COUPLER, 'modbus3'],
  [MAXIL_50_BALANCING, TCP, MAXIL_50_BALANCING, RS485, OWN_COUPLER, 'modbus3 modbus4 io1', ['modbus4', 'io1']],
  [MAXIL_50_BALANCING, TCP, MAXIL_50_BALANCING, RS485, { ...OWN_COUPLER, ...HEATING }, 'modbus3', ['modbus4', 'io1']],
])('%j with %j becomes %j with %j', (formerId, former, systemId, answers, others, leftovers, written) => {
  const site = siteWith(settingsOf(formerId, former), others);
  const found = findLeftovers(site, settingsOf(systemId, answers), possible, written);
  // The order matters: leftovers keep the order in which the site lists its components.
  expect(found.map(({ componentId }) => componentId).join(' ')).toBe(leftovers);
  // As soon as the site has an app, no single component is a leftover.
  expect(findLeftovers({ ...site, apps: [wanted] }, settingsOf(systemId, answers), possible)).toEqual([]);
});

test('an app replaces what is of another kind, although it brings a component of the same name, and what only served that', () => {
  const battery = { componentId: 'battery0', factoryId: 'Battery.Home', alias: '', mode: 'remove-and-configure' } as ConfigurationObject;
  // For a component of the app manager the factory must match too. Without this mark the id alone
  // makes it wanted.
  const byApp = [battery, { ...battery, componentId: 'ess0', factoryId: 'Ess.Generic.ManagedSymmetric' }].map(object => ({
    ...object,
    baseMode: BaseMode.AppManager,
  }));
  const board: Components = { ...OWN_COUPLER, modbus3: ['Bridge.Modbus.Serial'], io0: ['IO.KMtronic', { 'modbus.id': 'modbus3' }] };
  const system: Components = {
    battery0: ['Battery.Tirvane.Maxil', { batteryStartStopRelay: 'io0/Relay8' }],
    ess0: ['Ess.Generic.ManagedSymmetric', { 'battery.id': 'battery0' }],
  };
  const idsOf = (plans: Components, wanted: ConfigurationObject[]) =>
    findLeftovers({ apps: [], components: componentsOf(plans) }, wanted, possible).map(({ componentId }) => componentId);
  // battery0 is of another factory than the app's and goes. With it goes io0, which only switched
  // its relay, and then modbus3, which only served io0. The unused modbus4 and io1 stay.
  expect(idsOf({ ...board, ...system }, byApp)).toEqual(['modbus3', 'io0', 'battery0']);
  // Here battery0 is wanted by its id, yet the board still goes: a wanted component does not hold
  // on to what its former settings referred to.
  expect(idsOf({ ...board, ...system }, [battery])).toEqual(['modbus3', 'io0', 'ess0']);
  // Without a battery that refers to it, the same board may be the customer's.
  expect(idsOf(board, byApp)).toEqual([]);
});
