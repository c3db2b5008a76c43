/*
 * Describes kinds of components as plain data: a record maps each factory id to a name, its
 * natures and, where needed, the properties that can be configured. Two small helpers build those
 * properties, text for free input and oneOf for a choice, so the record itself holds no logic. No
 * plan here sets its channels.
 */
import type { Json } from '../json.ts';
import type { Channels } from './channels.ts';
import { NATURE } from './natures.ts';

/** What an Edge tells about one property of a factory's components. */
export interface PropertyDefinition {
  id: string;
  name: string;
  description: string;
  isRequired: boolean;
  defaultValue: Json;
  schema: { [key: string]: Json };
}

export interface FactoryPlan {
  name: string;
  natures: string[];
  properties?: PropertyDefinition[];
  channels?: Channels;
}

function text(id: string, name: string, defaultValue: Json = null): PropertyDefinition {
  // Only null counts as having no default: text('modbus.id', 'Modbus-ID', 'modbus0') is optional,
  // while the same call without its last argument is required.
  return { id, name, description: '', isRequired: defaultValue === null, defaultValue, schema: { type: 'string' } };
}

function oneOf(id: string, name: string, options: string[], defaultValue: string): PropertyDefinition {
  const schema = { type: 'select', templateOptions: { options: options.map(value => ({ value, label: value })) } };
  // Unlike in text, a choice stays required although it has a default. Nothing checks that
  // defaultValue is among the options, so keep the two in step.
  return { id, name, description: '', isRequired: true, defaultValue, schema };
}

const METER_TYPE = oneOf('type', 'Meter-Type', ['GRID', 'PRODUCTION', 'CONSUMPTION_METERED'], 'GRID');

/** Every kind of component that the simulated Edges know. Each of them also has the properties "id", "alias" and "enabled". */
export const FACTORIES: Record<string, FactoryPlan> = {
  'Simulator.GridMeter.Acting': { name: 'Simulator GridMeter Acting', natures: [NATURE.meter] },
  'Simulator.ProductionMeter.Acting': { name: 'Simulator ProductionMeter Acting', natures: [NATURE.meter] },
  'Meter.Socomec.Threephase': {
    name: 'Zähler Socomec, dreiphasig',
    natures: [NATURE.meter],
    properties: [METER_TYPE, text('modbus.id', 'Modbus-ID', 'modbus0')],
  },
  'GoodWe.Grid-Meter': { name: 'GoodWe Netzzähler', natures: [NATURE.meter], properties: [text('modbus.id', 'Modbus-ID', 'modbus0')] },
  'GoodWe.Charger.Two-String': {
    name: 'GoodWe PV-Strang',
    natures: [NATURE.string],
    properties: [text('essOrBatteryInverter.id', 'Wechselrichter-ID', 'ess0')],
  },
  'Ess.Generic.ManagedSymmetric': { name: 'Speichersystem', natures: [NATURE.storage, NATURE.phaseStorage, NATURE.hybridStorage] },
};
