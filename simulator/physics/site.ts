import { localHour, localWeekday, householdPower, type Habit } from './household.ts';
import { ripple, scatter, seedOf } from './ripple.ts';
import { clearness, DAY, HOUR, panelPower, sunAt } from './sun.ts';

/** A device with power of its own. What it is follows from the configuration, how big it is from the site's plan. */
export interface Device {
  id: string;
  kind: 'panels' | 'string' | 'consumer' | 'station' | 'storage';
  /** Greatest power, W. */
  power: number;
  /** Storage only: Wh that fit in. */
  capacity?: number;
  /** Storage only: percent that stay in for a blackout. */
  reserve?: number;
  /** Panels only: degrees from south, west positive. */
  direction?: number;
  /** Off since this moment: the user switched it off, or it is disabled. */
  offSince?: number;
}

export interface SitePlan {
  habit: Habit;
  /** Mean power of everything without a meter of its own, W. */
  mean: number;
}

/** What flows where at one moment, whole watts. It always balances: production + discharge + grid = consumption. */
export interface Flows {
  at: number;
  /** Per device: production, consumption or, for a storage, discharging; charging is negative. */
  powers: Record<string, number>;
  /** Per storage: state of charge in percent. */
  charge: Record<string, number>;
  productionAc: number;
  productionDc: number;
  /** All storages, at the battery: discharging is positive, charging negative. */
  discharge: number;
  consumption: number;
  /** Buying is positive, selling negative. */
  grid: number;
}

// The storages are followed in steps through blocks of days. Each block is entered some days earlier with half-full storages:
// by its first day they have been full and empty, so that any moment of any year is found without living through all before it.
const STEP = 5 * 60_000;
const BLOCK_STEPS = (8 * DAY) / STEP;
const RUN_UP_STEPS = (4 * DAY) / STEP;

export class Site {
  readonly #devices: Device[];
  readonly #storages: Device[];
  readonly #plan: SitePlan;
  readonly #seed: number;
  readonly #blocks = new Map<number, Float32Array>();

  constructor(name: string, plan: SitePlan, devices: Device[]) {
    this.#plan = plan;
    this.#devices = devices.filter(device => device.kind !== 'storage');
    this.#storages = devices.filter(device => device.kind === 'storage');
    this.#seed = seedOf(name);
  }

  flowsAt(time: number): Flows {
    const step = Math.floor(time / STEP);
    const before = this.#storedAt(step);
    const after = this.#storedAt(step + 1);
    const flows = this.#balance(time, before);
    const part = time / STEP - step;
    this.#storages.forEach((storage, index) => {
      const stored = before[index] + (after[index] - before[index]) * part;
      flows.charge[storage.id] = Math.round((stored / storage.capacity!) * 100);
    });
    return flows;
  }

  #balance(time: number, stored: ArrayLike<number>): Flows {
    const flows: Flows = {
      at: time,
      powers: {},
      charge: {},
      productionAc: 0,
      productionDc: 0,
      discharge: 0,
      consumption: Math.round(householdPower(this.#plan.habit, this.#plan.mean, this.#seed, time)),
      grid: 0,
    };
    const sun = sunAt(time);
    const clear = sun.height > 0 ? clearness(this.#seed, time) : 0;
    for (const device of this.#devices) {
      const isOff = device.offSince !== undefined && time >= device.offSince;
      if (device.kind === 'panels' || device.kind === 'string') {
        const power = isOff ? 0 : Math.round(panelPower({ peak: device.power, direction: device.direction }, sun, clear));
        flows.powers[device.id] = power;
        flows[device.kind === 'panels' ? 'productionAc' : 'productionDc'] += power;
      } else {
        const power = isOff ? 0 : Math.round(device.kind === 'station' ? stationPower(device, time) : consumerPower(device, time));
        flows.powers[device.id] = power;
        flows.consumption += power;
      }
    }

    // Storages take the surplus and give what is missing, as far as they can within this step.
    let missing = flows.consumption - flows.productionAc - flows.productionDc;
    this.#storages.forEach((storage, index) => {
      const floor = (storage.capacity! * (storage.reserve ?? 5)) / 100;
      const isOff = storage.offSince !== undefined && time >= storage.offSince;
      const most = isOff ? 0 : Math.min(storage.power, Math.max(0, stored[index] - floor) * (HOUR / STEP));
      const least = isOff ? 0 : -Math.min(storage.power, Math.max(0, storage.capacity! - stored[index]) * (HOUR / STEP));
      const power = Math.round(Math.min(most, Math.max(least, missing)));
      flows.powers[storage.id] = power;
      flows.discharge += power;
      missing -= power;
    });
    flows.grid = missing;
    return flows;
  }

  /** Wh in each storage at the beginning of a step. */
  #storedAt(step: number): Float32Array {
    const count = this.#storages.length;
    const block = Math.floor(step / BLOCK_STEPS);
    let course = this.#blocks.get(block);
    if (!course) {
      course = count ? this.#follow(block) : new Float32Array();
      this.#blocks.set(block, course);
    }
    const at = (step - block * BLOCK_STEPS) * count;
    return course.subarray(at, at + count);
  }

  #follow(block: number): Float32Array {
    const count = this.#storages.length;
    const course = new Float32Array(BLOCK_STEPS * count);
    const stored = this.#storages.map(storage => storage.capacity! / 2);
    const first = block * BLOCK_STEPS;
    for (let step = first - RUN_UP_STEPS; step < first + BLOCK_STEPS; step++) {
      if (step >= first) {
        course.set(stored, (step - first) * count);
      }
      const { powers } = this.#balance((step + 0.5) * STEP, stored);
      this.#storages.forEach((storage, index) => (stored[index] -= (powers[storage.id] * STEP) / HOUR));
    }
    return course;
  }
}

/** Cars come home in the evening, some by noon, and are full after a few hours. */
function stationPower(device: Device, time: number): number {
  const seed = seedOf(device.id);
  const day = Math.floor((time + HOUR) / DAY);
  const start = localWeekday(time) > 4 ? 10 + 4 * scatter(seed, day) : 16.5 + 2 * scatter(seed, day);
  const hours = 4 * scatter(seed + 1, day);
  const hour = localHour(time);
  const isCharging = hours > 0.8 && hour >= start && hour < start + hours;
  return isCharging ? device.power * (0.97 + 0.01 * ripple(seed, time, 5_000)) : 0;
}

/** Heating and the like: runs in turns, more often when it is cold. */
function consumerPower(device: Device, time: number): number {
  const seed = seedOf(device.id);
  const cold = 0.5 + 0.4 * Math.cos((2 * Math.PI * ((time / DAY) % 365.2425)) / 365.2425);
  const isRunning = scatter(seed, Math.floor(time / (HOUR / 2))) < cold;
  return device.power * (isRunning ? 0.6 + 0.15 * ripple(seed, time, HOUR / 6) + 0.01 * ripple(seed + 1, time, 4_000) : 0.01);
}
