/*
 * Describes the batteries, inverters, I/O modules and controllers a storage system can contain, as
 * factories keyed by factory id. Each entry pairs natures and default properties with the channels
 * its type adds to those of its natures. The serial number channels store nothing: each works its
 * number out from the rack in the situation it is read with, so the same channel table serves
 * racks of different sizes.
 */
import { type Channels, measured, type Situation } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { BRANA_BATTERY, GOODWE_INVERTER, KACO_INVERTER } from './batteries.ts';
import { type Factory, MODBUS, number, oneOf, STORAGE, text } from './factory.ts';

/**
 * Channels are created up to these limits, whatever the size of the actual rack. A part within
 * them that isn't built in has a channel that reads null; a part beyond them would have no channel
 * at all.
 */
const MOST_TOWERS = 5;
const MOST_MODULES = 20;

const START_STOP = oneOf('startStop', 'Start/Stopp', 'AUTO', 'START', 'STOP');

/** What stands on a type plate: its beginning, and digits that tell the place in the rack. Nothing for a part that isn't built in. */
function serialNumber(prefix: string, digits: number, tower = 0, module = -1) {
  // Each tower has a block of a hundred numbers, and the default module of -1 yields the number of
  // the tower itself. Tower 0 gets 4700100, its first module 4700101, and tower 1 gets 4700200, so
  // a hundredth module would collide with the next tower. padStart adds zeros but never shortens:
  // with 8 digits, 4700100 becomes 04700100.
  const read = ({ rack }: Situation) =>
    tower < rack.towers && module < rack.modules ? prefix + String(4_700_000 + 100 * (tower + 1) + module + 1).padStart(digits, '0') : null;
  return measured('', 'Seriennummer', read, 'STRING');
}

function rackChannels(modulePrefix: string, moduleDigits: number): Channels {
  const channels: Channels = {
    NumberOfTowers: measured('', 'Anzahl der Türme', ({ rack }) => rack.towers),
    NumberOfModulesPerTower: measured('', 'Module je Turm', ({ rack }) => rack.modules),
  };
  for (let tower = 0; tower < MOST_TOWERS; tower++) {
    channels[`Tower${tower}BmsSerialNumber`] = serialNumber('BMS', 21, tower);
    for (let module = 0; module < MOST_MODULES; module++) {
      channels[`Tower${tower}Module${module}SerialNumber`] = serialNumber(modulePrefix, moduleDigits, tower, module);
    }
  }
  return channels;
}

/**
 * Both batteries share this list. Components don't share its default values, because component()
 * clones them.
 */
const BATTERY_PROPERTIES = [START_STOP, ...MODBUS, text('batteryStartStopRelay', 'Startrelais', 'io0/Relay8')];

/** What a storage system is put together from when it is commissioned. */
export const STORAGE_SYSTEMS: Record<string, Factory> = {
  'Battery.Tirvane.Brana': {
    name: 'Batterie Tirvane Brana',
    natures: [NATURE.battery],
    properties: BATTERY_PROPERTIES,
    channels: { ...rackChannels('MOD', 21), ...BRANA_BATTERY },
  },
  'Battery.Tirvane.Maxil': {
    name: 'Batterie Tirvane Maxil',
    natures: [NATURE.battery],
    properties: BATTERY_PROPERTIES,
    channels: { ...rackChannels('WSDE', 14), MasterSerialNumber: serialNumber('00000WSDEM3822', 10) },
  },
  'GoodWe.BatteryInverter': {
    name: 'Batterie-Wechselrichter GoodWe',
    natures: [NATURE.batteryInverter],
    properties: [
      ...MODBUS,
      text('safetyCountry', 'Ländereinstellung', 'GERMANY'),
      text('feedInSetting', 'Blindleistung', 'UNDEFINED'),
      oneOf('backupEnable', 'Notstrom', 'ENABLE', 'DISABLE'),
      oneOf('mpptForShadowEnable', 'Schattenmanagement', 'ENABLE', 'DISABLE'),
    ],
    channels: { ...GOODWE_INVERTER, SerialNumber: serialNumber('9010KETU', 8) },
  },
  'Battery-Inverter.Sinexcel': {
    name: 'Batterie-Wechselrichter Sinexcel',
    natures: [NATURE.batteryInverter],
    properties: [START_STOP, ...MODBUS, text('countryCode', 'Land', 'GERMANY'), oneOf('emergencyPower', 'Notstrom', 'DISABLE', 'ENABLE')],
    channels: { SerialNumber: serialNumber('PWS00', 10) },
  },
  'Battery-Inverter.Kaco.BlueplanetGridsave': {
    name: 'Batterie-Wechselrichter KACO',
    natures: [NATURE.batteryInverter],
    properties: [START_STOP, ...MODBUS],
    channels: { ...KACO_INVERTER, S1Sn: serialNumber('92.0TL01', 8) },
  },
  'IO.Weidmueller.UR20': { name: 'Feldbuskoppler Weidmüller', natures: [], properties: MODBUS },
  'Io.Off.Grid.Switch': {
    name: 'Steuerung der Netztrennstelle',
    natures: [],
    properties: [
      text('inputGridStatus', 'Eingang Netzzustand'),
      text('inputGroundingContactor', 'Eingang Erdungsschütz'),
      text('inputMainContactor', 'Eingang Hauptschütz'),
      text('outputGroundingContactor', 'Ausgang Erdungsschütz'),
      text('outputMainContactor', 'Ausgang Hauptschütz'),
    ],
  },
  'Controller.Ess.Hybrid.Surplus-Feed-To-Grid': {
    name: 'Überschusseinspeisung',
    natures: [NATURE.controller],
    properties: [STORAGE, number('surplusSoc', 'Ab Ladezustand [%]', 100)],
  },
};
