import type { EdgeComponent, EdgeConfig } from '../../../../shared/components/edge/edgeconfig';
import { getEnabledMeters } from '../../../../shared/components/edge/meter/enabled-meters';

export interface Producers {
  /** On the AC side: inverters and meters of their own. */
  readonly meters: readonly EdgeComponent[];
  /** On the DC side: strings at the storage's inverter. */
  readonly chargers: readonly EdgeComponent[];
}

export function getProducers(config: EdgeConfig): Producers {
  return {
    meters: getEnabledMeters(config).filter(meter => config.isProducer(meter)),
    chargers: config.getComponentsImplementingNature('io.ardenix.edge.ess.dccharger.api.EssDcCharger').filter(({ isEnabled }) => isEnabled),
  };
}
