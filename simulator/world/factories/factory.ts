import type { Json, JsonObject } from '../../json.ts';
import type { Load } from '../../physics/load.ts';
import type { Steering } from '../../physics/site.ts';
import type { Channels, Situation } from '../channels.ts';

/** A kind of component: what it is, how it is configured, and what it does. */
export interface Factory {
  name: string;
  natures: string[];
  properties?: Property[];
  channels?: Channels;
  /** What a controller wants from other devices, by their ids. */
  steers?(properties: JsonObject, id: string): Record<string, Steering>;
  /** What a controller switches. It counts as consumption on the sites whose plan gives the controller a size. */
  load?: Load;
  /** The outputs that a controller switches on at this moment, as channel addresses. */
  switchesOn?(situation: Situation): string[];
}

/** What an Edge tells about one property of a factory's components. */
export interface Property {
  id: string;
  name: string;
  description: string;
  isRequired: boolean;
  defaultValue: Json;
  /** The form field for it. */
  schema: JsonObject;
}

function property(id: string, name: string, defaultValue: Json, schema: JsonObject): Property {
  return { id, name, description: '', isRequired: defaultValue === null, defaultValue, schema };
}

/** Without a default the property is required. */
export function text(id: string, name: string, defaultValue: string | null = null): Property {
  return property(id, name, defaultValue, { type: 'input' });
}

export function number(id: string, name: string, defaultValue: number | null = null): Property {
  return property(id, name, defaultValue, { type: 'input', templateOptions: { type: 'number' } });
}

export function password(id: string, name: string): Property {
  return property(id, name, '', { type: 'input', templateOptions: { type: 'password' } });
}

export function yesOrNo(id: string, name: string, defaultValue: boolean): Property {
  return property(id, name, defaultValue, { type: 'checkbox' });
}

/** The first option is the default. */
export function oneOf(id: string, name: string, ...options: string[]): Property {
  return property(id, name, options[0], { type: 'select', templateOptions: { options: options.map(value => ({ value, label: value })) } });
}

export function list(id: string, name: string, defaultValue: string[] = []): Property {
  return property(id, name, defaultValue, { type: 'repeat', fieldArray: { type: 'input' } });
}

export function numbers(id: string, name: string, defaultValue: number[]): Property {
  return property(id, name, defaultValue, { type: 'repeat', fieldArray: { type: 'input', templateOptions: { type: 'number' } } });
}

/** The storage and the grid meter that a controller works with. */
export const STORAGE = text('ess.id', 'Speichersystem', 'ess0');
export const GRID_METER = text('meter.id', 'Netzzähler', 'meter0');

/** How a device is reached. */
export const MODBUS = [text('modbus.id', 'Modbus-ID', 'modbus0'), number('modbusUnitId', 'Modbus Unit-ID', 1)];

export function textIn(properties: JsonObject, name: string): string {
  const value = properties[name];
  return typeof value === 'string' ? value : '';
}

export function numberIn(properties: JsonObject, name: string): number {
  return Number(properties[name] ?? 0);
}

/** Where a controller names its output: one address, or a list of which the first counts. */
export function outputIn(properties: JsonObject, name = 'outputChannelAddress'): string {
  const value = properties[name];
  return String((Array.isArray(value) ? value[0] : value) ?? '');
}
