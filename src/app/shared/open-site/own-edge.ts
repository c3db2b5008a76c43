import {
  computed,
  effect,
  type EffectCleanupRegisterFn,
  EnvironmentInjector,
  inject,
  linkedSignal,
  type Signal,
  untracked,
} from '@angular/core';
import { ActivatedRoute, PRIMARY_OUTLET, Router } from '@angular/router';
import type { Edge } from '@shared/edge/edge';
import { Service } from '@shared/service/service';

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
