import type { EdgeComponent, EdgeConfig } from './edge-config';
import { getEnabledMeters } from './meters';
import { isCluster } from './cluster-stations';
import { NATURES } from './natures';

export const TOTAL_POWER = '_sum/ConsumptionActivePower';

export interface Consumers {
  readonly stations: readonly EdgeComponent[];
  readonly meters: readonly EdgeComponent[];
}

/** Those whose power is shown now. A charging station that is a meter as well is a meter here, with its phases; the history has rules of its own. */
export function getLiveConsumers(config: EdgeConfig): Consumers {
  const meters = getEnabledMeters(config);
  const stations = config
    .getComponentsImplementingNature(NATURES.Evcs)
    .filter(station => station.isEnabled && !isCluster(station) && !meters.includes(station));
  return { stations, meters: meters.filter(meter => config.isTypeConsumptionMetered(meter)) };
}

export function stationPower({ id }: EdgeComponent): string {
  return `${id}/ChargePower`;
}

export function meterPower({ id }: EdgeComponent): string {
  return `${id}/ActivePower`;
}
