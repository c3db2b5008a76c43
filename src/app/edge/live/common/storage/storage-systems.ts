import type { EdgeComponent, EdgeConfig } from '../../../../shared/components/edge/edgeconfig';

const SYMMETRIC_ESS = 'io.ardenix.edge.ess.api.SymmetricEss';
const META_ESS = 'io.ardenix.edge.ess.api.MetaEss';
const HYBRID_ESS = 'io.ardenix.edge.ess.api.HybridEss';
const ASYMMETRIC_ESS = 'io.ardenix.edge.ess.api.AsymmetricEss';
const DC_CHARGER = 'io.ardenix.edge.ess.dccharger.api.EssDcCharger';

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
  return getEnabled(config, SYMMETRIC_ESS)
    .filter(({ id }) => !config.hasComponentNature(META_ESS, id))
    .map(({ id, alias }) => ({
      id,
      alias,
      isHybrid: config.hasComponentNature(HYBRID_ESS, id),
      hasPhases: config.hasComponentNature(ASYMMETRIC_ESS, id),
    }));
}

/** What charges the batteries straight from solar panels. */
export function getDcChargers(config: EdgeConfig): EdgeComponent[] {
  return getEnabled(config, DC_CHARGER);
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
