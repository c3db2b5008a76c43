import type { Property } from '@shared/jsonrpc/edge';

export enum ConfigurationMode {
  RemoveAndConfigure = 'remove-and-configure',
  RemoveOnly = 'remove-only',
  UpdateOnly = 'update-only',
}

/** Who creates a component: the client, or the site's app manager along with an app. */
export enum BaseMode {
  UI = 'UI',
  AppManager = 'created-by-app-manager',
}

export enum ConfigurationState {
  Missing = 'missing',
  PreConfigured = 'pre-configured',
  Configuring = 'configuring',
  Configured = 'configured',
  Error = 'error',
}

export enum FunctionState {
  Undefined = 'undefined',
  Testing = 'testing',
  Ok = 'ok',
  Warning = 'warning',
  Fault = 'fault',
}

/** It runs the controllers that it lists. */
export const SCHEDULER = { id: 'scheduler0', factoryId: 'Scheduler.AllAlphabetically', property: 'controllers.ids' };

/** One component that a storage system needs. */
export interface ConfigurationObject {
  readonly factoryId: string;
  readonly componentId: string;
  readonly alias: string;
  /** Sent in this order, after id and alias. */
  readonly properties?: readonly Property[];
  readonly mode: ConfigurationMode;
  readonly baseMode?: BaseMode;
}

/** A component and how far it has come. */
export interface TrackedObject extends ConfigurationObject {
  readonly configState: ConfigurationState;
  readonly functionState: FunctionState;
}

export function toProperties(properties: Record<string, unknown>): Property[] {
  return Object.entries(properties).map(([name, value]) => ({ name, value }));
}

/** Every site has these, whether it was commissioned or not. */
export function isCoreComponent(componentId: string): boolean {
  return componentId.startsWith('_');
}
