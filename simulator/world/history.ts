import type { Value } from '../json.ts';
import { DAY, HOUR, isWithin, MINUTE, type MonthlyStretch } from '../physics/calendar.ts';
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

/** The sites record one value for each of these. All series and all totals are made of the same ones, and so agree. */
const SAMPLE = 5 * MINUTE;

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
  readonly #gaps: MonthlyStretch[] | undefined;
  /** By the start of a day, then by counter; NaN where there is no value. */
  readonly #days = new Map<number, Map<string, number>>();

  constructor(readings: Readings, commissioned = '2024-01-01', gaps?: MonthlyStretch[]) {
    this.#readings = readings;
    this.#begin = Date.parse(commissioned);
    this.#gaps = gaps;
  }

  /** The mean of each slot, also of states. */
  values(addresses: string[], slots: number[], now: number): Record<string, Value[]> {
    return bySlot(addresses, slots, (from, to) => {
      const samples = addresses.map((): Value[] => []);
      for (const time of this.#recorded(from, to, now, Math.min(SAMPLE, to - from))) {
        addresses.forEach((address, index) => samples[index].push(this.#readings.read(address, time)));
      }
      return samples.map(mean);
    });
  }

  /** By how much counters grew in each slot. */
  growth(addresses: string[], slots: number[], now: number): Record<string, Value[]> {
    return bySlot(addresses, slots, (from, to) => {
      const parts = addresses.map((): number[] => []);
      for (let start = from, end; start < Math.min(to, now); start = end) {
        end = Math.min(to, (Math.floor(start / DAY) + 1) * DAY);
        const sums = end - start === DAY && end <= now ? this.#wholeDay(addresses, start) : this.#sum(addresses, start, end, now);
        sums.forEach((sum, index) => Number.isNaN(sum) || parts[index].push(sum));
      }
      return parts.map(sums => (sums.length > 0 ? Math.round(total(sums)) : null));
    });
  }

  /** The middles of the steps for which there is a record. */
  *#recorded(from: number, to: number, now: number, step: number): Generator<number> {
    for (let time = from + step / 2; time < to && time <= now; time += step) {
      if (time >= this.#begin && !isWithin(this.#gaps, time)) {
        yield time;
      }
    }
  }

  #sum(addresses: string[], from: number, to: number, now: number): number[] {
    const sums = addresses.map(() => NaN);
    for (const time of addresses.length > 0 ? this.#recorded(from, to, now, SAMPLE) : []) {
      addresses.forEach((address, index) => {
        const rate = this.#readings.rate(address, time);
        if (rate !== null) {
          sums[index] = (sums[index] || 0) + (rate * SAMPLE) / HOUR;
        }
      });
    }
    return sums;
  }

  /** Kept, so that the totals of a year find what its bars have summed up before. */
  #wholeDay(addresses: string[], start: number): number[] {
    const known = this.#days.get(start) ?? new Map<string, number>();
    this.#days.set(start, known);
    const missing = addresses.filter(address => !known.has(address));
    this.#sum(missing, start, start + DAY, Infinity).forEach((sum, index) => known.set(missing[index], sum));
    return addresses.map(address => known.get(address)!);
  }
}

function bySlot(addresses: string[], slots: number[], valuesOf: (from: number, to: number) => Value[]): Record<string, Value[]> {
  const rows = slots.slice(1).map((end, index) => valuesOf(slots[index], end));
  return Object.fromEntries(addresses.map((address, index) => [address, rows.map(row => row[index])]));
}

function total(values: number[]): number {
  return values.reduce((sum, value) => sum + value, 0);
}

/** Of texts, the last one. */
function mean(samples: Value[]): Value {
  const numbers = samples.filter(sample => typeof sample === 'number');
  return numbers.length > 0 ? Math.round((total(numbers) / numbers.length) * 1e9) / 1e9 : (samples.at(-1) ?? null);
}
