import type { AbstractIbn } from '../../abstract-ibn';
import { ConfigurationMode, type ConfigurationObject, toProperties } from '../../configuration/configuration-object';
import { FeedInType, ModbusBridgeType } from '../../enums';
import { Coupler, COUPLERS, GridMeter, METER_FACTORY_IDS } from '../../tables';

// The components of a Maxil 30 and 50, in the order in which a site gets them. The devices leave the factory with these addresses.

const NAMES = 'INSTALLATION.CONFIGURATION_EXECUTE';
const BRIDGE = { logVerbosity: 'NONE', invalidateElementsAfterReadErrors: 3 };
const STORAGE_AND_METER = { 'ess.id': 'ess0', 'meter.id': 'meter0' };

/** `alias` is the key of a text until the list is complete. */
function component(componentId: string, factoryId: string, alias: string, properties: object): ConfigurationObject {
  return {
    componentId,
    factoryId,
    alias,
    properties: toProperties({ enabled: true, ...properties }),
    mode: ConfigurationMode.RemoveAndConfigure,
  };
}

function named({ translate }: AbstractIbn, components: ConfigurationObject[]): ConfigurationObject[] {
  return components.map(object => ({ ...object, alias: translate.instant(object.alias) }));
}

function tcpBridge(id: string, alias: string, ip: string, port = '502'): ConfigurationObject {
  return component(id, 'Bridge.Modbus.Tcp', alias, { ip, port, ...BRIDGE });
}

function serialBridge(id: string, alias: string, portName = '/dev/ttyAMA0'): ConfigurationObject {
  return component(id, 'Bridge.Modbus.Serial', alias, {
    portName,
    baudRate: 9600,
    databits: 8,
    stopbits: 'ONE',
    parity: 'NONE',
    ...BRIDGE,
  });
}

export function isBatteryOnNetwork({ modbusBridgeType }: AbstractIbn): boolean {
  return modbusBridgeType === ModbusBridgeType.TCP_IP;
}

export function isFeedInLimited({ feedInLimitation }: AbstractIbn): boolean {
  return feedInLimitation.feedInType === FeedInType.DYNAMIC_LIMITATION;
}

/** Everything up to the battery. The relay board shares the battery's line, unless the battery is on the network. */
function devices(ibn: AbstractIbn, batteryBridgeAlias: string, inverterIp: string): ConfigurationObject[] {
  const bridges = isBatteryOnNetwork(ibn)
    ? [tcpBridge('modbus0', batteryBridgeAlias, '192.168.0.7', '20108'), serialBridge('modbus3', `${NAMES}.COMMUNICATION_WITH_RELAY`)]
    : [serialBridge('modbus0', batteryBridgeAlias)];
  const meter = METER_FACTORY_IDS[ibn.lineSideMeterFuse.meterType ?? GridMeter.KDK];
  return [
    ...bridges,
    component('io0', 'IO.KMtronic', `${NAMES}.RELAY_BOARD`, { 'modbus.id': bridges.at(-1)!.componentId, modbusUnitId: 6 }),
    tcpBridge('modbus1', `${NAMES}.COMMUNICATION_WITH_BATTERY_INVERTER`, inverterIp),
    serialBridge('modbus2', `${NAMES}.COMMUNICATION_WITH_METER`, '/dev/ttySC0'),
    component('meter0', meter, `${NAMES}.GRID_METER`, { 'modbus.id': 'modbus2', type: 'GRID', modbusUnitId: 5 }),
    component('battery0', 'Battery.Tirvane.Maxil', `${NAMES}.BATTERY`, {
      startStop: 'AUTO',
      'modbus.id': 'modbus0',
      batteryStartStopRelay: 'io0/Relay8',
      modbusUnitId: 1,
    }),
  ];
}

function storage(factoryId = 'Ess.Generic.ManagedSymmetric', more = {}): ConfigurationObject {
  return component('ess0', factoryId, `${NAMES}.STORAGE_SYSTEM`, {
    startStop: 'START',
    'batteryInverter.id': 'batteryInverter0',
    ...more,
    'battery.id': 'battery0',
  });
}

function storageControllers(ibn: AbstractIbn, balancingAlias: string): ConfigurationObject[] {
  const limiter = component('ctrlGridOptimizedCharge0', 'Controller.Ess.GridOptimizedCharge', `${NAMES}.GRID_OPTIMIZED_CHARGE`, {
    ...STORAGE_AND_METER,
    sellToGridLimitEnabled: true,
    maximumSellToGridPower: ibn.feedInLimitation.maximumFeedInPower ?? 0,
    delayChargeRiskLevel: 'MEDIUM',
    mode: 'AUTOMATIC',
    manualTargetTime: '17:00',
    debugMode: false,
    sellToGridLimitRampPercentage: 2,
  });
  return [
    ...(isFeedInLimited(ibn) ? [limiter] : []),
    component('ctrlBalancing0', 'Controller.Symmetric.Balancing', balancingAlias, { ...STORAGE_AND_METER, targetGridSetpoint: 0 }),
  ];
}

export function maxil50Components(ibn: AbstractIbn): ConfigurationObject[] {
  return named(ibn, [
    ...devices(ibn, `${NAMES}.BATTERY_INTERFACE`, '10.4.0.10'),
    component('batteryInverter0', 'Battery-Inverter.Kaco.BlueplanetGridsave', `${NAMES}.BATTERY_INVERTER`, {
      'modbus.id': 'modbus1',
      startStop: 'AUTO',
    }),
    storage(),
    ...storageControllers(ibn, 'INSTALLATION.CONFIGURATION_FEATURES_STORAGE_SYSTEM.BALANCING'),
  ]);
}

/** Without the storage, which each variant puts in at its own place. */
function maxil30Components(ibn: AbstractIbn, emergencyPower: 'ENABLE' | 'DISABLE'): ConfigurationObject[] {
  return [
    ...devices(ibn, `${NAMES}.COMMUNICATION_WITH_BATTERY`, '192.168.1.11'),
    component('batteryInverter0', 'Battery-Inverter.Sinexcel', `${NAMES}.BATTERY_INVERTER`, {
      'modbus.id': 'modbus1',
      countryCode: 'GERMANY',
      startStop: 'AUTO',
      emergencyPower,
    }),
    ...storageControllers(ibn, `${NAMES}.SELF_CONSUMPTION`),
  ];
}

export function connectionBoxComponents(ibn: AbstractIbn): ConfigurationObject[] {
  const components = maxil30Components(ibn, 'DISABLE');
  components.splice(7, 0, storage());
  return named(ibn, components);
}

export function gridDisconnectionComponents(ibn: AbstractIbn, couplerPassword: string): ConfigurationObject[] {
  const { isEnabled, isReserveSocEnabled = false, value, coupler = Coupler.WAGO } = ibn.emergencyReserve!;
  const bridgeId = isBatteryOnNetwork(ibn) ? 'modbus4' : 'modbus3';
  const reserve = component(
    'ctrlEmergencyCapacityReserve0',
    'Controller.Ess.EmergencyCapacityReserve',
    `${NAMES}.EMERGENCY_CAPACITY_RESERVE`,
    { 'ess.id': 'ess0', isReserveSocEnabled, reserveSoc: value ?? 5 },
  );
  const components = maxil30Components(ibn, 'ENABLE');
  components.splice(3, 0, tcpBridge(bridgeId, COUPLERS[coupler].alias, '192.168.1.50'));
  components.splice(5, 0, ...couplerAndSwitch(coupler, bridgeId, couplerPassword));
  components.splice(
    11,
    0,
    storage('Ess.Generic.OffGrid', { 'offGridSwitch.id': 'offGridSwitch0' }),
    // Without emergency power, a controller that is left from an earlier configuration must go.
    isEnabled ? reserve : { ...reserve, mode: ConfigurationMode.RemoveOnly },
  );
  return named(ibn, components);
}

function couplerAndSwitch(coupler: Coupler, bridgeId: string, password: string): ConfigurationObject[] {
  const { access, inputModule, enabled } = {
    [Coupler.WEIDMUELLER]: { access: { modbusUnitId: 1 }, inputModule: 0, enabled: { enabled: true } },
    [Coupler.WAGO]: { access: { username: 'admin', password }, inputModule: 1, enabled: {} },
  }[coupler];
  const contacts = {
    inputGridStatus: `io1/DigitalInputM${inputModule}C2`,
    inputGroundingContactor: `io1/DigitalInputM${inputModule}C3`,
    inputMainContactor: `io1/DigitalInputM${inputModule}C1`,
    outputGroundingContactor: 'io1/DigitalOutputM1C2',
    outputMainContactor: 'io1/DigitalOutputM1C1',
  };
  return [
    component('io1', COUPLERS[coupler].factoryId, `${NAMES}.FIELD_BUS_COUPLER`, { 'modbus.id': bridgeId, ...access }),
    {
      ...component('offGridSwitch0', 'Io.Off.Grid.Switch', `${NAMES}.CONTROL_GRID_POINT`, {}),
      properties: toProperties({ ...enabled, ...contacts }),
    },
  ];
}
