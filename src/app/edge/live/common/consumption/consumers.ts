/*
 * Sorts a site's consumers into charging stations and meters, and names the power channel of each.
 */
import type { EdgeComponent, EdgeConfig } from '../../../../shared/components/edge/edgeconfig';
import { getEnabledMeters } from '../../../../shared/components/edge/meter/enabled-meters';
import { isCluster } from '../../Multiple/Evcs_Api_Cluster/cluster-stations';

export const TOTAL_POWER = '_sum/ConsumptionActivePower';

export interface Consumers {
  readonly stations: readonly EdgeComponent[];
  /** Charging stations that are meters as well stand here alone. */
  readonly meters: readonly EdgeComponent[];
}

export function getConsumers(config: EdgeConfig): Consumers {
  const meters = getEnabledMeters(config).filter(meter => config.isTypeConsumptionMetered(meter));
  // A station that is also a meter is dropped here, so its power isn't counted twice. The check
  // compares objects, not ids: both lists must hold the same instances. Clusters are dropped as
  // well.
  const stations = config
    .getComponentsImplementingNature('io.ardenix.edge.evcs.api.Evcs')
    .filter(station => station.isEnabled && !isCluster(station) && !meters.includes(station));
  return { stations, meters };
}

export function stationPower({ id }: EdgeComponent): string {
  return `${id}/ChargePower`;
}

export function meterPower({ id }: EdgeComponent): string {
  return `${id}/ActivePower`;
}
