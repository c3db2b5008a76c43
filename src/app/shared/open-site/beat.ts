import { computed, inject, type Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, startWith } from 'rxjs';
import { Service } from '@shared/service/service';
import { isPageShown, openedEdge, pageEffect } from './own-edge';

/** So old may grow what somebody is looking at. */
const BEAT_MS = 5 * 60_000;

/** Whether somebody can see the page: nothing covers it, nor its tab. */
export function isLookedAt(): Signal<boolean> {
  const isShown = isPageShown();
  const isTabHidden = toSignal(
    fromEvent(document, 'visibilitychange').pipe(
      startWith(null),
      map(() => document.hidden),
    ),
  );
  return computed(() => isShown() && !isTabHidden());
}

export interface Beat {
  /** The site's settings have changed, or it has restarted and forgotten what it was asked. Its records are the same. */
  readonly isRestart: boolean;
}

/**
 * The latest reason to ask again for what the page shows: somebody looks at it or at its tab again, the connection or the site is back, the
 * site may have restarted, or five minutes have gone by. There is none while nobody looks. An effect that reads it asks at first and then anew.
 */
export function beat(): Signal<Beat> {
  const { websocket } = inject(Service);
  const [edge, isSeen, latest] = [openedEdge(), isLookedAt(), signal<Beat>({ isRestart: false })];
  // Some sites start without their configuration, and tell it later.
  const isThere = computed(() => edge()?.isOnline !== false && !edge()?.isConfigMissing);
  let [couldAsk, wasThere] = [true, true];
  pageEffect(onCleanup => {
    const canAsk = isSeen() && websocket.status === 'online';
    const askAgain = () => latest.set({ isRestart: false });
    if (canAsk) {
      if (!couldAsk || (isThere() && !wasThere)) {
        askAgain();
      }
      const timer = setInterval(askAgain, BEAT_MS);
      const restarts = edge()?.possibleRestarts.subscribe(() => latest.set({ isRestart: true }));
      onCleanup(() => {
        clearInterval(timer);
        restarts?.unsubscribe();
      });
    }
    [couldAsk, wasThere] = [canAsk, isThere()];
  });
  return latest.asReadonly();
}
