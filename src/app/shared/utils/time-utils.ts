import { Language } from '@shared/type/language';
import type { Translate } from '@shared/type/translate';
import type { Value } from '@shared/type/value';
import { formatNumber } from '@shared/format/format-number';

const HOURS_OF_DAY = 23;

/** "1h 30m", "2h" and, from a day on, only the hours: "25h". */
export function formatSecondsToDuration(seconds: Value, locale = Language.DEFAULT.key): string | null {
  if (seconds == null) {
    return null;
  }
  const { hours, minutes } = split(seconds);
  return hours <= HOURS_OF_DAY && minutes > 0 ? hoursAndMinutes(hours, minutes, locale) : `${whole(hours, locale)}h`;
}

/** Like the duration above, but full hours keep their minutes, "2h 0m", and so do more than a day's when `showMinutes` asks for it. */
export function formatSecondsToFullDuration(seconds: unknown, locale: string, showMinutes = false): string {
  if (typeof seconds !== 'number') {
    return '-';
  }
  const { hours, minutes } = split(seconds);
  return hours <= HOURS_OF_DAY || showMinutes ? hoursAndMinutes(hours, minutes, locale) : `${whole(hours, locale)}h`;
}

function split(seconds: number): { hours: number; minutes: number } {
  const hours = Math.floor(seconds / 3600);
  return { hours, minutes: seconds / 60 - hours * 60 };
}

function hoursAndMinutes(hours: number, minutes: number, locale: string): string {
  return `${whole(hours, locale)}h ${whole(minutes, locale)}m`;
}

function whole(value: number, locale: string): string {
  return formatNumber(value, '1.0-0', locale);
}

/** "2 min", and "45 s" below a minute. Null while it is not worth telling. */
export function formatSecondsToRelevantDuration(seconds: Value, threshold: number, locale: string): string | null {
  if (seconds == null || seconds < threshold) {
    return null;
  }
  const minutes = Math.trunc(seconds / 60);
  return minutes > 0 ? `${whole(minutes, locale)} min` : `${whole(seconds, locale)} s`;
}

export function getDaysFromMilliSeconds(milliseconds: Value): number | null {
  return floorDivide(milliseconds, 86_400_000);
}

export function getHoursFromMilliSeconds(milliseconds: Value): number | null {
  return floorDivide(milliseconds, 3_600_000);
}

export function getMinutesFromMilliSeconds(milliseconds: Value): number | null {
  return floorDivide(milliseconds, 60_000);
}

function floorDivide(value: Value, divisor: number): number | null {
  return value == null ? null : Math.floor(value / divisor);
}

/** "1 Day", "3 Days" */
export function getDurationText(count: number, translate: Translate, singularKey: string, pluralKey: string): string {
  return `${count} ${translate.instant(count > 1 ? pluralKey : singularKey)}`;
}
