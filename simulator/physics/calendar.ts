export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** The last Sunday of a month, at the hour when the clocks are changed. */
function clockChange(year: number, month: number): number {
  const lastDay = new Date(Date.UTC(year, month + 1, 0, 1));
  return lastDay.getTime() - lastDay.getUTCDay() * DAY;
}

const summers = new Map<number, [number, number]>();

function isSummerTime(time: number): boolean {
  const year = new Date(time).getUTCFullYear();
  let summer = summers.get(year);
  if (!summer) {
    summer = [clockChange(year, 2), clockChange(year, 9)];
    summers.set(year, summer);
  }
  return time >= summer[0] && time < summer[1];
}

export interface LocalTime {
  /** Hour of the day with its fraction. */
  hour: number;
  /** 0 is Monday. */
  weekday: number;
  /** Counts the days, so that each can have a character of its own. */
  day: number;
}

/** The wall clock of the sites, which stand in Germany. */
export function localTime(time: number): LocalTime {
  const local = time + (isSummerTime(time) ? 2 : 1) * HOUR;
  const day = Math.floor(local / DAY);
  return { hour: (local - day * DAY) / HOUR, weekday: (day + 3) % 7, day };
}

/** The moment at which the sites' clocks show a minute of the same day. */
export function atMinuteOfDay(time: number, minute: number): number {
  const moment = time + minute * MINUTE - localTime(time).hour * HOUR;
  // The clocks may be changed in between.
  return moment + (Number(isSummerTime(time)) - Number(isSummerTime(moment))) * HOUR;
}

/** Comes again each month: from one hour of the sites' clocks to another. */
export interface MonthlyStretch {
  dayOfMonth: number;
  from: number;
  to: number;
}

export function isWithin(stretches: MonthlyStretch[] | undefined, time: number): boolean {
  if (!stretches) {
    return false;
  }
  const { day, hour } = localTime(time);
  return stretches.some(({ dayOfMonth, from, to }) => hour >= from && hour < to && new Date(day * DAY).getUTCDate() === dayOfMonth);
}
