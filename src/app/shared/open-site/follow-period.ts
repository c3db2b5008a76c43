import { computed, inject, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, map, merge, type Observable, pairwise, ReplaySubject, tap } from 'rxjs';
import type { HistoryPeriod } from '@shared/type/period';
import { isPageShown, pageEffect } from './own-edge';
import { Service } from '@shared/service/service';

/**
 * The period for which a tile or chart loads: at once, at every change, and again when a lost connection, or the site, is back.
 * On a page that is kept beneath another one it is silent, and catches up when the page returns. It ends with whoever has asked for it.
 */
export function followPeriod(): Observable<HistoryPeriod> {
  const { historyPeriod, websocket, currentEdge } = inject(Service);
  const isShown = isPageShown();
  const isReachable = computed(() => websocket.status === 'online' && currentEdge()?.isOnline !== false);
  const reachability = new ReplaySubject<boolean>(1);
  pageEffect(() => {
    const isBack = isReachable();
    untracked(() => reachability.next(isBack));
  });
  const reconnects = reachability.pipe(
    pairwise(),
    filter(([, isBack]) => isBack),
  );
  let isDue = false;
  // A page is built a moment before it counts as shown.
  let isFirst = true;
  const news = merge(historyPeriod, reconnects).pipe(tap(() => (isDue = true)));
  return merge(news, toObservable(isShown)).pipe(
    filter(() => isDue && (isFirst || isShown())),
    tap(() => (isDue = isFirst = false)),
    map(() => historyPeriod.value),
    takeUntilDestroyed(),
  );
}
