import { NATURE } from '../natures.ts';
import { type Factory, list, number, oneOf, yesOrNo } from './factory.ts';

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
  'Timedata.Local': { name: 'Aufzeichnung der Messwerte', natures: [NATURE.timedata] },
  'Scheduler.AllAlphabetically': {
    name: 'Ablaufsteuerung',
    natures: [NATURE.scheduler],
    properties: [list('controllers.ids', 'Reihenfolge')],
  },
};
