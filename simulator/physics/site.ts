import { DAY, HOUR, localTime, MINUTE } from './calendar.ts';
import { type Habit, householdPower } from './household.ts';
import { ripple, scatter, seedOf } from './ripple.ts';
import { type StorageSteering, wantedPower } from './storage-steering.ts';
import { clearness, panelPower, sunAt } from './sun.ts';

/** How the site's controllers steer a device, from a moment on. */
export interface Steering extends StorageSteering {
  isOff?: boolean;
  /** A station gets no more than this, W. */
  limit?: number;
  /** A storage discharges with this power whatever the site needs; negative charges it, W. */
  fixedPower?: number;
  /** A storage goes to this state of charge and stays there, percent. */
  keepAt?: number;
  /** A storage keeps this much for a blackout, percent. */
  reserve?: number;
}

/** A device with power of its own. What it is follows from the configuration, how big it is from the site's plan. */
export interface Device {
  id: string;
  kind: 'panels' | 'string' | 'consumer' | 'station' | 'storage';
  /** Greatest power, W. */
  power: number;
  /** Storage only: Wh that fit in. */
  capacity?: number;
  /** Panels only: degrees from south, west positive. */
  direction?: number;
  /** From the oldest to the newest. */
  steering: { since: number; to: Steering }[];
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
const STEP = 5 * MINUTE;
const BLOCK_STEPS = (4 * DAY) / STEP;
const RUN_UP_STEPS = (3 * DAY) / STEP;

/** Percent that a storage never gives away. */
const LEAST_CHARGE = 5;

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
      const { isOff } = steeringAt(device, time);
      if (device.kind === 'panels' || device.kind === 'string') {
        const power = isOff ? 0 : Math.round(panelPower({ peak: device.power, direction: device.direction }, sun, clear));
        flows.powers[device.id] = power;
        flows[device.kind === 'panels' ? 'productionAc' : 'productionDc'] += power;
      } else {
        const wanted = device.kind === 'station' ? (chargingAt(device, time).power ?? 0) : consumerPower(device, time);
        const power = isOff ? 0 : Math.round(wanted);
        flows.powers[device.id] = power;
        flows.consumption += power;
      }
    }

    // Storages take the surplus and give what is missing, unless a controller wants something else of them.
    let missing = flows.consumption - flows.productionAc - flows.productionDc;
    this.#storages.forEach((storage, index) => {
      const power = Math.round(storagePower(storage, steeringAt(storage, time), stored[index], missing, time));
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

const UNSTEERED: Steering = {};

function steeringAt({ steering }: Device, time: number): Steering {
  for (let index = steering.length - 1; index >= 0; index--) {
    if (steering[index].since <= time) {
      return steering[index].to;
    }
  }
  return UNSTEERED;
}

/** What a storage gives (positive) or takes, as far as it can within one step. */
function storagePower(storage: Device, steering: Steering, stored: number, missing: number, time: number): number {
  const { isOff, fixedPower, keepAt, reserve = LEAST_CHARGE } = steering;
  const capacity = storage.capacity!;
  const perStep = HOUR / STEP;
  const floor = (capacity * (fixedPower === undefined && keepAt === undefined ? Math.max(reserve, LEAST_CHARGE) : LEAST_CHARGE)) / 100;
  const most = Math.min(storage.power, Math.max(0, stored - floor) * perStep);
  const least = -Math.min(storage.power, Math.max(0, capacity - stored) * perStep);
  const wanted =
    keepAt === undefined
      ? (fixedPower ?? wantedPower(steering, missing, { power: storage.power, room: capacity - stored }, time))
      : (stored - (capacity * keepAt) / 100) * perStep;
  return isOff ? 0 : Math.min(most, Math.max(least, wanted));
}

export interface Charging {
  /** W, null while no car is there. */
  power: number | null;
  /** Wh since the charge began. */
  energy: number;
}

const CHARGES_ON_DAYS = 0.4;

/** Cars come home in the evening, at weekends by noon, charge for some hours when they need to, and leave in the morning. */
export function chargingAt(device: Device, time: number): Charging {
  const seed = seedOf(device.id);
  const now = localTime(time);
  const isMorning = now.hour < 7.5;
  const day = isMorning ? now.day - 1 : now.day;
  const weekday = (day + 3) % 7;
  const start = weekday > 4 ? 10 + 4 * scatter(seed, day) : 16.5 + 2 * scatter(seed, day);
  const since = now.hour + (isMorning ? 24 : 0) - start;
  const need = scatter(seed + 1, day);
  const hours = need < CHARGES_ON_DAYS ? 0.8 + 5 * need : 0;
  if (since < 0) {
    return { power: null, energy: 0 };
  }
  const most = 0.97 * Math.min(device.power, steeringAt(device, time).limit ?? Infinity);
  const power = since < hours ? most * (1 + 0.01 * ripple(seed, time, 5_000)) : 0;
  return { power, energy: Math.round(most * Math.min(since, hours)) };
}

/** Heating and the like: runs in turns, more often when it is cold. */
function consumerPower(device: Device, time: number): number {
  const seed = seedOf(device.id);
  const cold = 0.5 + 0.4 * Math.cos((2 * Math.PI * ((time / DAY) % 365.2425)) / 365.2425);
  const isRunning = scatter(seed, Math.floor(time / (HOUR / 2))) < cold;
  return device.power * (isRunning ? 0.6 + 0.15 * ripple(seed, time, HOUR / 6) + 0.01 * ripple(seed + 1, time, 4_000) : 0.01);
}
