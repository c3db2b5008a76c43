import type { EdgeComponent, EdgeConfig } from './edge-config';
import { NATURES } from './natures';

/** What a meter measures stands in its property "type". The meters of these factories measure it even if the property is missing. */
const METERS = {
  PRODUCTION: ['Tirvane.Brosk.PvMeter', 'Tirvane.Sarto.PvMeter', 'Tirvane.Ulvo.PvMeter', 'Simulator.ProductionMeter.Acting'],
  GRID: [
    'GoodWe.Grid-Meter',
    'Kaco.BlueplanetHybrid10.GridMeter',
    'Tirvane.Brosk.GridMeter',
    'Tirvane.Sarto.GridMeter',
    'Kostal.Piko.GridMeter',
    'SolarEdge.Grid-Meter',
    'Simulator.GridMeter.Acting',
    'Simulator.GridMeter.Reacting',
  ],
  CONSUMPTION_METERED: ['GoodWe.EmergencyPowerMeter', 'Controller.IO.Heating.Room'],
};

function measures(type: keyof typeof METERS, { properties, factoryId }: EdgeComponent): boolean {
  return properties['type'] === type || METERS[type].includes(factoryId);
}

export function isProducer(config: EdgeConfig, component: EdgeComponent): boolean {
  const natureIds = config.getNatureIdsByFactoryId(component.factoryId);
  return (
    measures('PRODUCTION', component) || natureIds.includes(NATURES.ManagedSymmetricPvInverter) || natureIds.includes(NATURES.EssDcCharger)
  );
}

export function isTypeGrid(component: EdgeComponent): boolean {
  return measures('GRID', component);
}

/** Charging stations count, but not the cluster that adds up several of them. */
export function isTypeConsumptionMetered(config: EdgeConfig, component: EdgeComponent): boolean {
  const natureIds = config.getNatureIdsByFactoryId(component.factoryId);
  return (
    measures('CONSUMPTION_METERED', component) ||
    (natureIds.includes(NATURES.Evcs) && !natureIds.includes(NATURES.MetaEvcs)) ||
    natureIds.includes(NATURES.EvseChargePoint)
  );
}

/** A DC charger counts even when it is disabled, any other producer only while it is enabled. */
export function hasProducer(config: EdgeConfig): boolean {
  return (
    config.getComponentIdsImplementingNature(NATURES.EssDcCharger).length > 0 ||
    config.getComponentsImplementingNature(NATURES.ElectricityMeter).some(meter => meter.isEnabled && isProducer(config, meter))
  );
}

/** A meter that knows both the newer and the older nature is found twice, and counts once. */
export function getEnabledMeters(config: EdgeConfig): EdgeComponent[] {
  const meters = new Set(config.getComponentsImplementingNature(NATURES.ElectricityMeter));
  return [...meters].filter(({ isEnabled }) => isEnabled);
}
