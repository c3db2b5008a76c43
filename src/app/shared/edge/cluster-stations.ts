import type { EdgeComponent, EdgeConfig } from './edge-config';
import { listIn } from './lists';
import { NATURES } from './natures';

const CLUSTERS = ['Evcs.Cluster.PeakShaving', 'Evcs.Cluster.SelfConsumption'];

/** A cluster is a charging station too, but adds up stations that count on their own. */
export function isCluster({ factoryId }: EdgeComponent): boolean {
  return CLUSTERS.includes(factoryId);
}

/** The stations' ids, the first one charges first. */
export function getPriorities(cluster: EdgeComponent | undefined): string[] {
  return listIn(cluster, 'evcs.ids');
}

/** The stations that exist, in an order that stays when the priorities change. */
export function getStations(config: EdgeConfig, cluster: EdgeComponent | undefined): EdgeComponent[] {
  const ids = getPriorities(cluster);
  return config.getComponentsImplementingNature(NATURES.Evcs).filter(({ id }) => ids.includes(id));
}
