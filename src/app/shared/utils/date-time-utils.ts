import type { Resolution, Timeseries } from '@shared/jsonrpc/history';
import { formatDate, getLocaleTimeZone, stringToDate } from './date-utils';

export { getLocaleTimeZone };

export const INVALID_DATE_TIME_STRING = 'Invalid datetime string';

/** What the pickers of dates and times give. */
export enum DateTimeFormats {
  YEAR = 'yyyy',
  YEAR_MONTH_DAY = 'yyyy-MM-dd',
  YEAR_MONTH_DAY_TIME = "yyyy-MM-dd'T'HH:mm",
  YEAR_MONTH_DAY_TIME_WITH_SECONDS = "yyyy-MM-dd'T'HH:mm:ss",
  YEAR_MONTH_DAY_TIME_UTC_TIMEZONE = "yyyy-MM-dd'T'HH:mm:ss'Z'",
  HOUR_MINUTE = 'HH:mm',
}

const WHOLE = 'yyyy-MM-ddTHH:mm:ssZ';
const SAMPLE = '2000-01-01T00:00:00Z';

/** "2025-03-01T14:30:00.000+01:00" */
export const DATE_TIME_REGEX = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}[+-]\d\d:\d\d$/;

/** Whether the text has one of the formats and names a day or time that exists. */
export function isOfValidDateTimeFormat(text: string | null | undefined): boolean {
  if (!text) {
    throw new Error(INVALID_DATE_TIME_STRING);
  }
  return Object.values(DateTimeFormats).some(format => {
    const fields = format.replaceAll("'", '');
    const start = WHOLE.indexOf(fields);
    const completed = SAMPLE.slice(0, start) + text + SAMPLE.slice(start + fields.length);
    const date = new Date(completed);
    // Browsers take 30 February for 1 March.
    return text.length === fields.length && !isNaN(date.getTime()) && date.toISOString() === completed.replace('Z', '.000Z');
  });
}

/** Never true before there is a date to compare. */
export function isDifferenceInSecondsGreaterThan(seconds: number, current: Date, other: Date | null | undefined): boolean {
  return other != null && current.getTime() - other.getTime() > seconds * 1000;
}

/**
 * Moves the timestamps of a history answer to the start of their month or year, in place.
 * A year whose first months have no data gets them as empty ones, so that its chart always begins in January.
 */
export function normalizeTimestamps<T extends { result: Timeseries }>(unit: Resolution['unit'], response: T): T {
  const { timestamps, data } = response.result;
  if (unit === 'Years') {
    Object.assign(
      timestamps,
      timestamps.map(timestamp => startOfMonth(readTimestamp(timestamp).getFullYear(), 0)),
    );
  } else if (unit === 'Months') {
    const first = readTimestamp(timestamps[0]);
    const year = first.getFullYear();
    timestamps[0] = startOfMonth(year, first.getMonth());

    if (stringToDate(timestamps.at(-1))?.getFullYear() === year) {
      const missing = Array.from({ length: first.getMonth() }, (_, month) => startOfMonth(year, month));
      timestamps.unshift(...missing);
      Object.values(data).forEach(values => values?.unshift(...missing.map(() => null)));
    }
  }
  return response;
}

/** Charts stand an empty answer on a single null, which is drawn as the year 1970. */
function readTimestamp(timestamp: string | null | undefined): Date {
  const date = timestamp === null ? new Date(0) : stringToDate(timestamp);
  if (!date) {
    throw new Error(INVALID_DATE_TIME_STRING);
  }
  return date;
}

function startOfMonth(year: number, month: number): string {
  return formatDate(new Date(year, month), 'yyyy-MM-dd HH:mm:ss');
}

/** "2025-03-01T14:30" becomes "2025-03-01T14:30:00.000+01:00" on a device in Berlin. A time without offset is on the device's clock. */
export function formatToISOZonedDateTime(text: string, timeZone = getLocaleTimeZone()): string {
  const date = isOfValidDateTimeFormat(text) ? stringToDate(text) : null;
  if (!date) {
    throw new Error(INVALID_DATE_TIME_STRING);
  }
  const name = new Intl.DateTimeFormat('en', { timeZone, timeZoneName: 'longOffset' }).formatToParts(date).at(-1)!.value;
  // "GMT+01:00", and "GMT" alone in London.
  const offset = name.slice('GMT'.length) || '+00:00';
  const wallClock = new Date(date.getTime() + Date.parse(`1970-01-01T00:00${offset.replace(/[+-]/, sign => (sign === '+' ? '-' : '+'))}`));
  return wallClock.toISOString().replace('Z', offset);
}
