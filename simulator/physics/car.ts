import { localTime } from './calendar.ts';
import { ripple, scatter, seedOf } from './ripple.ts';
import type { Device } from './site.ts';

/** How a controller lets a station charge. Without one, the car takes what it can. */
export interface CarSteering {
  /** So much on each phase, W. */
  perPhase?: number;
  /** What the sun leaves over, but at least the minimum, W. */
  fromSurplus?: { minimum: number; isStorageFirst: boolean };
  /** Wh after which a charge ends; 0 for no limit. */
  energyLimit?: number;
}

/** A car at its station. */
export interface Visit {
  /** Hours since it came. */
  since: number;
  /** Wh that fit in. */
  need: number;
}

export const VOLTAGE = 230;
const LEAST_CURRENT = 6;
const CHARGES_ON_DAYS = 0.4;
const LEAVES_AT = 7.5;
/** A car takes a little less than it is offered. */
const TAKEN = 0.97;

/** Cars come home in the evening, at weekends by noon, need a charge now and then, and leave in the morning. */
export function visitAt(station: Device, time: number): Visit | null {
  const seed = seedOf(station.id);
  const now = localTime(time);
  const isMorning = now.hour < LEAVES_AT;
  const hour = now.hour + (isMorning ? 24 : 0);
  if (station.isAlwaysOccupied) {
    return { since: hour - LEAVES_AT, need: Infinity };
  }
  const day = isMorning ? now.day - 1 : now.day;
  const weekday = (day + 3) % 7;
  const since = hour - (weekday > 4 ? 10 + 4 * scatter(seed, day) : 16.5 + 2 * scatter(seed, day));
  const chance = scatter(seed + 1, day);
  return since < 0 ? null : { since, need: chance < CHARGES_ON_DAYS ? (0.8 + 5 * chance) * TAKEN * station.power : 0 };
}

/** Wh at which the present charge ends: the car is full, or its limit is reached. */
export function endOfCharge({ need }: Visit, { energyLimit }: CarSteering): number {
  return Math.min(need, energyLimit || Infinity);
}

/** W that a car draws while it has room. `storagesTake` is the part of the surplus for which the storages have room. */
export function carPower(station: Device, steering: CarSteering, time: number, surplus: number, storagesTake: number): number {
  const { perPhase = Infinity, fromSurplus } = steering;
  const phases = station.phases ?? 3;
  const least = LEAST_CURRENT * VOLTAGE * phases;
  const offered = fromSurplus
    ? Math.max(fromSurplus.minimum, surplus - (fromSurplus.isStorageFirst ? storagesTake : 0))
    : perPhase * phases;
  // No car charges with less than the least current: a wish below it gets that, a surplus below it nothing.
  const isWished = fromSurplus ? fromSurplus.minimum > 0 || offered >= least : offered > 0;
  return isWished ? TAKEN * Math.min(station.power, Math.max(least, offered)) * (1 + 0.01 * ripple(seedOf(station.id), time, 5_000)) : 0;
}
