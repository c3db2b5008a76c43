import type { Value } from '@shared/type/value';
import { roundSlightlyNegativeValues, subtractSafely } from './arithmetic';

type Components = readonly { readonly id: string }[];
type ChannelData = Readonly<Record<string, readonly Value[] | undefined>>;

/** Share of the consumption that is covered without buying from the grid, 0 to 100. Selling counts as buying less than nothing. */
export function calculateAutarchy(buyFromGrid: Value, consumption: Value): number | null {
  if (buyFromGrid == null || consumption == null) {
    return null;
  }
  return consumption <= 0 ? 100 : restInPercent(buyFromGrid, consumption);
}

/** Share of the production that is not sold to the grid, 0 to 100. */
export function calculateSelfConsumption(sellToGrid: Value, production: Value): number | null {
  if (sellToGrid == null || production == null) {
    return null;
  }
  return production <= 0 ? 0 : restInPercent(sellToGrid, production);
}

function restInPercent(part: number, whole: number): number {
  return Math.min(Math.max((1 - part / whole) * 100, 0), 100);
}

/** The consumption of a period, from the answer that tells its energies, that neither a charging station nor a meter accounts for. */
export function calculateOtherConsumptionTotal(
  { result: { data } }: { readonly result: { readonly data: Readonly<Record<string, Value>> } },
  chargingStations: Components,
  consumptionMeters: Components,
): number | null {
  const known = [
    ...chargingStations.map(({ id }) => data[`${id}/ActiveConsumptionEnergy`]),
    ...consumptionMeters.map(({ id }) => data[`${id}/ActiveProductionEnergy`]),
  ];
  return withoutKnown(data['_sum/ConsumptionActiveEnergy'], known);
}

/** The same for each moment of a chart. */
export function calculateOtherConsumption(
  channelData: ChannelData,
  chargingStations: Components,
  consumptionMeters: Components,
): (number | null)[] | null {
  const known = [
    ...chargingStations.map(({ id }) => channelData[`${id}/ChargePower`]),
    ...consumptionMeters.map(({ id }) => channelData[`${id}/ActivePower`]),
  ];
  const knownAt = (index: number) => known.map(series => series?.[index]);
  return channelData['ConsumptionActivePower']?.map((total, index) => withoutKnown(total, knownAt(index))) ?? null;
}

function withoutKnown(total: Value, known: readonly Value[]): number | null {
  return total == null ? null : roundSlightlyNegativeValues(subtractSafely(total, ...known) ?? 0);
}
