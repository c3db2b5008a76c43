/*
 * Checks what commissioning a Maxil system puts onto a site: its components with their order and
 * properties, its network addresses, and what the protocol and summary say of it. The tests build
 * a site with `commission` from a system, some answers and prepared replies to requests, run its
 * configurator and compare what comes out. `components` turns the configuration objects into one
 * text per component id, so a table row can state a whole configuration. The network tests watch
 * requests and toasts instead, since that work may go on after the configurator is there.
 */
import { commission, type SomeAnswers } from '../commissioning.fixture';
import { expect, test, vi } from 'vitest';
import { Category } from '@shared/jsonrpc/commissioning';
import type { NetworkConfig } from '@shared/jsonrpc/host';
import { Country } from '@shared/type/country';
import { GridMeter } from '@shared/type/meter';
import { FeedInType, GridSetting, ModbusBridgeType, SystemId, View } from '../../enums';
import { Coupler } from '../../coupler';

const { MAXIL_30_ANSCHLUSS: BOX, MAXIL_30_NETZTRENNSTELLE: DISCONNECTION, MAXIL_50_BALANCING: MAXIL_50, MAXIL_92 } = SystemId;

const TCP = { modbusBridgeType: ModbusBridgeType.TCP_IP };
const RS485 = { modbusBridgeType: ModbusBridgeType.RS485 };
/**
 * In the table of orders, the rows with these answers are the ones that expect LIMITER.
 */
const LIMITED = { feedInLimitation: { feedInType: FeedInType.DYNAMIC_LIMITATION, maximumFeedInPower: 21000 } };
/**
 * The addresses go onto `eth1`; without that interface, commissioning ends in the toasts tested
 * further down.
 */
const NETWORK = { getNetworkConfig: { interfaces: { eth1: {} } } };

/**
 * Values pass through JSON.stringify, so the text tells a string from a number: `port="502"`, but
 * `modbusUnitId=6`. The ids aren't integers, so the object keeps the configurator's order, on
 * which the order test relies. An id that came twice would keep its first place but show its last
 * properties.
 */
async function components(systemId: SystemId, answers: SomeAnswers) {
  const objects = (await commission(systemId, answers, NETWORK).configurator()).getConfigurationObjectsToBeConfigured();
  return Object.fromEntries(
    objects.map(({ componentId, factoryId, properties = [] }) => [
      componentId,
      [factoryId, ...properties.map(({ name, value }) => `${name}=${JSON.stringify(value)}`)].join(' '),
    ]),
  );
}

const [LIMITER, BALANCING, RESERVE] = ['ctrlGridOptimizedCharge0', 'ctrlBalancing0', 'ctrlEmergencyCapacityReserve0'];
/**
 * Usable only where these three are neighbours; the first row below has `ess0` among them and
 * spells them out.
 */
const DEVICES = 'meter0 battery0 batteryInverter0';

// The bridge type moves ids as well as places. At the disconnection point, TCP puts `modbus3`
// right after `modbus0` and adds a `modbus4`; RS485 has no `modbus4`, and its `modbus3` follows
// `modbus1`.
test.each([
  [BOX, { ...TCP, ...LIMITED }, `modbus0 modbus3 io0 modbus1 modbus2 meter0 battery0 ess0 batteryInverter0 ${LIMITER} ${BALANCING}`],
  [BOX, RS485, `modbus0 io0 modbus1 modbus2 ${DEVICES} ess0 ${BALANCING}`],
  [
    DISCONNECTION,
    { ...TCP, ...LIMITED },
    `modbus0 modbus3 io0 modbus4 modbus1 io1 offGridSwitch0 modbus2 ${DEVICES} ess0 ${RESERVE} ${LIMITER} ${BALANCING}`,
  ],
  [
    DISCONNECTION,
    { ...RS485, ...LIMITED },
    `modbus0 io0 modbus1 modbus3 modbus2 io1 offGridSwitch0 ${DEVICES} ${LIMITER} ess0 ${RESERVE} ${BALANCING}`,
  ],
  [DISCONNECTION, RS485, `modbus0 io0 modbus1 modbus3 modbus2 io1 offGridSwitch0 ${DEVICES} ${BALANCING} ess0 ${RESERVE}`],
  [MAXIL_50, { ...TCP, ...LIMITED }, `modbus0 modbus3 io0 modbus1 modbus2 ${DEVICES} ess0 ${LIMITER} ${BALANCING}`],
  [MAXIL_50, RS485, `modbus0 io0 modbus1 modbus2 ${DEVICES} ess0 ${BALANCING}`],
])('the order of the components of %j with %j', async (systemId, answers, order) => {
  expect(Object.keys(await components(systemId, answers)).join(' ')).toBe(order);
  // The controllers keep one fixed order, whatever the order of creation: with RS485 and a
  // limitation, LIMITER is created before RESERVE but still listed after it.
  expect(commission(systemId, answers).controllers()).toEqual([RESERVE, LIMITER, BALANCING].filter(id => order.includes(id)));
});

const BRIDGE = 'logVerbosity="NONE" invalidateElementsAfterReadErrors=3';

test('a Maxil 50 on a serial line reaches its devices at their addresses', async () => {
  const serial = (port: string) =>
    `Bridge.Modbus.Serial enabled=true portName="/dev/${port}" baudRate=9600 databits=8 stopbits="ONE" parity="NONE" ${BRIDGE}`;
  const lineSideMeterFuse = { category: Category.LINE_SIDE_METER_FUSE_MAXIL, meterType: GridMeter.SOCOMEC };
  // Components left out here, such as `ess0`, aren't compared, but each listed text must match in
  // full.
  expect(await components(MAXIL_50, { ...RS485, lineSideMeterFuse })).toMatchObject({
    modbus0: serial('ttyAMA0'),
    io0: 'IO.KMtronic enabled=true modbus.id="modbus0" modbusUnitId=6',
    modbus1: `Bridge.Modbus.Tcp enabled=true ip="10.4.0.10" port="502" ${BRIDGE}`,
    modbus2: serial('ttySC0'),
    meter0: 'Meter.Socomec.Threephase enabled=true modbus.id="modbus2" type="GRID" modbusUnitId=5',
    batteryInverter0: 'Battery-Inverter.Kaco.BlueplanetGridsave enabled=true modbus.id="modbus1" startStop="AUTO"',
  });
});

// `m` is the module number in the names of the inputs; the outputs are on module 1 with either
// coupler. The coupler's bridge follows from the order above: `modbus4` with TCP, `modbus3` with
// RS485.
test.each([
  {
    answers: TCP,
    coupler: Coupler.WAGO,
    io1: 'IO.WAGO enabled=true modbus.id="modbus4" username="admin" password="plix"',
    start: '',
    m: 1,
  },
  {
    answers: RS485,
    coupler: Coupler.WEIDMUELLER,
    io1: 'IO.Weidmueller.UR20 enabled=true modbus.id="modbus3" modbusUnitId=1',
    start: 'enabled=true ',
    m: 0,
  },
])('the coupler $io1', async ({ answers, coupler, io1, start, m }) => {
  // Emergency power alone is enough for the reserve controller: it exists although its reserve is
  // disabled, and it carries 5, not the 15 of `minValue`.
  expect(await components(DISCONNECTION, { ...answers, emergencyReserve: { isEnabled: true, minValue: 15, coupler } })).toMatchObject({
    io1,
    offGridSwitch0:
      `Io.Off.Grid.Switch ${start}inputGridStatus="io1/DigitalInputM${m}C2" inputGroundingContactor="io1/DigitalInputM${m}C3" ` +
      `inputMainContactor="io1/DigitalInputM${m}C1" outputGroundingContactor="io1/DigitalOutputM1C2" outputMainContactor="io1/DigitalOutputM1C1"`,
    [RESERVE]: 'Controller.Ess.EmergencyCapacityReserve enabled=true ess.id="ess0" isReserveSocEnabled=false reserveSoc=5',
  });
});

test('without emergency power the grid-disconnection point gets no reserve, and the protocol says so', async () => {
  const answers = { ...TCP, emergencyReserve: { isEnabled: false, minValue: 15, value: 20 } };
  expect(await components(DISCONNECTION, answers)).not.toHaveProperty(RESERVE);
  const site = commission(DISCONNECTION, answers);
  expect(site.controllers()).toEqual([BALANCING]);
  // The value of 20 must not show up, as it means nothing without emergency power.
  expect(await site.ownItems()).toEqual(['EMERGENCY_RESERVE_LABEL: no']);
  expect((await components(BOX, TCP))['batteryInverter0']).toContain('emergencyPower="DISABLE"');
});

test('both addresses end up on the interface, once', async () => {
  let network: NetworkConfig = { interfaces: { eth1: { dhcp: true, gateway: '10.0.0.1', dns: '10.0.0.1', metric: 7 } } };
  const site = commission(DISCONNECTION, TCP, {
    // Functions instead of fixed replies, so that the second run reads what the first has written.
    getNetworkConfig: () => network,
    setNetworkConfig: (changed: NetworkConfig) => (network = changed),
  });
  await site.configurator();
  await site.configurator();
  // Two runs with two addresses make four reads. They may still be under way when `configurator()`
  // resolves, hence the waiting.
  await vi.waitFor(() => expect(site.sent('getNetworkConfig')).toHaveLength(4));
  const addresses = [
    { label: '', address: '192.168.0.9', subnetmask: '255.255.255.0' },
    { label: '', address: '192.168.1.49', subnetmask: '255.255.255.252' },
  ];
  // `dhcp` and `metric` survive the change, while `gateway` and `dns` must be null; leaving them
  // out would not pass.
  expect(network).toEqual({ interfaces: { eth1: { dhcp: true, gateway: null, dns: null, metric: 7, addresses } } });
  // One write for each address, so the repeated run adds nothing.
  expect(site.sent('setNetworkConfig')).toHaveLength(2);
  expect(site.toasts).toEqual([]);
});

// First the interface is missing, then it is there but the write fails. Both must end in the same
// two toasts, one for each address.
test.each([
  { getNetworkConfig: { interfaces: { eth0: {} } } },
  {
    ...NETWORK,
    setNetworkConfig: () => {
      throw new Error('Refused');
    },
  },
])('the installer is told of each address that could not be added: %j', async results => {
  const site = commission(DISCONNECTION, TCP, results);
  // Must resolve even so: a failed address doesn't stop the commissioning.
  await site.configurator();
  await vi.waitFor(() => expect(site.toasts).toEqual(['IP_ADDRESS_ERROR', 'IP_ADDRESS_WARNING']));
});

test('a Maxil 92 abroad has neither a grid setting nor a limiter; back in Germany it is asked for both again', async () => {
  const site = commission(MAXIL_92, { gridSetting: GridSetting.VDE_AR_N_4110, location: { country: Country.AUSTRIA } });
  const { ibn } = site;
  await site.configurator();
  // Compared in full, so the answered grid setting must not be sent from abroad.
  expect(site.sent('getEstimatedConfiguration')[0]['properties']).toEqual({
    SAFETY_COUNTRY: 'AUSTRIA',
    FEED_IN_TYPE: 'NO_LIMITATION',
    BATTERY_TARGET: 'START',
    HAS_ESS_LIMITER_14A: false,
  });
  expect(await site.ownItems()).toEqual(['TITLE: no']);
  expect(site.summary().slice(1)).toEqual(['NO_LIMITATION: yes', 'COUNTRY_SETTING: austria', 'TITLE: no']);
  expect(ibn.views).not.toContain(View.ConfigurationGridSetting);

  ibn.answers.location = { isEqualToCustomerData: true };
  // StorageSystemIbn notes whether the limiter step was there before the views are renewed. Here
  // it was not and now is, so `isController14aActivated` becomes `!false`, which is true; on the
  // way abroad it became false.
  ibn.removeOrAddView(site.edge);
  expect(ibn.views).toEqual(commission(MAXIL_92).ibn.views);
  // The VDE_AR_N_4110 answered at the start doesn't come back.
  expect(ibn.answers).toMatchObject({ gridSetting: null, isController14aActivated: true });
});
