import { computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, map, merge, type Observable, pairwise, tap } from 'rxjs';
import type { HistoryPeriod } from '@shared/type/period';
import { isPageShown } from './own-edge';
import { Service } from './service';

/**
 * The period for which a tile or chart loads: at once, at every change, and again when a lost connection is back.
 * On a page that is kept beneath another one it is silent, and catches up when the page returns. It ends with whoever has asked for it.
 */
export function followPeriod(): Observable<HistoryPeriod> {
  const { historyPeriod, websocket } = inject(Service);
  const isShown = isPageShown();
  const reconnects = toObservable(computed(() => websocket.status === 'online')).pipe(
    pairwise(),
    filter(([, isOnline]) => isOnline),
  );
  let isDue = false;
  const news = merge(historyPeriod, reconnects).pipe(tap(() => (isDue = true)));
  return merge(news, toObservable(isShown)).pipe(
    filter(() => isDue && isShown()),
    tap(() => (isDue = false)),
    map(() => historyPeriod.value),
    takeUntilDestroyed(),
  );
}
