/*
 * Finds the components that produce power and pairs each with the channels to read. Meters and DC
 * chargers name their channels differently, and toProducer hides that from the charts.
 */
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';

export interface Producer {
  readonly component: EdgeComponent;
  readonly isCharger: boolean;
  readonly power: string;
  readonly energy: string;
}

/** The meters, then the DC chargers, also those that are disabled by now. A charger that is a meter too counts once. */
export function getAllProducers(config: EdgeConfig): Producer[] {
  const chargers = config.getComponentsImplementingNature(NATURES.EssDcCharger);
  // Chargers are removed here, so one that is also a meter appears only among the chargers.
  const meters = config
    .getComponentsImplementingNature(NATURES.ElectricityMeter)
    .filter(meter => config.isProducer(meter) && !chargers.includes(meter));
  // The set drops repeated components and keeps their order, from which the chart derives its
  // colors.
  return [...new Set([...meters, ...chargers])].map(component => toProducer(config, component));
}

export function getEnabledProducers(config: EdgeConfig): Producer[] {
  return getAllProducers(config).filter(({ component }) => component.isEnabled);
}

export function toProducer(config: EdgeConfig, component: EdgeComponent): Producer {
  const { id } = component;
  // The nature decides: a charger0 is read from charger0/ActualPower, a meter1 from
  // meter1/ActivePower.
  return config.hasComponentNature(NATURES.EssDcCharger, id)
    ? { component, isCharger: true, power: `${id}/ActualPower`, energy: `${id}/ActualEnergy` }
    : { component, isCharger: false, power: `${id}/ActivePower`, energy: `${id}/ActiveProductionEnergy` };
}
