/*
 * Offers a button for each period that the site allows, and a further one that unfolds a calendar
 * for a free range. Either way ends in the one output `chosen`, which carries the dates together
 * with their kind. Nothing is stored here except whether the calendar is unfolded; the current
 * kind comes in from the parent and only marks the matching button.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Edge } from '@shared/edge/edge';
import { HistoryPeriod, PeriodString } from '@shared/type/period';
import { EdgePermission } from '@shared/type/permissions';
import { periodAround } from './period-rules';
import { RangeCalendar } from './range-calendar';

/**
 * The Record type demands a name for each kind, so a new kind doesn't compile until it has one
 * here.
 */
const NAMES: Record<PeriodString, string> = {
  day: 'Edge.History.day',
  week: 'Edge.History.week',
  month: 'Edge.History.month',
  year: 'Edge.History.year',
  total: 'Edge.History.TOTAL',
  custom: 'Edge.History.otherPeriod',
};

// No site is older.
const FIRST_DAY = new Date(2013, 0, 2);

/** The choice of a period: one of a kind that holds today, or any range of days. */
@Component({
  selector: 'ax-pickdate-popover',
  imports: [RangeCalendar, TranslatePipe],
  template: `
    @for (period of periods(); track period) {
      <button type="button" [attr.aria-current]="period === kind()" (click)="setPeriod(period)">{{ names[period] | translate }}</button>
    }
    <button
      type="button"
      [attr.aria-current]="kind() === custom"
      [attr.aria-expanded]="showCustomDate()"
      (click)="showCustomDate.set(!showCustomDate())"
    >
      {{ names.custom | translate }}
    </button>
    @if (showCustomDate()) {
      <ax-range-calendar [min]="edge()?.firstSetupProtocol ?? firstDay" [max]="today" (range)="onDateChanged($event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      width: 251px;
    }
    button {
      min-height: var(--ax-touch);
      border-radius: var(--ax-radius-chip);
      outline-offset: -3px;
    }
    button:hover {
      background: var(--ax-card-header);
    }
    button[aria-current='true'] {
      background: var(--ion-color-primary);
      color: var(--ax-ink);
      font-weight: 700;
    }
    /* on a low screen the calendar needs the room */
    @media (max-height: 720px) {
      :host:has(ax-range-calendar) > button {
        min-height: 36px;
      }
    }
    /* on a phone its days are as large as a finger */
    @media (max-width: 767px) {
      :host:has(ax-range-calendar) {
        grid-template-columns: 1fr 1fr;
        width: min(332px, 100vw - 20px);
      }
      :host:has(ax-range-calendar) > button {
        min-height: var(--ax-touch);
      }
      ax-range-calendar {
        grid-column: 1 / -1;
      }
    }
  `,
})
export class PickDatePopoverComponent {
  readonly edge = input.required<Edge | null>();
  readonly historyPeriods = input.required<PeriodString[]>();
  readonly kind = input.required<PeriodString>();
  /**
   * The kind goes along because the dates alone don't tell it: seven picked days may equal a week,
   * yet the arrows step the two differently.
   */
  readonly chosen = output<{ period: HistoryPeriod; kind: PeriodString }>();

  protected readonly names = NAMES;
  protected readonly custom = PeriodString.CUSTOM;
  protected readonly firstDay = FIRST_DAY;
  /**
   * Taken once, when the component is made, so the calendar's last day and the periods made in
   * `setPeriod` rest on the same moment.
   */
  protected readonly today = new Date();
  protected readonly showCustomDate = signal(false);
  /**
   * The custom kind is taken out because its button stands apart in the template and unfolds the
   * calendar instead of choosing at once.
   */
  protected readonly periods = computed(() =>
    EdgePermission.getAllowedHistoryPeriods(this.edge(), this.historyPeriods()).filter(period => period !== this.custom),
  );

  /**
   * On Wednesday 18 June 2025, a week runs from Monday the 16th to the end of Sunday the 22nd. The
   * setup date matters only for the total, which begins at the current moment if there is none.
   */
  protected setPeriod(kind: PeriodString): void {
    this.chosen.emit({ period: periodAround(kind, this.today, this.edge()?.firstSetupProtocol), kind });
  }

  /**
   * Builds the period directly, since `periodAround` knows no picked dates and would treat this
   * kind like the total.
   */
  protected onDateChanged({ from, to }: { from: Date; to: Date }): void {
    this.chosen.emit({ period: new HistoryPeriod(from, to), kind: this.custom });
  }
}
