import type { Device, Flows } from './site.ts';

export type Phases = [number, number, number];

const HOUSEHOLD_SHARES = [0.46, 0.33];

/** Devices load the three phases alike; the phases add up to the total. */
export function evenly(total: number): Phases {
  const third = Math.round(total / 3);
  return [third, third, total - 2 * third];
}

function sum(parts: Phases[]): Phases {
  return parts.reduce((total, part) => [total[0] + part[0], total[1] + part[1], total[2] + part[2]], [0, 0, 0]);
}

/** What each phase carries. The household's sockets hang on them unevenly, and the grid levels the rest. */
export function phasesOf(flows: Flows, devices: Device[]): Record<'production' | 'storage' | 'consumption' | 'grid', Phases> {
  const production: Phases[] = [];
  const consumption: Phases[] = [];
  const storage: Phases[] = [evenly(flows.productionDc + flows.discharge)];
  let household = flows.consumption;
  for (const { id, kind } of devices) {
    if (kind === 'panels') {
      production.push(evenly(flows.powers[id]));
    } else if (kind === 'consumer' || kind === 'station') {
      consumption.push(evenly(flows.powers[id]));
      household -= flows.powers[id];
    }
  }
  const first = Math.round(household * HOUSEHOLD_SHARES[0]);
  const second = Math.round(household * HOUSEHOLD_SHARES[1]);
  consumption.push([first, second, household - first - second]);
  const totals = { production: sum(production), storage: sum(storage), consumption: sum(consumption) };
  const grid = totals.consumption.map((power, phase) => power - totals.production[phase] - totals.storage[phase]) as Phases;
  return { ...totals, grid };
}
