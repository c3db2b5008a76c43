import { Component, computed, effect, type ElementRef, inject, input, signal, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import arrowBackOutline from 'ionicons-svg/arrow-back-outline.svg' with { loader: 'text' };
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { isLookedAt } from '@shared/open-site/beat';
import { pageEffect, whileShown } from '@shared/open-site/own-edge';
import { Overlays } from '@shared/service/overlays';
import { Service } from '@shared/service/service';
import { type HistoryPeriod, PeriodString } from '@shared/type/period';
import { endOf } from '@shared/utils/calendar';
import { runAt } from '@shared/utils/run-at';
import { isNextPeriodAllowed, isPreviousPeriodAllowed, millisecondsUntilnextPeriod, periodAround, step } from './period-rules';
import { PickDatePopoverComponent } from './pickdate-popover';

// A month or year that ends later than this stays as it was chosen.
const LONGEST_WAIT_MS = 2 ** 31 - 1;

/** Shows the period of the history and changes it: by its arrows, by the choice behind its text, and by itself when a running one ends. */
@Component({
  selector: 'ax-pickdate',
  imports: [Icon, PickDatePopoverComponent, TranslatePipe],
  templateUrl: './pickdate.html',
  styleUrl: './pickdate.css',
})
export class PickDateComponent {
  /** The kinds to choose from; by itself all that the site allows. */
  readonly historyPeriods = input<PeriodString[]>([]);

  private readonly service = inject(Service);
  private readonly overlays = inject(Overlays);
  protected readonly edge = this.service.currentEdge;
  protected readonly kind = this.service.periodString;
  private readonly period = toSignal(this.service.historyPeriod, { requireSync: true });
  private readonly reachedByArrow = signal<HistoryPeriod | null>(null);

  /** Changes at midnight. */
  private readonly today = signal('');

  private readonly choice = viewChild.required<ElementRef<HTMLDialogElement>>('choice');
  /** Where the choice hangs while it is open. */
  protected readonly anchor = signal<DOMRect | null>(null);
  protected readonly isBackArrowAllowed = computed(() =>
    isPreviousPeriodAllowed(this.period(), this.kind(), this.edge()?.firstSetupProtocol ?? null),
  );

  constructor() {
    addIcons({ arrowBackOutline, arrowForwardOutline, chevronDownOutline });
    // The total that was chosen on another site begins on another day, and a new year belongs to it. A site that doesn't know its first day
    // has none.
    effect(() => {
      this.today();
      const [first, period] = [this.edge()?.firstSetupProtocol, this.period()];
      const isOther = first?.getTime() !== period.from.getTime() || period.wasOver(new Date());
      if (first !== undefined && this.kind() === PeriodString.TOTAL && isOther) {
        const kind = first ? PeriodString.TOTAL : PeriodString.YEAR;
        untracked(() => this.setDateRange(periodAround(kind, new Date(), first), kind));
      }
    });
    whileShown(() => {
      let callOff: () => void;
      const follow = () => {
        const now = new Date();
        this.today.set(now.toDateString());
        callOff = runAt(+endOf('day', now) + 1, follow);
      };
      follow();
      return () => {
        callOff();
        // Still open on a page that has been left, it would block the next one.
        this.choice().nativeElement.close();
      };
    });
    // The tabs that nobody looks at don't all ask at midnight.
    const isSeen = isLookedAt();
    pageEffect(onCleanup => {
      const [period, kind] = [this.period(), this.kind()];
      const delay = millisecondsUntilnextPeriod(period, kind, new Date());
      if (isSeen() && delay !== null && delay < LONGEST_WAIT_MS && (kind !== PeriodString.YEAR || this.reachedByArrow() === period)) {
        onCleanup(runAt(Date.now() + delay, () => this.setDateRange(periodAround(kind, new Date()))));
      }
    });
  }

  protected open(opener: Element): void {
    this.anchor.set(opener.getBoundingClientRect());
    this.overlays.open(this.choice().nativeElement);
  }

  // These two follow the clock, and so are no `computed`.
  protected text(): string {
    this.today();
    return this.period().getText(this.service.translate, this.service);
  }

  protected isForwardArrowAllowed(): boolean {
    return isNextPeriodAllowed(this.period(), this.kind(), new Date());
  }

  protected goForward(): void {
    // A second tap may come before the arrow is drawn as disabled.
    if (this.isForwardArrowAllowed()) {
      this.setDateRange(step(this.period(), this.kind(), 1));
      this.reachedByArrow.set(this.period());
    }
  }

  protected goBackward(): void {
    if (this.isBackArrowAllowed()) {
      this.setDateRange(step(this.period(), this.kind(), -1));
    }
  }

  protected setDateRange(period: HistoryPeriod, kind = this.kind()): void {
    this.kind.set(kind);
    this.service.historyPeriod.next(period);
  }
}
