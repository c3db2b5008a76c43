/*
 * Provides the building blocks from which the component lists are put together. The other builders
 * go through component, which adds the enabled flag and the configuration mode. The blocks are
 * tied by fixed ids: modbus0 leads to the battery, modbus1 to the inverter and modbus2 to the
 * meter, while battery0, batteryInverter0 and meter0 are what storage and controllers refer to. A
 * list must therefore contain the components that its members name.
 */
import { GridMeter, toFactoryId } from '@shared/type/meter';
import type { Answers, ComponentMaxilAnswers } from '../../answers';
import { ConfigurationMode, type ConfigurationObject, toProperties } from '../../configuration/configuration-object';
import { FeedInType, ModbusBridgeType } from '../../enums';

// The components that a Maxil 30 and 50 have in common. The devices leave the factory with these addresses.

export const NAMES = 'INSTALLATION.CONFIGURATION_EXECUTE';
const BRIDGE = { logVerbosity: 'NONE', invalidateElementsAfterReadErrors: 3 };
const STORAGE_AND_METER = { 'ess.id': 'ess0', 'meter.id': 'meter0' };

/** `alias` is the key of a text. */
export function component(componentId: string, factoryId: string, alias: string, properties: object): ConfigurationObject {
  // Enabled comes before the given properties, so a caller can still override it.
  return {
    componentId,
    factoryId,
    alias,
    properties: toProperties({ enabled: true, ...properties }),
    mode: ConfigurationMode.RemoveAndConfigure,
  };
}

export function tcpBridge(id: string, alias: string, ip: string, port = '502'): ConfigurationObject {
  return component(id, 'Bridge.Modbus.Tcp', alias, { ip, port, ...BRIDGE });
}

/**
 * The default port is the line of the battery or relay board; the meter names a port of its own.
 */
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

export function isBatteryOnNetwork({ modbusBridgeType }: ComponentMaxilAnswers): boolean {
  return modbusBridgeType === ModbusBridgeType.TCP_IP;
}

export function isFeedInLimited({ feedInLimitation }: Answers): boolean {
  return feedInLimitation.feedInType === FeedInType.DYNAMIC_LIMITATION;
}

/** The bridge to the battery, and the relay board: it shares the battery's line, unless the battery is on the network. */
export function batteryLine(answers: ComponentMaxilAnswers, batteryBridgeAlias: string): ConfigurationObject[] {
  // On the network the battery is reached through TCP, and the relay board gets a serial bridge of
  // its own, modbus3. Otherwise one serial bridge, modbus0, serves both.
  const bridges = isBatteryOnNetwork(answers)
    ? [tcpBridge('modbus0', batteryBridgeAlias, '192.168.0.7', '20108'), serialBridge('modbus3', `${NAMES}.COMMUNICATION_WITH_RELAY`)]
    : [serialBridge('modbus0', batteryBridgeAlias)];
  // The relay board hangs on the last bridge: modbus3 with a battery on the network, else modbus0.
  // Neither list is empty, so the last entry exists. Unit id 6 tells the board from the battery,
  // which has 1 on the shared line.
  return [
    ...bridges,
    component('io0', 'IO.KMtronic', `${NAMES}.RELAY_BOARD`, { 'modbus.id': bridges.at(-1)!.componentId, modbusUnitId: 6 }),
  ];
}

export const inverterBridge = (ip: string) => tcpBridge('modbus1', `${NAMES}.COMMUNICATION_WITH_BATTERY_INVERTER`, ip);
export const METER_BRIDGE = serialBridge('modbus2', `${NAMES}.COMMUNICATION_WITH_METER`, '/dev/ttySC0');
/**
 * Names relay 8 of io0, the board that batteryLine creates, so a list with this battery needs that
 * line too.
 */
export const BATTERY = component('battery0', 'Battery.Tirvane.Maxil', `${NAMES}.BATTERY`, {
  startStop: 'AUTO',
  'modbus.id': 'modbus0',
  batteryStartStopRelay: 'io0/Relay8',
  modbusUnitId: 1,
});

/**
 * The default meter type applies only when none is set; a null would not be replaced.
 */
export function gridMeter({ lineSideMeterFuse: { meterType = GridMeter.KDK } }: Answers): ConfigurationObject {
  return component('meter0', toFactoryId(meterType), `${NAMES}.GRID_METER`, {
    'modbus.id': 'modbus2',
    type: 'GRID',
    modbusUnitId: 5,
  });
}

/**
 * Properties in more can replace the start target and the inverter, but not the battery, which is
 * set after them.
 */
export function storage(factoryId = 'Ess.Generic.ManagedSymmetric', more = {}): ConfigurationObject {
  return component('ess0', factoryId, `${NAMES}.STORAGE_SYSTEM`, {
    startStop: 'START',
    'batteryInverter.id': 'batteryInverter0',
    ...more,
    'battery.id': 'battery0',
  });
}

/**
 * Gives a list of one or none, so callers can spread it without a check of their own. A missing
 * maximum power becomes 0.
 */
export function limiters(answers: Answers): ConfigurationObject[] {
  const limiter = component('ctrlGridOptimizedCharge0', 'Controller.Ess.GridOptimizedCharge', `${NAMES}.GRID_OPTIMIZED_CHARGE`, {
    ...STORAGE_AND_METER,
    sellToGridLimitEnabled: true,
    maximumSellToGridPower: answers.feedInLimitation.maximumFeedInPower ?? 0,
    delayChargeRiskLevel: 'MEDIUM',
    mode: 'AUTOMATIC',
    manualTargetTime: '17:00',
    debugMode: false,
    sellToGridLimitRampPercentage: 2,
  });
  return isFeedInLimited(answers) ? [limiter] : [];
}

export function balancing(alias: string): ConfigurationObject {
  // Aims for 0 at the grid meter, so that the storage covers the site's own consumption.
  return component('ctrlBalancing0', 'Controller.Symmetric.Balancing', alias, { ...STORAGE_AND_METER, targetGridSetpoint: 0 });
}
