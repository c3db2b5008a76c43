import type { Resolution, Timeseries } from '@shared/jsonrpc/history';
import { addSafely } from '@shared/utils/arithmetic';
import { add, endOf, startOf, wholeDaysBetween } from '@shared/utils/calendar';
import { toTimes } from './plot';

export type ChronoUnit = Resolution['unit'];
/** What the ticks of a time axis count. */
export type TimeFormat = 'hour' | 'day' | 'month' | 'year';

export interface TimeScale {
  readonly resolution: Resolution;
  readonly timeFormat: TimeFormat;
}

/** From the shortest to the longest. */
const Type = {
  SECONDS: 'Seconds',
  MINUTES: 'Minutes',
  HOURS: 'Hours',
  DAYS: 'Days',
  MONTHS: 'Months',
  YEARS: 'Years',
} as const satisfies Record<string, ChronoUnit>;

export const ChronoUnit = {
  Type,

  /** Whether the one unit is as long as the other, or longer. */
  isAtLeast(unit: ChronoUnit, other: ChronoUnit): boolean {
    const units = Object.values<ChronoUnit>(Type);
    return units.indexOf(unit) >= units.indexOf(other);
  },
};

const scale = (value: number, unit: ChronoUnit, timeFormat: TimeFormat): TimeScale => ({ resolution: { value, unit }, timeFormat });

const SCALES = [
  { days: 1, narrow: scale(15, 'Minutes', 'hour'), wide: scale(5, 'Minutes', 'hour') },
  { days: 2, narrow: scale(1, 'Days', 'day'), wide: scale(10, 'Minutes', 'hour') },
  { days: 4, narrow: scale(1, 'Days', 'day'), wide: scale(1, 'Hours', 'hour') },
  { days: 6, narrow: scale(8, 'Hours', 'day'), wide: scale(1, 'Hours', 'day') },
  { days: 90, narrow: scale(1, 'Days', 'day'), wide: scale(1, 'Days', 'day') },
  { days: 144, narrow: scale(1, 'Months', 'month'), wide: scale(1, 'Days', 'day') },
  { days: 365, narrow: scale(1, 'Months', 'month'), wide: scale(1, 'Months', 'month') },
];

/** The longer the period and the narrower the screen, the coarser the steps. */
export function calculateResolution(screen: { isSmartphoneResolution(): boolean }, from: Date, to: Date): TimeScale {
  const wholeDays = Math.abs(wholeDaysBetween(from, to));
  const row = SCALES.find(({ days }) => wholeDays <= days);
  return row?.[screen.isSmartphoneResolution() ? 'narrow' : 'wide'] ?? scale(1, 'Years', 'year');
}

export const QUARTER_HOUR: Resolution = { value: 15, unit: 'Minutes' };
const HOUR: Resolution = { value: 1, unit: 'Hours' };

/**
 * What is asked for where steps so long hold more than their mean: buying and selling, or a state that has changed. Quarters of an hour for
 * up to a few months, and hours beyond: more would be too much for a phone, and for the one who answers.
 */
export function toFineSteps(drawn: Resolution): Resolution {
  if (ChronoUnit.isAtLeast(drawn.unit, 'Months')) {
    return HOUR;
  }
  return ChronoUnit.isAtLeast(drawn.unit, 'Hours') ? QUARTER_HOUR : drawn;
}

const MILLISECONDS = { Seconds: 1000, Minutes: 60_000, Hours: 3_600_000 };
const CALENDAR_UNITS = { Days: 'day', Months: 'month', Years: 'year' } as const;

/** The step that holds a time. Days, months and years are those of the user's calendar: one day has 23 hours, one has 25. */
export function stepAt(time: number, { value, unit }: Resolution): { start: number; end: number } {
  if (unit === 'Seconds' || unit === 'Minutes' || unit === 'Hours') {
    return { start: time, end: time + value * MILLISECONDS[unit] };
  }
  const start = startOf(CALENDAR_UNITS[unit], new Date(time));
  return { start: +start, end: +add(value, CALENDAR_UNITS[unit], start) };
}

/** The seconds for which a channel that is 0 or 1 was on. A step that goes on counts up to now, and none beyond the last day of the period. */
export function calculateActiveTimeOverPeriod(
  channel: string,
  { timestamps, data }: Timeseries,
  resolution: Resolution,
  periodEnd: Date,
): number | null {
  const end = Math.min(Date.now(), +endOf('day', periodEnd));
  const times = toTimes(timestamps);
  const active = data[channel]?.map(
    (share, index) => share && share * (Math.min(stepAt(times[index], resolution).end, end) - times[index]),
  );
  const milliseconds = active?.reduce(addSafely, null);
  return milliseconds == null ? null : Math.round(milliseconds / 1000);
}
