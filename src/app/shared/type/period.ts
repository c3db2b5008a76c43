import { add, endOf, wholeDaysBetween } from '@shared/utils/calendar';
import { formatDate, isSameDay } from '@shared/utils/date-utils';
import type { Translate } from './translate';

const HOUR_MS = 3_600_000;

/** In the order in which the period picker offers them. */
export enum PeriodString {
  DAY = 'day',
  WEEK = 'week',
  MONTH = 'month',
  YEAR = 'year',
  TOTAL = 'total',
  CUSTOM = 'custom',
}

enum YAxisType {
  PERCENTAGE,
  ENERGY,
}

/** What the axis of a history chart counts. */
export const History = { YAxisType };

const WEEKDAYS = [
  'General.Week.sunday',
  'General.Week.monday',
  'General.Week.tuesday',
  'General.Week.wednesday',
  'General.Week.thursday',
  'General.Week.friday',
  'General.Week.saturday',
];
const MONTHS = [
  'General.Month.january',
  'General.Month.february',
  'General.Month.march',
  'General.Month.april',
  'General.Month.may',
  'General.Month.june',
  'General.Month.july',
  'General.Month.august',
  'General.Month.september',
  'General.Month.october',
  'General.Month.november',
  'General.Month.december',
];

/** The time that the history screens show, on the user's clock. */
export class HistoryPeriod {
  constructor(
    readonly from = new Date(),
    readonly to = new Date(),
    /** What was running then goes on: today stays today. */
    readonly chosenAt = new Date(),
  ) {}

  static getTranslatedDayString(translate: Translate, date: Date): string {
    return translate.instant(WEEKDAYS[date.getDay()]);
  }

  static getTranslatedMonthString(translate: Translate, date: Date): string {
    return translate.instant(MONTHS[date.getMonth()]);
  }

  /** What the period picker shows, as short as the period allows: "Today, 2026-12-21", "January 2024" or "2024". */
  getText(translate: Translate, service: { periodString(): string }): string {
    const { from, to } = this;
    if (service.periodString() === PeriodString.TOTAL) {
      return translate.instant('Edge.History.TOTAL');
    }
    const text = (date: Date) => formatDate(date, translate.instant('General.dateFormat'));
    if (isSameDay(from, to)) {
      return `${this.getDayName(translate)}, ${translate.instant('Edge.History.selectedDay', { value: text(from) })}`;
    }
    const isWholeMonths = from.getFullYear() === to.getFullYear() && from.getDate() === 1 && add(1, 'day', to).getDate() === 1;
    if (isWholeMonths && from.getMonth() === to.getMonth()) {
      return `${HistoryPeriod.getTranslatedMonthString(translate, from)} ${from.getFullYear()}`;
    }
    if (isWholeMonths && from.getMonth() === 0 && to.getMonth() === 11) {
      return String(from.getFullYear());
    }
    return translate.instant('General.periodFromTo', { value1: text(from), value2: text(to) });
  }

  /** Short enough for details by phase: at most six whole days lie between the ends. */
  isWeekOrDay(): boolean {
    return Math.abs(wholeDaysBetween(this.from, this.to)) <= 6;
  }

  /** From then on nothing is added to it. */
  wasOver(at: Date): boolean {
    return endOf('day', this.to) < at;
  }

  /** Whether what was asked then still tells it. Once its first day is over, an hour adds little to a month, whose charts load megabytes. */
  isCurrent(askedAt: Date): boolean {
    const isLong = wholeDaysBetween(this.from, this.to) >= 27 && endOf('day', this.from) < askedAt;
    return this.wasOver(askedAt) || (isLong && Date.now() - +askedAt < HOUR_MS);
  }

  private getDayName(translate: Translate): string {
    const today = new Date();
    if (isSameDay(this.from, today)) {
      return translate.instant('Edge.History.today');
    }
    return isSameDay(add(1, 'day', this.from), today)
      ? translate.instant('Edge.History.yesterday')
      : HistoryPeriod.getTranslatedDayString(translate, this.from);
  }
}
