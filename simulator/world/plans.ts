/*
 * Builds the records from which an Edge's configuration is put together, filling in whatever a
 * caller leaves out. The components that every Edge has are made with the same helper, once, when
 * the module loads.
 */
import type { Json, JsonObject } from '../json.ts';
import { FACTORIES } from './catalogue.ts';
import type { ComponentRecord } from './config.ts';
import type { EdgeRecord } from './edge.ts';

/** A component with its factory's defaults for all properties that are not given. */
export function component(factoryId: string, alias: string, properties: JsonObject = {}): ComponentRecord {
  const defaults = (FACTORIES[factoryId]?.properties ?? []).map(({ id, defaultValue }): [string, Json] => [id, defaultValue]);
  // Later entries win: given properties replace the factory's defaults, and these replace the
  // alias and enabled set first. Cloning keeps components from sharing nested default values. An
  // id without a factory simply adds no defaults.
  return { factoryId, alias, properties: { alias, enabled: true, ...structuredClone(Object.fromEntries(defaults)), ...properties } };
}

/** What every Edge has. */
export const BASE: Record<string, ComponentRecord> = {
  _sum: component('', 'Anlage'),
  _meta: component('', 'Einstellungen', { currency: 'EUR', isEssChargeFromGridAllowed: true }),
  _componentManager: component('', 'Komponenten'),
  _host: component('', 'Rechner'),
  _appManager: component('', 'Apps'),
  _oauth2: component('', 'Verbindungen zu Diensten'),
  ctrlDebugLog0: component('Controller.Debug.Log', 'Systemprotokoll'),
  scheduler0: component('Scheduler.AllAlphabetically', 'Ablaufsteuerung'),
  timedata0: component('Timedata.Local', 'Aufzeichnung'),
  modbus0: component('Bridge.Modbus.Serial', 'Interne Schnittstelle'),
};

export function record(comment: string, producttype: string, more: Partial<EdgeRecord> = {}): EdgeRecord {
  // Whatever is in "more" replaces these defaults field by field, without merging nested objects.
  return { comment, producttype, version: '2025.4.1', isOnline: true, sumState: 'OK', firstSetupProtocol: '2024-03-12', ...more };
}
