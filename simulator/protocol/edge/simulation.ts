/*
 * Estimates how much less energy would be bought from the grid with more battery modules. It takes
 * the daily growth of four energy channels and repeats the sum for each number of modules, from
 * the present one upwards.
 */
import { CODE, PeerError } from '../../errors.ts';
import { slotsOf } from '../../world/history.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

const MODULE = { wattHours: 2_800, watts: 1_120 };
const INVERTER_WATTS = 10_000;
const MOST_MODULES = 10;
const EFFICIENCY = 0.92;
const [BUY, SELL, CHARGE, DISCHARGE] = ['GridBuyActiveEnergy', 'GridSellActiveEnergy', 'EssDcChargeEnergy', 'EssDcDischargeEnergy'].map(
  id => `_sum/${id}`,
);

const INNER = {
  jsonrpc: 'text',
  id: 'text',
  method: 'text',
  params: { fromDate: 'text', toDate: 'text', electricityPrice: 'text' },
} as const;

/** On each day, further modules keep of what was sold as much as they hold, and as much as was bought. */
export const simulation: EdgeMethod = forRole('owner', { payload: INNER }, ({ edge, now }, { payload: { method, params } }) => {
  if (method !== 'possibleBatteryCapacityExtension') {
    throw new PeerError(CODE.unknownMethod, `Unhandled simulation [${method}]`);
  }
  const price = Number(params.electricityPrice);
  const capacity = Number(edge.read('ess0/Capacity', now));
  // Written as a negation so that NaN, from a price that is no number, is refused as well.
  if (!(price > 0) || !capacity) {
    throw new PeerError(CODE.refused, capacity ? `Invalid price [${params.electricityPrice}]` : 'There is no storage to extend');
  }
  const days = edge.history.growth(
    [BUY, SELL, CHARGE, DISCHARGE],
    slotsOf({ ...params, timezone: 'Europe/Berlin' }, { value: 1, unit: 'Days' }),
    now,
  );
  // `ofDay` can change each day's energy before it is added. The sum is divided by 1000 and
  // rounded only at the end, so small days are not lost.
  const total = (address: string, ofDay = (energy: number, _day: number) => energy) =>
    Math.round(days[address].reduce<number>((sum, energy, day) => sum + ofDay(Number(energy), day), 0) / 1000);

  const present = Math.round(capacity / MODULE.wattHours);
  // With 3 modules present there are 8 results, for 3 to 10 modules; with 10 or more there is just
  // the present state.
  const simulationData = Array.from({ length: Math.max(MOST_MODULES - present, 0) + 1 }, (_, added) => {
    // If 5000 was bought and 4000 sold, one more module saves 2800, its capacity; two save 3680,
    // as selling 4000 leaves no more after losses.
    const gridBuy = total(BUY, (bought, day) => bought - Math.min(bought, added * MODULE.wattHours, Number(days[SELL][day]) * EFFICIENCY));
    const numberOfModules = present + added;
    // The power stops at the inverter's limit: 8 modules give 8960, but 9 give 10000 instead of
    // 10080.
    return {
      numberOfModules,
      capacity: numberOfModules * MODULE.wattHours,
      kWPeak: Math.min(numberOfModules * MODULE.watts, INVERTER_WATTS),
      gridBuy,
      gridBuyCosts: Math.round(gridBuy * price),
    };
  });
  return { simulationData, charge: total(CHARGE), discharge: total(DISCHARGE) };
});
