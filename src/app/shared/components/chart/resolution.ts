import type { Resolution, Timeseries } from '@shared/jsonrpc/history';
import { wholeDaysBetween } from '@shared/utils/calendar';
import { stringToDate } from '@shared/utils/date-utils';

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

/** The seconds for which a channel that is 0 or 1 was on. */
export function calculateActiveTimeOverPeriod(channel: string, { timestamps, data }: Timeseries): number | null {
  const [first, last] = [stringToDate(timestamps[0]), stringToDate(timestamps.at(-1))];
  if (!first || !last || !data[channel]?.some(value => value != null)) {
    return null;
  }
  const minutes = Math.trunc((last.getTime() - first.setHours(0, 0, 0, 0)) / 60_000);
  const share = data[channel].reduce<number>((sum, value) => sum + (value ?? 0), 0) / timestamps.length;
  return minutes * share * 60;
}
