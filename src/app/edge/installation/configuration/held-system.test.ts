import { commission, type SomeAnswers } from '../systems/commissioning.fixture';
import { expect, test } from 'vitest';
import { FeedInType, ModbusBridgeType, SystemId } from '../enums';
import { possibleComponents } from '../steps/run/site-systems';
import { BaseMode, type ConfigurationObject } from './configuration-object';
import { findDifferences, findLeftovers, type HeldSystem } from './held-system';

const { MAXIL_30_ANSCHLUSS, MAXIL_30_NETZTRENNSTELLE, MAXIL_50_BALANCING } = SystemId;
const TCP = { modbusBridgeType: ModbusBridgeType.TCP_IP };
const RS485 = { modbusBridgeType: ModbusBridgeType.RS485 };
const NO_FEED_IN = { feedInLimitation: { feedInType: FeedInType.DYNAMIC_LIMITATION, maximumFeedInPower: 0 } };

type Components = Record<string, [factoryId: string, properties?: Record<string, unknown>]>;

const settingsOf = (systemId: SystemId, answers: SomeAnswers) => {
  const { ibn } = commission(systemId, answers);
  return ibn.getSiteSettings(ibn.answers) as ConfigurationObject[];
};
const possible = possibleComponents(commission(MAXIL_50_BALANCING).ibn.translate);

const componentsOf = (plans: Components): HeldSystem['components'] =>
  Object.fromEntries(Object.entries(plans).map(([id, [factoryId, properties = {}]]) => [id, { factoryId, properties }]));

/** A site that was commissioned with these answers, and what others have changed there. */
function siteWith(objects: ConfigurationObject[], changes: Components = {}): HeldSystem {
  const written = objects.map(({ componentId, factoryId, properties = [] }) => [
    componentId,
    [factoryId, Object.fromEntries(properties.map(({ name, value }) => [name, value]))],
  ]);
  const scheduled = objects.map(({ componentId }) => componentId).filter(id => id.startsWith('ctrl'));
  return {
    apps: [],
    components: componentsOf({ ...Object.fromEntries(written), scheduler0: ['', { 'controllers.ids': scheduled }], ...changes }),
  };
}

const BRIDGE = { enabled: true, ip: '10.4.0.10', logVerbosity: 'NONE', invalidateElementsAfterReadErrors: '3' };

test.each<[string, SomeAnswers, Components, string[]]>([
  ['nothing else', {}, {}, []],
  ['a number as text, and one more property', {}, { modbus1: ['Bridge.Modbus.Tcp', { ...BRIDGE, port: 502, more: true }] }, []],
  [
    'another address',
    {},
    { modbus1: ['Bridge.Modbus.Tcp', { ...BRIDGE, ip: '10.4.0.11', port: 502 }] },
    ['modbus1/ip: 10.4.0.11 for 10.4.0.10'],
  ],
  ['another factory', {}, { modbus1: ['Bridge.Modbus.Serial', BRIDGE] }, ['modbus1: Bridge.Modbus.Serial for Bridge.Modbus.Tcp']],
  ['controllers that nobody runs', {}, { scheduler0: [''] }, ['idle ctrlGridOptimizedCharge0', 'idle ctrlBalancing0']],
  ['an old limit', { feedInLimitation: { feedInType: FeedInType.NO_LIMITATION } }, {}, ['ctrlGridOptimizedCharge0']],
])('a Maxil 50 without feed-in that holds %s', (_, answers, changes, differences) => {
  const site = siteWith(settingsOf(MAXIL_50_BALANCING, { ...TCP, ...NO_FEED_IN }), changes);
  expect(findDifferences(site, settingsOf(MAXIL_50_BALANCING, { ...TCP, ...NO_FEED_IN, ...answers }), possible)).toEqual(differences);
});

const wanted = { appId: 'App.A', alias: 'A', properties: { LIMIT: 0, TYPE: 'X', HAS_PV: false } };

test.each([
  { apps: [], differences: ['no App.A'] },
  { apps: [{ appId: 'App.A', properties: { LIMIT: '0', TYPE: 'X', OTHER: false, TEXT: 'a' } }], differences: [] },
  { apps: [{ appId: 'App.A', properties: { TYPE: 'X' } }], differences: ['LIMIT:  for 0'] }, // no limit is not a limit of 0 W
  { apps: [{ appId: 'App.A', properties: { ...wanted.properties, HAS_PV: true } }], differences: ['HAS_PV: true for '] },
  { apps: [{ appId: 'App.A', properties: { ...wanted.properties, IS_DIMMED: true } }], differences: ['IS_DIMMED'] },
  { apps: [{ appId: 'App.B', properties: wanted.properties }], differences: ['App.B', 'no App.A'] },
  { apps: [wanted, { appId: 'App.B', properties: {} }], differences: ['App.B'] },
])('a site with the apps $apps differs in $differences', ({ apps, differences }) => {
  expect(findDifferences({ apps, components: {} }, wanted, possible)).toEqual(differences);
});

const COUPLER = 'modbus4 io1 offGridSwitch0';
const HEATING: Components = { ctrlChp0: ['Controller.ChannelSingleThreshold', { outputChannelAddress: 'io1/DigitalOutputM1C1' }] };

test.each<[SystemId, SomeAnswers, SystemId, SomeAnswers, Components, string]>([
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
])('%j with %j becomes %j with %j', (formerId, former, systemId, answers, others, leftovers) => {
  const site = siteWith(settingsOf(formerId, former), others);
  const found = findLeftovers(site, settingsOf(systemId, answers), possible);
  expect(found.map(({ componentId }) => componentId).join(' ')).toBe(leftovers);
  expect(findLeftovers({ ...site, apps: [wanted] }, settingsOf(systemId, answers), possible)).toEqual([]);
});

test('an app replaces what is of another kind, although it brings a component of the same name', () => {
  const battery = { componentId: 'battery0', factoryId: 'Battery.Home', alias: '', mode: 'remove-and-configure' } as ConfigurationObject;
  const components = componentsOf({
    battery0: ['Battery.Tirvane.Maxil'],
    ess0: ['Ess.Generic.ManagedSymmetric', { 'battery.id': 'battery0' }],
  });
  const held = { apps: [], components };
  const byApp = [battery, { ...battery, componentId: 'ess0', factoryId: 'Ess.Generic.ManagedSymmetric' }].map(object => ({
    ...object,
    baseMode: BaseMode.AppManager,
  }));
  expect(findLeftovers(held, byApp, possible).map(({ componentId }) => componentId)).toEqual(['battery0']);
  expect(findLeftovers(held, [battery], possible).map(({ componentId }) => componentId)).toEqual(['ess0']);
});
