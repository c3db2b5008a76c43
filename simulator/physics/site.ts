import type { JsonObject } from '../json.ts';
import { DAY, HOUR, isWithin, MINUTE, type MonthlyStretch } from './calendar.ts';
import { carPower, type CarSteering, endOfCharge, visitAt } from './car.ts';
import { type Habit, householdPower } from './household.ts';
import type { Load } from './load.ts';
import { ripple, scatter, seedOf } from './ripple.ts';
import { type StorageSteering, wantedPower } from './storage-steering.ts';
import { clearness, panelPower, sunAt } from './sun.ts';

/** How the site's controllers steer a device, from a moment on. */
export interface Steering extends CarSteering, StorageSteering {
  isOff?: boolean;
  /** A consumer gets no more than this, W. */
  limit?: number;
  /** A load is switched by these properties of its controller. */
  properties?: JsonObject;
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
  kind: 'panels' | 'string' | 'consumer' | 'station' | 'load' | 'storage';
  /** Greatest power, W. */
  power: number;
  /** Storage only: Wh that fit in. */
  capacity?: number;
  /** Panels only: degrees from south, west positive. */
  direction?: number;
  /** Stations only: 3 by itself. */
  phases?: number;
  /** Stations only: one hungry car follows the other. */
  isAlwaysOccupied?: boolean;
  /** Loads only. */
  load?: Load;
  /** From the oldest to the newest. */
  steering: { since: number; to: Steering }[];
}

export interface SitePlan {
  habit: Habit;
  /** Mean power of everything without a meter of its own, W. */
  mean: number;
  /** When the grid is down. In the dark: nothing throttles a surplus. */
  outages?: MonthlyStretch[];
}

/** What flows where at one moment, whole watts. It always balances: production + discharge + grid = consumption. */
export interface Flows {
  at: number;
  /** Per device: production, consumption or, for a storage, discharging; charging is negative. */
  powers: Record<string, number>;
  /** Per storage: state of charge in percent. */
  charge: Record<string, number>;
  /** Per station with a car: Wh since it came. */
  sessions: Record<string, number>;
  /** Per load: the level at which it runs. */
  levels: Record<string, number>;
  productionAc: number;
  productionDc: number;
  /** All storages, at the battery: discharging is positive, charging negative. */
  discharge: number;
  consumption: number;
  /** Buying is positive, selling negative. */
  grid: number;
  isOffGrid: boolean;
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
  readonly #stations: Device[];
  readonly #loads: Device[];
  readonly #plan: SitePlan;
  readonly #seed: number;
  readonly #blocks = new Map<number, Float32Array>();

  constructor(name: string, plan: SitePlan, devices: Device[]) {
    this.#plan = plan;
    this.#devices = devices.filter(device => !['storage', 'station', 'load'].includes(device.kind));
    this.#stations = devices.filter(device => device.kind === 'station');
    this.#loads = devices.filter(device => device.kind === 'load');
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
    this.#stations.forEach(({ id }, index) => {
      const at = this.#storages.length + index;
      if (id in flows.sessions) {
        flows.sessions[id] = Math.round(before[at] + Math.max(0, after[at] - before[at]) * part);
      }
    });
    return flows;
  }

  #balance(time: number, stored: ArrayLike<number>): Flows {
    const flows: Flows = {
      at: time,
      powers: {},
      charge: {},
      sessions: {},
      levels: {},
      productionAc: 0,
      productionDc: 0,
      discharge: 0,
      consumption: Math.round(householdPower(this.#plan.habit, this.#plan.mean, this.#seed, time)),
      grid: 0,
      isOffGrid: isWithin(this.#plan.outages, time),
    };
    const sun = sunAt(time);
    const clear = sun.height > 0 ? clearness(this.#seed, time) : 0;
    for (const device of this.#devices) {
      const { isOff, limit = Infinity } = steeringAt(device, time);
      if (device.kind === 'panels' || device.kind === 'string') {
        const power = isOff ? 0 : Math.round(panelPower({ peak: device.power, direction: device.direction }, sun, clear));
        flows.powers[device.id] = power;
        flows[device.kind === 'panels' ? 'productionAc' : 'productionDc'] += power;
      } else {
        const power = isOff ? 0 : Math.round(Math.min(limit, consumerPower(device, time)));
        flows.powers[device.id] = power;
        flows.consumption += power;
      }
    }
    this.#chargeCars(flows, stored);
    this.#switchLoads(flows, stored);

    // Storages take the surplus and give what is missing, unless a controller wants something else of them.
    let missing = flows.consumption - flows.productionAc - flows.productionDc;
    this.#storages.forEach((storage, index) => {
      const power = Math.round(storagePower(storage, steeringAt(storage, time), stored[index], missing, time));
      flows.powers[storage.id] = power;
      flows.discharge += power;
      missing -= power;
    });
    if (flows.isOffGrid) {
      // What the storages can't supply goes out.
      flows.consumption -= missing;
    } else {
      flows.grid = missing;
    }
    return flows;
  }

  #chargeCars(flows: Flows, stored: ArrayLike<number>): void {
    this.#stations.forEach((station, index) => {
      const visit = visitAt(station, flows.at);
      const steering = steeringAt(station, flows.at);
      let power = 0;
      if (visit) {
        const charged = (flows.sessions[station.id] = stored[this.#storages.length + index]);
        const room = (Math.max(0, endOfCharge(visit, steering) - Math.ceil(charged)) * HOUR) / STEP;
        const surplus = flows.productionAc + flows.productionDc - flows.consumption;
        power = steering.isOff ? 0 : Math.min(room, carPower(station, steering, flows.at, surplus, this.#leeway(stored).take));
      }
      flows.consumption += flows.powers[station.id] = Math.round(power);
    });
  }

  /** Each controller sees the site as it would be without its own load, and without those that follow. */
  #switchLoads(flows: Flows, stored: ArrayLike<number>): void {
    for (const device of this.#loads) {
      const { take, give, percent } = this.#leeway(stored);
      const production = flows.productionAc + flows.productionDc;
      const missing = flows.consumption - production;
      const site: Record<string, number> = {
        '_sum/EssSoc': percent,
        '_sum/ProductionActivePower': production,
        '_sum/GridActivePower': missing - Math.max(-take, Math.min(give, missing)),
      };
      const { properties } = steeringAt(device, flows.at);
      const level = properties ? device.load!.levelAt({ properties, now: flows.at, read: address => site[address] ?? null }) : 0;
      flows.levels[device.id] = level;
      flows.consumption += flows.powers[device.id] = Math.round(device.power * (device.load!.shares[level] ?? 0));
    }
  }

  /** W that the storages could take and give together, and how full they are. */
  #leeway(stored: ArrayLike<number>): { take: number; give: number; percent: number } {
    const leeway = { take: 0, give: 0, percent: 0 };
    this.#storages.forEach(({ power, capacity }, index) => {
      const percent = (stored[index] / capacity!) * 100;
      leeway.take += percent < 99 ? power : 0;
      leeway.give += percent > LEAST_CHARGE + 1 ? power : 0;
      leeway.percent += percent / this.#storages.length;
    });
    return leeway;
  }

  /** Wh in each storage at the beginning of a step, then those that each car has got. */
  #storedAt(step: number): Float32Array {
    const count = this.#storages.length + this.#stations.length;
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
    const count = this.#storages.length + this.#stations.length;
    const course = new Float32Array(BLOCK_STEPS * count);
    const stored = [...this.#storages.map(storage => storage.capacity! / 2), ...this.#stations.map(() => 0)];
    const first = block * BLOCK_STEPS;
    for (let step = first - RUN_UP_STEPS; step < first + BLOCK_STEPS; step++) {
      if (step >= first) {
        course.set(stored, (step - first) * count);
      }
      const { powers } = this.#balance((step + 0.5) * STEP, stored);
      this.#storages.forEach((storage, index) => (stored[index] -= (powers[storage.id] * STEP) / HOUR));
      this.#stations.forEach((station, index) => {
        const at = this.#storages.length + index;
        const isSameCar = (visitAt(station, (step + 1) * STEP)?.since ?? 0) * HOUR > STEP / 2;
        stored[at] = isSameCar ? stored[at] + (powers[station.id] * STEP) / HOUR : 0;
      });
    }
    return course;
  }
}

const UNSTEERED: Steering = {};

export function steeringAt({ steering }: Device, time: number): Steering {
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

/** Heating and the like: runs in turns, more often when it is cold. */
function consumerPower(device: Device, time: number): number {
  const seed = seedOf(device.id);
  const cold = 0.5 + 0.4 * Math.cos((2 * Math.PI * ((time / DAY) % 365.2425)) / 365.2425);
  const isRunning = scatter(seed, Math.floor(time / (HOUR / 2))) < cold;
  return device.power * (isRunning ? 0.6 + 0.15 * ripple(seed, time, HOUR / 6) + 0.01 * ripple(seed + 1, time, 4_000) : 0.01);
}
