/*
 * Draws one month as a grid of days and gives out a range once two days are picked. The cursor
 * drives the view: title, turn buttons and weeks are computed from it, and both the keyboard and
 * the turns move it. Picking works apart from that, through `first`, which holds the start of the
 * range. Days are compared as local midnights, to which `within` brings them back after keeping
 * them between `min` and `max`.
 */
import { afterNextRender, Component, computed, ElementRef, inject, Injector, input, linkedSignal, output, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { Language } from '@shared/type/language';
import { add, type CalendarUnit, isoWeek, startOf } from '@shared/utils/calendar';
import { getArrayOfLength } from '@shared/utils/array-utils';

const KEYS: Record<string, [number, CalendarUnit] | undefined> = {
  ArrowLeft: [-1, 'day'],
  ArrowRight: [1, 'day'],
  ArrowUp: [-1, 'week'],
  ArrowDown: [1, 'week'],
  PageUp: [-1, 'month'],
  PageDown: [1, 'month'],
};

const TURNS = [
  { months: -12, sign: '«' },
  { months: -1, sign: '‹' },
  { months: 1, sign: '›' },
  { months: 12, sign: '»' },
];

/** Two taps pick a range of days. A second tap on an earlier day begins anew there. */
@Component({
  selector: 'ax-range-calendar',
  imports: [TranslatePipe],
  templateUrl: './range-calendar.html',
  styleUrl: './range-calendar.css',
})
export class RangeCalendar {
  /** Moments of the first and of the last day that can be picked. */
  readonly min = input.required<Date>();
  readonly max = input.required<Date>();
  /** Both days at midnight. */
  readonly range = output<{ from: Date; to: Date }>();

  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly locale = inject(TranslateService).getCurrentLang() ?? Language.DEFAULT.key;
  private readonly monthName = new Intl.DateTimeFormat(this.locale, { month: 'long', year: 'numeric' });
  private readonly dayName = new Intl.DateTimeFormat(this.locale, { dateStyle: 'full' });

  /** The day at which the keyboard stands. Its month is shown. */
  private readonly cursor = linkedSignal(() => startOf('day', this.max()));
  private readonly first = signal<Date | null>(null);

  protected readonly title = computed(() => this.monthName.format(this.cursor()));
  protected readonly weekdays = getArrayOfLength(7).map(day =>
    add(day, 'day', startOf('week', new Date())).toLocaleDateString(this.locale, { weekday: 'short' }).slice(0, 2),
  );
  /**
   * A turn is off when its target, once limited, lies in the month already shown. With a last day
   * of 18 June 2025, a year on from March 2025 still leads to June, but from June it leads
   * nowhere.
   */
  protected readonly turns = computed(() =>
    TURNS.map(({ months, sign }) => {
      const day = this.within(add(months, 'month', this.cursor()));
      const name = this.monthName.format(day);
      return { sign, day, name, isOff: name === this.title() };
    }),
  );
  /**
   * Six rows, since a month can touch that many weeks: June 2025 begins on a Sunday, so the grid
   * starts on 26 May and the 30th opens the sixth row.
   */
  protected readonly weeks = computed(() => {
    const cursor = this.cursor();
    const start = startOf('week', startOf('month', cursor));
    return getArrayOfLength(6).map(week => ({
      number: isoWeek(add(week, 'week', start)),
      days: getArrayOfLength(7).map(weekday => {
        const day = add(week * 7 + weekday, 'day', start);
        return {
          day,
          name: this.dayName.format(day),
          isOff: +this.within(day) !== +day,
          isCursor: +day === +cursor,
          isFirst: +day === this.first()?.getTime(),
          isToday: +day === +startOf('day', new Date()),
          isOfOtherMonth: day.getMonth() !== cursor.getMonth(),
        };
      }),
    }));
  });

  constructor() {
    // On a phone that lies on its side, it opens below the edge.
    afterNextRender(() => this.host.scrollIntoView({ block: 'nearest' }));
  }

  protected show(day: Date): void {
    this.cursor.set(day);
  }

  /**
   * The same day tapped twice gives a range of one day.
   */
  protected pick(day: Date): void {
    const from = this.first();
    if (from && from <= day) {
      this.range.emit({ from, to: day });
    } else {
      this.first.set(day);
    }
  }

  /**
   * From 15 June, ArrowDown aims at the 22nd but stops at a last day of the 18th. Focus waits for
   * the next render, when the new cursor's cell is in place; outside the constructor that needs
   * the injector. Other keys keep their usual effect.
   */
  protected move(event: KeyboardEvent, from: Date): void {
    const way = KEYS[event.key];
    if (way) {
      event.preventDefault();
      this.show(this.within(add(...way, from)));
      afterNextRender(() => this.host.querySelector<HTMLElement>('td [tabindex="0"]')?.focus(), { injector: this.injector });
    }
  }

  /**
   * Limits first and cuts to midnight after, so a first day that begins at 10:00 can itself still
   * be picked.
   */
  private within(day: Date): Date {
    return startOf('day', new Date(Math.min(Math.max(+day, +this.min()), +this.max())));
  }
}
