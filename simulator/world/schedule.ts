import type { JsonObject } from '../json.ts';
import { HOUR } from '../physics/calendar.ts';
import { PRICE_SLOT, priceAt, pricesKnownUntil } from '../physics/price.ts';
import type { Flows } from '../physics/site.ts';
import type { Readings } from './readings.ts';

const PAST = 3 * HOUR;

/** What a controller did in the last hours and plans for as long as prices are known, by quarters of an hour. */
export function scheduleOf(readings: Readings, now: number, plan: (time: number, flows: Flows) => JsonObject): JsonObject {
  const schedule: JsonObject[] = [];
  const first = Math.floor((now - PAST) / PRICE_SLOT) * PRICE_SLOT;
  for (let time = first; time < pricesKnownUntil(now); time += PRICE_SLOT) {
    const flows = readings.flowsAt(time + PRICE_SLOT / 2);
    schedule.push({
      timestamp: new Date(time).toISOString(),
      price: priceAt(time),
      grid: flows.grid,
      production: flows.productionAc + flows.productionDc,
      consumption: flows.consumption,
      ...plan(time, flows),
    });
  }
  return { schedule };
}
