import { isCluster } from '@shared/edge/cluster-stations';
import type { Consumers } from '@shared/edge/consumers';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { getEnabledMeters } from '@shared/edge/meters';
import { NATURES } from '@shared/edge/natures';

export const TOTAL_ENERGY = '_sum/ConsumptionActiveEnergy';

export const stationEnergy = ({ id }: EdgeComponent): string => `${id}/ActiveConsumptionEnergy`;
/** A meter counts what flows in its direction as production, also at a consumer. */
export const meterEnergy = ({ id }: EdgeComponent): string => `${id}/ActiveProductionEnergy`;

/** Its energy is that of its stations once more. */
export function isGroup(station: EdgeComponent): boolean {
  return isCluster(station) || station.factoryId === 'Evcs.Cluster';
}

/** Those with a line on the tile and a page of their own. Every charging station is a station here. */
export function getListedConsumers(config: EdgeConfig): Consumers {
  return {
    stations: config.getComponentsImplementingNature(NATURES.Evcs).filter(station => station.isEnabled && !isCluster(station)),
    meters: getConsumptionMeters(config).filter(({ id }) => !config.hasComponentNature(NATURES.Evcs, id)),
  };
}

/** Those in the chart. Only the older stations have channels of their own kind: the newer ones are meters here. */
export function getDrawnConsumers(config: EdgeConfig): Consumers {
  const older = config
    .getComponentsImplementingNature(NATURES.Evcs)
    .filter(({ id }) => config.hasComponentNature(NATURES.DeprecatedEvcs, id));
  return {
    stations: older.filter(station => !isGroup(station)),
    meters: getConsumptionMeters(config).filter(meter => !older.includes(meter)),
  };
}

function getConsumptionMeters(config: EdgeConfig): EdgeComponent[] {
  return getEnabledMeters(config).filter(meter => config.isTypeConsumptionMetered(meter));
}
