/*
 * Assembles the component lists of the Maxil 50 and of both Maxil 30 variants from the building
 * blocks in maxil-devices. Components refer to each other by id, such as modbus1 for the
 * inverter's bridge, so an id changed in one place has to change wherever it is used. The answers
 * decide whether the battery is on the network, whether a limiter exists and, with a
 * grid-disconnection point, which coupler and reserve are added. That connection also shifts some
 * ids and positions.
 */
import type { ComponentMaxilAnswers } from '../../answers';
import { type ConfigurationObject, toProperties } from '../../configuration/configuration-object';
import { Coupler, COUPLERS, toFactoryId } from '../../coupler';
import {
  balancing,
  BATTERY,
  batteryLine,
  component,
  gridMeter,
  inverterBridge,
  isBatteryOnNetwork,
  limiters,
  METER_BRIDGE,
  NAMES,
  storage,
  tcpBridge,
} from './maxil-devices';

// The components of a Maxil 30 and 50, in the order in which a site gets them.

export function maxil50Components(answers: ComponentMaxilAnswers): ConfigurationObject[] {
  return [
    ...batteryLine(answers, `${NAMES}.BATTERY_INTERFACE`),
    inverterBridge('10.4.0.10'),
    METER_BRIDGE,
    gridMeter(answers),
    BATTERY,
    component('batteryInverter0', 'Battery-Inverter.Kaco.BlueplanetGridsave', `${NAMES}.BATTERY_INVERTER`, {
      'modbus.id': 'modbus1',
      startStop: 'AUTO',
    }),
    storage(),
    ...limiters(answers),
    balancing('INSTALLATION.CONFIGURATION_FEATURES_STORAGE_SYSTEM.BALANCING'),
  ];
}

const MAXIL_30_BATTERY_BRIDGE = `${NAMES}.COMMUNICATION_WITH_BATTERY`;
/**
 * Created once when the module loads and shared by both Maxil 30 lists, so nobody may change it in
 * place.
 */
const MAXIL_30_INVERTER_BRIDGE = inverterBridge('192.168.1.11');
const MAXIL_30_BALANCING = balancing(`${NAMES}.SELF_CONSUMPTION`);

function maxil30Inverter(emergencyPower: 'ENABLE' | 'DISABLE'): ConfigurationObject {
  return component('batteryInverter0', 'Battery-Inverter.Sinexcel', `${NAMES}.BATTERY_INVERTER`, {
    'modbus.id': 'modbus1',
    countryCode: 'GERMANY',
    startStop: 'AUTO',
    emergencyPower,
  });
}

export function connectionBoxComponents(answers: ComponentMaxilAnswers): ConfigurationObject[] {
  const inverter = maxil30Inverter('DISABLE');
  // The position of the inverter depends on the battery's connection: after the storage on the
  // network, before it on the serial line.
  return [
    ...batteryLine(answers, MAXIL_30_BATTERY_BRIDGE),
    MAXIL_30_INVERTER_BRIDGE,
    METER_BRIDGE,
    gridMeter(answers),
    BATTERY,
    ...(isBatteryOnNetwork(answers) ? [storage(), inverter] : [inverter, storage()]),
    ...limiters(answers),
    MAXIL_30_BALANCING,
  ];
}

export function gridDisconnectionComponents(answers: ComponentMaxilAnswers, couplerPassword: string): ConfigurationObject[] {
  // These defaults replace undefined but not null. The level below uses ?? instead, so null also
  // becomes 5, while a chosen 0 stays 0.
  const { isEnabled, isReserveSocEnabled = false, value, coupler = Coupler.WAGO } = answers.emergencyReserve;
  const isOnNetwork = isBatteryOnNetwork(answers);
  // A battery on the network already takes modbus3 for the relay board's bridge, so the coupler
  // moves on to modbus4. On the serial line modbus3 is free.
  const couplerBridge = tcpBridge(isOnNetwork ? 'modbus4' : 'modbus3', COUPLERS[coupler].alias, '192.168.1.50');
  const reserve = component(
    'ctrlEmergencyCapacityReserve0',
    'Controller.Ess.EmergencyCapacityReserve',
    `${NAMES}.EMERGENCY_CAPACITY_RESERVE`,
    { 'ess.id': 'ess0', isReserveSocEnabled, reserveSoc: value ?? 5 },
  );
  // The reserve follows the storage it refers to, and is left out when disabled although it has
  // been built above.
  const storageWithReserve = [storage('Ess.Generic.OffGrid', { 'offGridSwitch.id': 'offGridSwitch0' }), ...(isEnabled ? [reserve] : [])];
  const disconnection = couplerAndSwitch(coupler, couplerBridge.componentId, couplerPassword);
  // Splits off the first controller because its place depends on the battery's connection. With a
  // limiter, that is the first and balancing remains in others; without one, balancing is the
  // first and others is empty.
  const [firstController, ...others] = [...limiters(answers), MAXIL_30_BALANCING];
  return [
    ...batteryLine(answers, MAXIL_30_BATTERY_BRIDGE),
    ...(isOnNetwork
      ? [couplerBridge, MAXIL_30_INVERTER_BRIDGE, ...disconnection, METER_BRIDGE]
      : [MAXIL_30_INVERTER_BRIDGE, couplerBridge, METER_BRIDGE, ...disconnection]),
    gridMeter(answers),
    BATTERY,
    maxil30Inverter('ENABLE'),
    ...(isOnNetwork ? [...storageWithReserve, firstController] : [firstController, ...storageWithReserve]),
    ...others,
  ];
}

function couplerAndSwitch(coupler: Coupler, bridgeId: string, password: string): ConfigurationObject[] {
  // Picks the coupler's way of access and the number of its input module. The grid status is thus
  // read from io1/DigitalInputM0C2 on a Weidmüller and from io1/DigitalInputM1C2 on a WAGO; the
  // outputs are the same for both.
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
  // The switch's properties are replaced after the call because component would add enabled in any
  // case. This way only the Weidmüller variant carries it.
  return [
    component('io1', toFactoryId(coupler), `${NAMES}.FIELD_BUS_COUPLER`, { 'modbus.id': bridgeId, ...access }),
    {
      ...component('offGridSwitch0', 'Io.Off.Grid.Switch', `${NAMES}.CONTROL_GRID_POINT`, {}),
      properties: toProperties({ ...enabled, ...contacts }),
    },
  ];
}
