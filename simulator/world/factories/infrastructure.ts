import { flag, measured } from '../channels.ts';
import { NATURE } from '../natures.ts';
import { type Factory, list, number, numbers, oneOf, password, text, yesOrNo } from './factory.ts';

/** What an Edge needs to run and to talk to others. */
export const INFRASTRUCTURE: Record<string, Factory> = {
  'Controller.Debug.Log': {
    name: 'Systemprotokoll',
    natures: [NATURE.controller],
    properties: [yesOrNo('condensedOutput', 'Zusammengefasst', true)],
  },
  'Controller.Api.Backend': {
    name: 'Verbindung zum Online-Monitoring',
    natures: [NATURE.controller],
    properties: [oneOf('persistencePriority', 'Übertragene Kanäle ab Wichtigkeit', 'HIGH', 'VERY_HIGH', 'MEDIUM', 'LOW', 'VERY_LOW')],
  },
  'Controller.Api.ModbusTcp.ReadOnly': {
    name: 'Modbus/TCP-Schnittstelle, nur lesend',
    natures: [NATURE.controller],
    properties: [number('port', 'Port', 502)],
  },
  'Controller.Api.Rest.ReadOnly': {
    name: 'REST-Schnittstelle, nur lesend',
    natures: [NATURE.controller],
    properties: [number('port', 'Port', 8084)],
  },
  'Controller.Api.ModbusRtu.ReadOnly': {
    name: 'Modbus/RTU-Schnittstelle, nur lesend',
    natures: [NATURE.controller],
    properties: [
      text('portName', 'Anschluss', '/dev/ttyAMA0'),
      number('baudRate', 'Baudrate', 9600),
      numbers('unitIds', 'Antwortet als Unit-ID', [1]),
    ],
  },
  // It has a property of every kind, and channels that can be written.
  'Controller.Api.MQTT': {
    name: 'MQTT-Schnittstelle',
    natures: [NATURE.controller],
    properties: [
      { ...text('broker.uri', 'Adresse des Brokers'), description: 'Zum Beispiel tcp://192.168.1.20:1883' },
      text('client_id', 'Kennung', 'edge'),
      password('access', 'Passwort'),
      number('interval', 'Sendeabstand in Sekunden', 10),
      oneOf('quality', 'Zustellung', 'AT_MOST_ONCE', 'AT_LEAST_ONCE', 'EXACTLY_ONCE'),
      list('topics', 'Themen'),
      { ...yesOrNo('isRetained', 'Letzten Wert aufbewahren', false), schema: { type: 'toggle' } },
    ],
    channels: {
      Interval: { ...measured('s', 'Sendeabstand', ({ properties }) => Number(properties['interval'])), accessMode: 'RW' },
      Reconnect: { ...flag('Verbindung neu aufbauen', () => false), accessMode: 'WO' },
    },
  },
  'Timedata.Local': { name: 'Aufzeichnung der Messwerte', natures: [NATURE.timedata] },
  'Scheduler.AllAlphabetically': {
    name: 'Ablaufsteuerung',
    natures: [NATURE.scheduler],
    properties: [list('controllers.ids', 'Reihenfolge')],
  },
};
