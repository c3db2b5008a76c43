import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { scan } from 'rxjs';
import { Service } from '@shared/service/service';
import type { HistoryPeriod } from '@shared/type/period';
import { Question } from './question';

/** What is asked about the chosen period. */
export class PeriodQuestion<T> extends Question<T> {
  constructor(load: (period: HistoryPeriod, round: AbortSignal) => Promise<T>, isReady = () => true) {
    const { historyPeriod } = inject(Service);
    // Whoever chooses the same one again wants to have it asked for again.
    const choices = toSignal(historyPeriod.pipe(scan(count => count + 1, 0)));
    super(round => load(historyPeriod.value, round), {
      topic: () => (isReady() ? choices() : undefined),
      isCurrent: (askedAt, { isRestart }) => isRestart || historyPeriod.value.isCurrent(askedAt),
    });
  }
}
