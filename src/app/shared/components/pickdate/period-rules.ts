import { HistoryPeriod, PeriodString } from '@shared/type/period';
import { add, type CalendarUnit, endOf, startOf, wholeDaysBetween } from '@shared/utils/calendar';

const DAY_MS = 86_400_000;

/** None for the total and for a range that the user has picked. */
export function unitOf(kind: PeriodString): CalendarUnit | null {
  return kind === PeriodString.TOTAL || kind === PeriodString.CUSTOM ? null : kind;
}

/** The period of a kind that holds this moment. */
export function periodAround(kind: PeriodString, now: Date, firstSetupProtocol: Date | null = null): HistoryPeriod {
  const unit = unitOf(kind);
  if (!unit) {
    return new HistoryPeriod(new Date(firstSetupProtocol ?? now), endOf('year', now));
  }
  return unit === 'day' ? new HistoryPeriod(now, now) : new HistoryPeriod(startOf(unit, now), endOf(unit, now));
}

export function isNextPeriodAllowed({ from, to }: HistoryPeriod, kind: PeriodString, now: Date): boolean {
  const unit = unitOf(kind);
  if (unit) {
    return now > endOf(unit, to);
  }
  return kind === PeriodString.CUSTOM && startOf('day', now) > add(wholeDaysBetween(from, to), 'day', to);
}

/** There is no history before the day of commissioning. */
export function isPreviousPeriodAllowed({ from, to }: HistoryPeriod, kind: PeriodString, firstSetupProtocol: Date | null): boolean {
  if (kind === PeriodString.TOTAL || !firstSetupProtocol) {
    return kind !== PeriodString.TOTAL;
  }
  const unit = unitOf(kind);
  return firstSetupProtocol < (unit ? startOf(unit, from) : startOf('day', add(-wholeDaysBetween(from, to), 'day', from)));
}

/** One period later or earlier. A picked range moves so that one of its ends becomes the other. */
export function step({ from, to }: HistoryPeriod, kind: PeriodString, direction: 1 | -1): HistoryPeriod {
  const unit = unitOf(kind);
  if (unit) {
    return new HistoryPeriod(add(direction, unit, from), endOf(unit, add(direction, unit, to)));
  }
  const days = direction * (Math.trunc((+to - +from) / DAY_MS) || 1);
  return new HistoryPeriod(add(days, 'day', from), add(days, 'day', to));
}

/** Until a second after the end of the period, if that is a day, week, month or year which was running when it was chosen. */
export function millisecondsUntilnextPeriod({ from, chosenAt }: HistoryPeriod, kind: PeriodString, now: Date): number | null {
  const unit = unitOf(kind);
  const end = unit && endOf(unit, from);
  return end && end >= chosenAt ? +end - +now + 1000 : null;
}
