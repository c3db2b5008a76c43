/* Arithmetic on the user's calendar: a day may have 23 or 25 hours, and a week begins on Monday. */

export type CalendarUnit = 'day' | 'week' | 'month' | 'year';

const DAY_MS = 86_400_000;

export function startOf(unit: CalendarUnit, date: Date): Date {
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  switch (unit) {
    case 'day':
      return new Date(year, month, day);
    case 'week':
      return new Date(year, month, day - ((date.getDay() + 6) % 7));
    case 'month':
      return new Date(year, month, 1);
    case 'year':
      return new Date(year, 0, 1);
  }
}

/** The last millisecond. */
export function endOf(unit: CalendarUnit, date: Date): Date {
  return new Date(+startOf(unit, add(1, unit, startOf(unit, date))) - 1);
}

/** Keeps the time of day. A month after 31 January is the last day of February. */
export function add(count: number, unit: CalendarUnit, date: Date): Date {
  const moved = new Date(date);
  if (unit === 'day' || unit === 'week') {
    moved.setDate(date.getDate() + count * (unit === 'week' ? 7 : 1));
  } else {
    const month = date.getMonth() + count * (unit === 'year' ? 12 : 1);
    const lastDay = new Date(date.getFullYear(), month + 1, 0).getDate();
    moved.setMonth(month, Math.min(date.getDate(), lastDay));
  }
  return moved;
}

/** By the clock on the wall, without the fraction. */
export function wholeDaysBetween(from: Date, to: Date): number {
  const onTheWall = (date: Date) => +date - date.getTimezoneOffset() * 60_000;
  return Math.trunc((onTheWall(to) - onTheWall(from)) / DAY_MS);
}

/** ISO 8601: a week belongs to the year of its Thursday. */
export function isoWeek(date: Date): number {
  const thursday = add(3, 'day', startOf('week', date));
  return 1 + Math.floor(wholeDaysBetween(startOf('year', thursday), thursday) / 7);
}
