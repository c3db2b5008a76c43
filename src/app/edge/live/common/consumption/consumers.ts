import type { EdgeComponent, EdgeConfig } from '../../../../shared/components/edge/edgeconfig';
import { getEnabledMeters } from '../../../../shared/components/edge/meter/enabled-meters';

export const TOTAL_POWER = '_sum/ConsumptionActivePower';

// They add up stations that count on their own.
const CLUSTERS = ['Evcs.Cluster.SelfConsumption', 'Evcs.Cluster.PeakShaving'];

export interface Consumers {
  readonly stations: readonly EdgeComponent[];
  /** Charging stations that are meters as well stand here alone. */
  readonly meters: readonly EdgeComponent[];
}

export function getConsumers(config: EdgeConfig): Consumers {
  const meters = getEnabledMeters(config).filter(meter => config.isTypeConsumptionMetered(meter));
  const stations = config
    .getComponentsImplementingNature('io.ardenix.edge.evcs.api.Evcs')
    .filter(station => station.isEnabled && !CLUSTERS.includes(station.factoryId) && !meters.includes(station));
  return { stations, meters };
}

export function stationPower({ id }: EdgeComponent): string {
  return `${id}/ChargePower`;
}

export function meterPower({ id }: EdgeComponent): string {
  return `${id}/ActivePower`;
}
