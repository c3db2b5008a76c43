import {
  computed,
  effect,
  type EffectCleanupRegisterFn,
  EnvironmentInjector,
  inject,
  linkedSignal,
  type Signal,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, PRIMARY_OUTLET, Router } from '@angular/router';
import { fromEvent, map, startWith } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { Service } from '@shared/service/service';

/** So old may grow what somebody is looking at. */
const BEAT_MS = 5 * 60_000;

/**
 * The site of this page's address, known before the page is built. It stays so while the page is kept for a return and other sites
 * are open. For the pages whose route names a role, and for everything inside them.
 */
export function ownEdge(): Edge {
  return inject(ActivatedRoute).snapshot.data['edge'];
}

/** The id of the site in this page's address. What stands in a popup has none. */
export function ownEdgeId(): string | undefined {
  return inject(ActivatedRoute).snapshot.params['edgeId'];
}

/**
 * For what may be built before its site is known: null until the site of this page's address is open, and never another one.
 * In a popup it is the open site.
 */
export function openedEdge(): Signal<Edge | null> {
  const [edgeId, { currentEdge }] = [ownEdgeId(), inject(Service)];
  return edgeId === undefined
    ? currentEdge
    : linkedSignal<Edge | null, Edge | null>({
        source: currentEdge,
        computation: (edge, former) => (edge?.id === edgeId ? edge : (former?.value ?? null)),
      });
}

/** False while the page lies beneath another one. What stands in a popup belongs to no page, and is shown. */
export function isPageShown(): Signal<boolean> {
  const router = inject(Router);
  const ownPath = inject(ActivatedRoute).snapshot.url.join('/');
  return computed(
    () => !ownPath || router.lastSuccessfulNavigation()?.finalUrl?.root.children[PRIMARY_OUTLET]?.segments.join('/') === ownPath,
  );
}

/**
 * An effect that also runs while its page lies beneath another one. An ordinary one doesn't: it runs when its component is drawn, and
 * so never hears that the page was left.
 */
export function pageEffect(run: (onCleanup: EffectCleanupRegisterFn) => void): void {
  const injector = inject(EnvironmentInjector);
  // It begins as an ordinary one would: when the inputs are set.
  effect(onCleanup => {
    const running = untracked(() => effect(run, { injector }));
    onCleanup(() => running.destroy());
  });
}

/** Starts something each time the page comes into view. What `start` gives back ends it when the page is left or destroyed. */
export function whileShown(start: () => () => void): void {
  const isShown = isPageShown();
  pageEffect(onCleanup => {
    if (isShown()) {
      onCleanup(untracked(start));
    }
  });
}

/**
 * Counts the reasons to ask again for what the page shows: somebody looks at it or at its tab again, the connection or the site is back, the
 * site may have restarted, or five minutes have gone by. There is none while nobody looks. An effect that reads it asks at first and then anew.
 */
export function beat(): Signal<number> {
  const { websocket } = inject(Service);
  const [edge, isShown, beats] = [openedEdge(), isPageShown(), signal(0)];
  const isTabShown = toSignal(
    fromEvent(document, 'visibilitychange').pipe(
      startWith(null),
      map(() => !document.hidden),
    ),
  );
  // Some sites start without their configuration, and tell it later.
  const isThere = computed(() => edge()?.isOnline !== false && !edge()?.isConfigMissing);
  let [couldAsk, wasThere] = [true, true];
  pageEffect(onCleanup => {
    const canAsk = isShown() && isTabShown() && websocket.status === 'online';
    const countReason = () => beats.update(count => count + 1);
    if (canAsk) {
      if (!couldAsk || (isThere() && !wasThere)) {
        countReason();
      }
      const timer = setInterval(countReason, BEAT_MS);
      const restarts = edge()?.possibleRestarts.subscribe(countReason);
      onCleanup(() => {
        clearInterval(timer);
        restarts?.unsubscribe();
      });
    }
    [couldAsk, wasThere] = [!!canAsk, isThere()];
  });
  return beats.asReadonly();
}
