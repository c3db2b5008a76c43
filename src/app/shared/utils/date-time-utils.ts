import type { Resolution, Timeseries } from '@shared/jsonrpc/history';
import { formatDate, stringToDate } from './date-utils';

export const INVALID_DATE_TIME_STRING = 'Invalid datetime string';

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

/** "2025-03-01T14:30" becomes "2025-03-01T14:30:00.000+01:00" on a device in Berlin. */
export function formatToISOZonedDateTime(text: string): string {
  const date = stringToDate(text);
  if (!date) {
    throw new Error(INVALID_DATE_TIME_STRING);
  }
  const minutesEast = -date.getTimezoneOffset();
  const wallClock = new Date(date.getTime() + minutesEast * 60_000).toISOString().replace('Z', '');
  const offset = new Date(Math.abs(minutesEast) * 60_000).toISOString().slice(11, 16);
  return `${wallClock}${minutesEast < 0 ? '-' : '+'}${offset}`;
}
