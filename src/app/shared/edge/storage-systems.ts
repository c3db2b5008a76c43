import type { EdgeComponent, EdgeConfig } from './edge-config';
import { NATURES } from './natures';

export const PREPARE_BATTERY_EXTENSION = 'Controller.Ess.PrepareBatteryExtension';
export const EMERGENCY_CAPACITY_RESERVE = 'Controller.Ess.EmergencyCapacityReserve';

export interface StorageSystem {
  readonly id: string;
  readonly alias: string;
  /** A hybrid one also passes on the power of the solar panels. What its batteries do is in a channel of its own. */
  readonly isHybrid: boolean;
  /** Tells the power of each phase. */
  readonly hasPhases: boolean;
}

/** The storage systems of a site, without those that only bundle others. */
export function getStorageSystems(config: EdgeConfig): StorageSystem[] {
  return getEnabled(config, NATURES.SymmetricEss)
    .filter(({ id }) => !config.hasComponentNature(NATURES.MetaEss, id))
    .map(({ id, alias }) => ({
      id,
      alias,
      isHybrid: config.hasComponentNature(NATURES.HybridEss, id),
      hasPhases: config.hasComponentNature(NATURES.AsymmetricEss, id),
    }));
}

/** What the batteries of a system do. */
export function batteryChannel({ id, isHybrid }: Pick<StorageSystem, 'id' | 'isHybrid'>): string {
  return `${id}/${isHybrid ? 'DcDischargePower' : 'ActivePower'}`;
}

/** What charges the batteries straight from solar panels. */
export function getDcChargers(config: EdgeConfig): EdgeComponent[] {
  return getEnabled(config, NATURES.EssDcCharger);
}

export function getControllers(config: EdgeConfig, factoryId: string): EdgeComponent[] {
  return config.getComponentsByFactory(factoryId).filter(({ isEnabled }) => isEnabled);
}

/** The storage system that a controller acts on. */
export function getStorageId({ properties }: EdgeComponent): string {
  return String(properties['ess.id']);
}

/** Whether a property that is on or off is on. */
export function isOn(value: unknown): boolean {
  return Number(value) === 1;
}

/** In the order of the configuration. */
function getEnabled(config: EdgeConfig, nature: string): EdgeComponent[] {
  return Object.values(config.components).filter(({ id, isEnabled }) => isEnabled && config.hasComponentNature(nature, id));
}
