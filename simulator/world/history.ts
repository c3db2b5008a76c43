import type { Value } from '../json.ts';
import { DAY, HOUR, MINUTE } from '../physics/calendar.ts';
import type { Readings } from './readings.ts';

/** What the history is asked for: whole days in a time zone. */
export interface Period {
  timezone: string;
  fromDate: string;
  toDate: string;
}

export const UNITS = ['Seconds', 'Minutes', 'Hours', 'Days', 'Months', 'Years'] as const;
export interface Resolution {
  value: number;
  unit: (typeof UNITS)[number];
}

const FIXED_UNITS: Partial<Record<Resolution['unit'], number>> = { Seconds: 1000, Minutes: MINUTE, Hours: HOUR };

const SAMPLE = 15 * MINUTE;

const formats = new Map<string, Intl.DateTimeFormat>();

/** How far a zone's clocks are ahead of UTC at a time. Fails for a zone that doesn't exist. */
function zoneOffset(timeZone: string, time: number): number {
  let format = formats.get(timeZone);
  if (!format) {
    const numeric = 'numeric';
    format = new Intl.DateTimeFormat('en', {
      timeZone,
      hourCycle: 'h23',
      year: numeric,
      month: numeric,
      day: numeric,
      hour: numeric,
      minute: numeric,
      second: numeric,
    });
    formats.set(timeZone, format);
  }
  const part = Object.fromEntries(format.formatToParts(time).map(({ type, value }) => [type, Number(value)]));
  const clock = Date.UTC(part['year'], part['month'] - 1, part['day'], part['hour'], part['minute'], part['second']);
  return clock - Math.floor(time / 1000) * 1000;
}

/** The moment at which a day begins in a zone. Days and months beyond their range count on. */
function startOfDay(timeZone: string, year: number, month: number, day: number): number {
  const midnight = Date.UTC(year, month, day);
  const guess = midnight - zoneOffset(timeZone, midnight);
  return midnight - zoneOffset(timeZone, guess);
}

/** Where the slots of a period begin; the last entry is the period's end. */
export function slotsOf({ timezone, fromDate, toDate }: Period, { value, unit }: Resolution): number[] {
  const [year, month, day] = fromDate.split('-').map(Number);
  const [lastYear, lastMonth, lastDay] = toDate.split('-').map(Number);
  const end = startOfDay(timezone, lastYear, lastMonth - 1, lastDay + 1);
  const starts = [startOfDay(timezone, year, month - 1, day)];
  const length = FIXED_UNITS[unit];
  const step = Math.max(1, value);
  for (let count = step; ; count += step) {
    const next = length
      ? starts[0] + count * length
      : unit === 'Days'
        ? startOfDay(timezone, year, month - 1, day + count)
        : unit === 'Months'
          ? startOfDay(timezone, year, month - 1 + count, 1)
          : startOfDay(timezone, year + count, 0, 1);
    if (next >= end) {
      return [...starts, end];
    }
    starts.push(next);
  }
}

/** The history of a site: the same world at earlier times. */
export class History {
  readonly #readings: Readings;
  /** Nothing is known from before the site was commissioned. */
  readonly #begin: number;
  readonly #totals = new Map<string, number>();

  constructor(readings: Readings, commissioned = '2024-01-01') {
    this.#readings = readings;
    this.#begin = Date.parse(commissioned);
  }

  /** What a channel showed in the middle of each slot. */
  values(addresses: string[], slots: number[], now: number): Record<string, Value[]> {
    const data: Record<string, Value[]> = Object.fromEntries(addresses.map(address => [address, []]));
    for (let index = 0; index + 1 < slots.length; index++) {
      const middle = (slots[index] + slots[index + 1]) / 2;
      const isKnown = middle <= now && middle >= this.#begin;
      addresses.forEach(address => data[address].push(isKnown ? this.#readings.read(address, middle) : null));
    }
    return data;
  }

  /** By how much counters grew in each slot. */
  growth(addresses: string[], slots: number[], now: number): Record<string, Value[]> {
    const data: Record<string, Value[]> = Object.fromEntries(addresses.map(address => [address, []]));
    for (let index = 0; index + 1 < slots.length; index++) {
      const sums = this.#sum(addresses, Math.max(slots[index], this.#begin), Math.min(slots[index + 1], now));
      addresses.forEach(address => data[address].push(sums[address]));
    }
    return data;
  }

  #sum(addresses: string[], from: number, to: number): Record<string, number | null> {
    const sums: Record<string, number | null> = Object.fromEntries(addresses.map(address => [address, null]));
    // Day by day, so that long periods find what shorter ones have summed up before.
    for (let start = from; start < to; start = Math.min(to, start + DAY)) {
      const end = Math.min(to, start + DAY);
      const missing = addresses.filter(address => !this.#totals.has(`${address} ${start} ${end}`));
      const totals = missing.map(() => 0);
      for (let time = start; time < end && missing.length > 0; time += SAMPLE) {
        const length = Math.min(SAMPLE, end - time);
        missing.forEach((address, index) => {
          const rate = this.#readings.rate(address, time + length / 2);
          totals[index] = rate === null ? NaN : totals[index] + (rate * length) / HOUR;
        });
      }
      missing.forEach((address, index) => this.#totals.set(`${address} ${start} ${end}`, totals[index]));
      for (const address of addresses) {
        const total = this.#totals.get(`${address} ${start} ${end}`)!;
        if (!Number.isNaN(total)) {
          sums[address] = (sums[address] ?? 0) + total;
        }
      }
    }
    for (const address of addresses) {
      sums[address] = sums[address] === null ? null : Math.round(sums[address]);
    }
    return sums;
  }
}
