/*
 * Maps factory ids to the definitions of meters, storage systems, charging stations, input and
 * output boards, bridges and whole systems. Property lists that several factories need are built
 * once and spread into the entries; what follows the simulation, such as relays, contacts and the
 * state of a system, is read from the Situation. The larger Gravor adds the cooling unit, and it
 * has to spread GRAVOR.channels again, because its own channels key replaces the inherited one.
 */
import { type Channels, choice, flag } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { COOLING_UNIT, MANAGED_STORAGE } from './batteries.ts';
import { type Factory, list, MODBUS, number, oneOf, STORAGE, text, yesOrNo } from './factory.ts';

const BRIDGE = [
  oneOf('logVerbosity', 'Protokollierung', 'NONE', 'READS_AND_WRITES'),
  number('invalidateElementsAfterReadErrors', 'Ungültig nach Lesefehlern', 1),
];
/**
 * The order of the options matters: the first is the default, so a new storage system is set to
 * AUTO. The same holds for the meter types below, where the KDK meter starts as
 * CONSUMPTION_METERED and the Socomec meter as PRODUCTION.
 */
const STORAGE_PROPERTIES = [
  oneOf('startStop', 'Start/Stopp', 'AUTO', 'START', 'STOP'),
  text('batteryInverter.id', 'Batterie-Wechselrichter', 'batteryInverter0'),
  text('battery.id', 'Batterie', 'battery0'),
];
const METER = [NATURE.meter, NATURE.phaseMeter];
/**
 * Carries everything but the name, so the four GoodWe string inputs differ only in that.
 */
const STRING = { natures: [NATURE.string], properties: [STORAGE, ...MODBUS] };
const STATION_PROPERTIES = [yesOrNo('readOnly', 'Nur lesen', false), number('minHwCurrent', 'Kleinster Strom [mA]', 6000)];

/**
 * The options list every state, but the Gravor reader yields only 10, 11, 20 and 21.
 */
const STATE_MACHINE = { Undefined: -1, 'Go running': 10, Running: 11, 'Go stopped': 20, Stopped: 21, Error: 30 };
const GRAVOR_STARTS_MS = 5_000;

/** The system follows its command with some seconds in between. */
const GRAVOR: Omit<Factory, 'name'> = {
  natures: [],
  properties: [oneOf('startStop', 'Start/Stopp', 'START', 'STOP'), list('ess.ids', 'Speichersysteme', ['ess0', 'ess1'])],
  channels: {
    StateMachine: choice('Betriebszustand', STATE_MACHINE, ({ properties, changedAt, now }) => {
      // The limit itself no longer counts as changing: after a change at 1_000, the system is
      // still on its way at 5_999 and has arrived at 6_000.
      const isChanging = now - changedAt < GRAVOR_STARTS_MS;
      // Anything but 'STOP', even a missing setting, counts as a start. After a change to 'STOP'
      // the state reads 20 and then 21, after one to 'START' 10 and then 11.
      return properties['startStop'] === 'STOP' ? (isChanging ? 20 : 21) : isChanging ? 10 : 11;
    }),
  },
  // Stopping turns off each listed storage system, for example { ess0: { isOff: true }, ess1: {
  // isOff: true } }. This depends on the setting alone and does not wait for the state machine to
  // reach Stopped. The cast checks nothing, so 'ess.ids' has to be a list when the system stops.
  steers: properties =>
    properties['startStop'] === 'STOP' ? Object.fromEntries((properties['ess.ids'] as string[]).map(id => [id, { isOff: true }])) : {},
};

function outputs(...ids: string[]): Channels {
  // The reader asks for the full address, component id and channel id joined by a slash. Whatever
  // switches an output has to name it in the same form, as in 'io0/Relay1'.
  return Object.fromEntries(
    ids.map(id => [id, { ...flag('Ausgang', situation => situation.isSwitchedOn(`${situation.id}/${id}`)), accessMode: 'RW' }]),
  );
}

/** Contacts that the site's people open and close. */
function inputs(...ids: string[]): Channels {
  // The place in the list sets the rhythm: the first contact is closed every second minute, the
  // next every third, then every fourth. In minute 6 the first two are closed and the third is
  // open, in minute 12 all three are closed. Reordering the ids therefore changes what they read.
  return Object.fromEntries(ids.map((id, index) => [id, flag('Eingang', ({ now }) => Math.floor(now / 60_000) % (index + 2) === 0)]));
}

/** What measures, stores, produces and charges, and what it is connected through. */
export const DEVICES: Record<string, Factory> = {
  'Simulator.GridMeter.Acting': { name: 'Simulierter Netzzähler', natures: METER },
  'Simulator.ProductionMeter.Acting': { name: 'Simulierter Erzeugungszähler', natures: METER },
  'Meter.Socomec.Threephase': {
    name: 'Zähler Socomec, dreiphasig',
    natures: METER,
    properties: [oneOf('type', 'Art des Zählers', 'PRODUCTION', 'GRID', 'CONSUMPTION_METERED'), ...MODBUS],
  },
  'Meter.KDK.2PUCT': {
    name: 'Zähler KDK',
    natures: METER,
    properties: [oneOf('type', 'Art des Zählers', 'CONSUMPTION_METERED', 'GRID', 'PRODUCTION'), ...MODBUS],
  },
  'Meter.Eastron.SinglePhase': {
    name: 'Zähler Eastron, einphasig',
    natures: [NATURE.olderMeter],
    properties: [oneOf('type', 'Art des Zählers', 'PRODUCTION', 'GRID', 'CONSUMPTION_METERED'), ...MODBUS],
  },
  'GoodWe.Grid-Meter': { name: 'GoodWe Netzzähler', natures: METER, properties: MODBUS },
  'GoodWe.Charger.Two-String': { name: 'GoodWe PV-Strang', ...STRING },
  'GoodWe.Charger.Mppt.Two-String': { name: 'GoodWe MPP-Tracker', ...STRING },
  'GoodWe.Charger-PV1': { name: 'GoodWe PV-Eingang 1', ...STRING },
  'GoodWe.Charger-PV2': { name: 'GoodWe PV-Eingang 2', ...STRING },
  'Ess.Generic.ManagedSymmetric': {
    name: 'Speichersystem mit PV-Eingang',
    natures: [NATURE.storage, NATURE.phaseStorage, NATURE.hybridStorage],
    properties: STORAGE_PROPERTIES,
    channels: MANAGED_STORAGE,
  },
  'Ess.Generic.OffGrid': {
    name: 'Speichersystem',
    natures: [NATURE.storage],
    properties: [...STORAGE_PROPERTIES, text('offGridSwitch.id', 'Netztrennstelle', 'offGridSwitch0')],
  },
  'Ess.Cluster': {
    name: 'Speicherverbund',
    natures: [NATURE.storage, NATURE.storageCluster],
    properties: [list('ess.ids', 'Speichersysteme', ['ess0', 'ess1'])],
  },
  'Evcs.Keba.KeContact': {
    name: 'Ladestation KEBA',
    natures: [NATURE.meter, NATURE.station],
    properties: [text('ip', 'IP-Adresse', '192.168.25.11'), ...STATION_PROPERTIES],
  },
  'Evcs.HardyBarth': {
    name: 'Ladestation eCharge Hardy Barth',
    natures: [NATURE.station, NATURE.olderStation],
    properties: [text('ip', 'IP-Adresse', '192.168.25.30'), ...STATION_PROPERTIES],
  },
  'IO.KMtronic': {
    name: 'Relaisboard KMtronic, 8 Kanäle',
    natures: [NATURE.output],
    properties: MODBUS,
    channels: outputs('Relay1', 'Relay2', 'Relay3', 'Relay4', 'Relay5', 'Relay6', 'Relay7', 'Relay8'),
  },
  'IO.WAGO': {
    name: 'Feldbuskoppler WAGO',
    natures: [NATURE.output, NATURE.input],
    properties: [...MODBUS, text('username', 'Benutzer', 'admin'), text('password', 'Passwort', '')],
    channels: {
      ...inputs('DigitalInputM0C1', 'DigitalInputM0C2', 'DigitalInputM0C3'),
      ...outputs('DigitalOutputM1C1', 'DigitalOutputM1C2'),
    },
  },
  'Bridge.Modbus.Serial': {
    name: 'Modbus/RTU-Schnittstelle',
    natures: [],
    properties: [
      text('portName', 'Anschluss', '/dev/ttySC0'),
      number('baudRate', 'Baudrate', 9600),
      number('databits', 'Datenbits', 8),
      oneOf('stopbits', 'Stoppbits', 'ONE', 'TWO'),
      oneOf('parity', 'Parität', 'NONE', 'EVEN', 'ODD'),
      ...BRIDGE,
    ],
  },
  'Bridge.Modbus.Tcp': {
    name: 'Modbus/TCP-Schnittstelle',
    natures: [],
    properties: [text('ip', 'IP-Adresse'), number('port', 'Port', 502), ...BRIDGE],
  },
  'System.Tirvane.Gravor.S': { name: 'Tirvane Gravor S', ...GRAVOR },
  'System.Tirvane.Gravor.L': { name: 'Tirvane Gravor L', ...GRAVOR, channels: { ...GRAVOR.channels, ...COOLING_UNIT } },
};
