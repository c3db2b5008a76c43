import type { EdgeComponent, EdgeConfig } from './edge-config';
import { getEnabledMeters } from './meters';
import { NATURES } from './natures';

export interface Producers {
  /** On the AC side: inverters and meters of their own. */
  readonly meters: readonly EdgeComponent[];
  /** On the DC side: strings at the storage's inverter. */
  readonly chargers: readonly EdgeComponent[];
}

export function getProducers(config: EdgeConfig): Producers {
  return {
    meters: getEnabledMeters(config).filter(meter => config.isProducer(meter)),
    chargers: config.getComponentsImplementingNature(NATURES.EssDcCharger).filter(({ isEnabled }) => isEnabled),
  };
}
