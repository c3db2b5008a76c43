import type { EdgeComponent, EdgeConfig } from './edge-config';
import { getEnabledMeters } from './meters';
import { isCluster } from './cluster-stations';
import { NATURES } from './natures';

export const TOTAL_POWER = '_sum/ConsumptionActivePower';

export interface Consumers {
  readonly stations: readonly EdgeComponent[];
  /** Charging stations that are meters as well stand here alone. */
  readonly meters: readonly EdgeComponent[];
}

export function getConsumers(config: EdgeConfig): Consumers {
  const meters = getEnabledMeters(config).filter(meter => config.isTypeConsumptionMetered(meter));
  const stations = config
    .getComponentsImplementingNature(NATURES.Evcs)
    .filter(station => station.isEnabled && !isCluster(station) && !meters.includes(station));
  return { stations, meters };
}

export function stationPower({ id }: EdgeComponent): string {
  return `${id}/ChargePower`;
}

export function meterPower({ id }: EdgeComponent): string {
  return `${id}/ActivePower`;
}
