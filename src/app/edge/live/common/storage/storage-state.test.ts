/*
 * Checks the functions behind the storage card: how power is worded, which storages and
 * controllers are chosen, where the reserve's mark sits and which extension message appears. The
 * choice is tested on a small configuration, the rest on a single storage with hand-made channel
 * values.
 */
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import {
  convertChargePower,
  convertDischargePower,
  getBatteryCapacityExtensionStatus,
  getChannels,
  getReserveMark,
  getStoragesOnCard,
} from './storage-state';

const RESERVE = 'Controller.Ess.EmergencyCapacityReserve';
const EXTENSION = 'Controller.Ess.PrepareBatteryExtension';

// Negative power is charging and positive power is discharging, with the other side shown as a
// dash. Zero counts as charging with 0 kW.
test.each([
  [-1500, '1,5 kW', '-'],
  [1234, '-', '1,2 kW'],
  [0, '0 kW', '-'],
  [null, '-', '-'],
])('%s W charges with %s and discharges with %s', (power, charge, discharge) => {
  expect([convertChargePower(power), convertDischargePower(power)]).toEqual([charge, discharge]);
});

test('the card shows what stores energy itself, and of several controllers the last enabled one', () => {
  // ctrl0 and ctrl1 compete for ess1 and the later one wins, while ctrl2 is later still but
  // disabled. The cluster and the disabled ess2 must not appear.
  const config = createConfig({
    ctrl0: [RESERVE, { 'ess.id': 'ess1' }],
    ctrl1: [RESERVE, { 'ess.id': 'ess1' }],
    ctrl2: [RESERVE, { 'ess.id': 'ess1', enabled: false }],
    ctrl3: [EXTENSION, { 'ess.id': 'ess0', enabled: false }],
    ess0: ['Ess.Rack'],
    cluster0: ['Ess.Cluster'],
    ess1: ['Ess.Hybrid'],
    ess2: ['Ess.Hybrid', { enabled: false }],
  });
  // Compares only the fields named here. A hybrid storage is read from DcDischargePower, the other
  // one from ActivePower.
  expect(getStoragesOnCard(config)).toMatchObject([
    { id: 'ess0', powerChannel: 'ess0/ActivePower', reserveController: undefined, extensionController: undefined },
    { id: 'ess1', powerChannel: 'ess1/DcDischargePower', reserveController: 'ctrl1' },
  ]);
  // Controllers that were not chosen must not be subscribed either, so ctrl0, ctrl2 and ctrl3 are
  // missing.
  expect(getChannels(config).filter(channel => channel.startsWith('ctrl'))).toEqual([
    'ctrl1/_PropertyReserveSoc',
    'ctrl1/_PropertyIsReserveSocEnabled',
  ]);
});

/**
 * Both controllers have the id c, so the same helper can supply values for the reserve and for the
 * extension.
 */
const storage = {
  id: 'ess0',
  alias: '',
  isHybrid: false,
  hasPhases: false,
  powerChannel: '',
  reserveController: 'c',
  extensionController: 'c',
};
/**
 * Puts the controller in front of each name: _PropertyIsRunning becomes c/_PropertyIsRunning.
 */
const ofController = (values: Record<string, number | string | null>) =>
  Object.fromEntries(Object.entries(values).map(([id, value]) => [`c/${id}`, value]));

// A level of 20 is marked at 20, but 99 only at 98. A reserve that is off, at 0 or unknown has no
// mark.
test.each([
  [1, 20, 20],
  [1, 99, 98],
  [0, 20, null],
  [1, 0, null],
  [1, null, null],
  [null, null, null],
])('a reserve that is on (%s) at %s %% has its mark at %s', (isOn, level, mark) => {
  expect(getReserveMark(storage, ofController({ _PropertyIsReserveSocEnabled: isOn, _PropertyReserveSoc: level }))).toBe(mark);
});

const PLANNED = { _PropertyTargetTimeSpecified: 1, _PropertyTargetTime: '2025-03-01T10:30:00+01:00' };

// Blocking without running gives no message, and neither does running without a charging,
// discharging or blocking state. While charging, a specified time makes the message green, and
// without one it is orange. Once blocking, the target counts as reached, even with the unreadable
// time "soon".
test.each([
  [{ CtrlIsBlockingEss: 1 }, null],
  [{ _PropertyIsRunning: 1 }, null],
  [{ _PropertyIsRunning: 1, ...PLANNED, CtrlIsChargingEss: 1 }, 'green TARGET_TIME_SPECIFIED'],
  [{ _PropertyIsRunning: 1, ...PLANNED, _PropertyTargetTimeSpecified: 0, CtrlIsChargingEss: 1 }, 'orange PREPARING'],
  [{ _PropertyIsRunning: 1, ...PLANNED, _PropertyTargetTime: 'soon', CtrlIsBlockingEss: 1 }, 'green REACHED_TARGET_SOC'],
  [{ _PropertyIsRunning: 1, CtrlIsDischargingEss: 1 }, 'orange PREPARING'],
])('an extension controller with %j says %s', (values, expected) => {
  // This translator returns the last part of the key, so the table can name messages without their
  // full path.
  const message = getBatteryCapacityExtensionStatus(storage, ofController(values), { instant: key => key.split('.').at(-1)! });
  // A missing message stays null and is compared as such.
  expect(message && `${message.color} ${message.text}`).toBe(expected);
});
