import type { Translate } from '@shared/type/translate';

const ISO_DATE_TIME = /^\d{4}(-\d\d(-\d\d)?)?([T ]\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?)?$/;

type MaybeDate = Date | null | undefined;

/** The latest of the dates that are there. */
export function maxDate(...dates: MaybeDate[]): Date | null {
  return choose(Math.max, dates);
}

/** The earliest of the dates that are there. */
export function minDate(...dates: MaybeDate[]): Date | null {
  return choose(Math.min, dates);
}

function choose(chooseTime: (...times: number[]) => number, dates: readonly MaybeDate[]): Date | null {
  const times = dates.filter(date => date != null).map(date => date.getTime());
  return times.length ? new Date(chooseTime(...times)) : null;
}

/**
 * Reads ISO 8601, also with a blank in place of the "T". A date alone is midnight UTC, a time without offset is on the user's clock.
 * Browsers read more than that: "foo 5" would be a day in May.
 */
export function stringToDate(text: string | null | undefined): Date | null {
  const date = new Date(text != null && ISO_DATE_TIME.test(text) ? text.replace(' ', 'T') : NaN);
  return isNaN(date.getTime()) ? null : date;
}

/** Short, in the form of the device, which may speak another language than the client. */
export function toLocaleDateString(date: Date): string {
  return date.toLocaleDateString();
}

export function toLocaleTimeString(date: Date): string {
  return date.toLocaleTimeString();
}

/** The date itself in the first minute of an hour, otherwise null. */
export function isFullHour(date: Date): Date | null {
  return date.getMinutes() === 0 ? date : null;
}

export function isDateBefore(date: MaybeDate, other: MaybeDate): boolean {
  return date != null && other != null && date < other;
}

/** Of the device, as "Europe/Berlin". */
export function getLocaleTimeZone(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}

export function isSameDay(a: Date, b: Date): boolean {
  return a.getFullYear() === b.getFullYear() && a.getMonth() === b.getMonth() && a.getDate() === b.getDate();
}

/** As the language writes it, "01.08.2024" or "2024-08-01". */
export function toDateText(date: Date, translate: Translate): string {
  return formatDate(date, translate.instant('General.dateFormat'));
}

/** "01.08.2024 - 02.08.2024" */
export function toDateRange(from: MaybeDate, to: MaybeDate, translate: Translate): string | null {
  return from == null || to == null ? null : `${toDateText(from, translate)} - ${toDateText(to, translate)}`;
}

/** Fills yyyy, MM, dd, HH, mm and ss with the date on the user's clock, and leaves the rest of the pattern as it is. */
export function formatDate(date: Date, pattern: string): string {
  const fields: Record<string, number> = {
    yyyy: date.getFullYear(),
    MM: date.getMonth() + 1,
    dd: date.getDate(),
    HH: date.getHours(),
    mm: date.getMinutes(),
    ss: date.getSeconds(),
  };
  return pattern.replace(/yyyy|MM|dd|HH|mm|ss/g, field => String(fields[field]).padStart(field.length, '0'));
}
