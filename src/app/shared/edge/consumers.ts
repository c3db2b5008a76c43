import type { EdgeComponent, EdgeConfig } from './edge-config';
import { getEnabledMeters } from './meters';
import { isCluster } from './cluster-stations';
import { NATURES } from './natures';
import { type ChannelValues, numberIn } from '@shared/type/channel-value';
import { subtractSafely } from '@shared/utils/arithmetic';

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

type Components = readonly { readonly id: string }[] | null | undefined;

/** The power in watt that neither a charging station nor a meter accounts for. Nothing while the total is unknown. */
export function CALCULATE_CONSUMPTION_OTHER_POWER(
  chargingStations: Components,
  consumptionMeters: Components,
  values: ChannelValues,
): number | null {
  const powerOf = (address: string) => numberIn(values, address);
  const known = [
    ...(chargingStations ?? []).map(({ id }) => powerOf(`${id}/ChargePower`)),
    ...(consumptionMeters ?? []).map(({ id }) => powerOf(`${id}/ActivePower`)),
  ];
  const total = powerOf(TOTAL_POWER);
  return total == null ? null : subtractSafely(total, ...known);
}
