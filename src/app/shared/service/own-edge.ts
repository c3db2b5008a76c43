import { computed, effect, type EffectCleanupRegisterFn, EnvironmentInjector, inject, type Signal, untracked } from '@angular/core';
import { ActivatedRoute, PRIMARY_OUTLET, Router } from '@angular/router';
import type { Edge } from '@shared/edge/edge';

/**
 * The site of this page's address, known before the page is built. It stays so while the page is kept for a return and other sites
 * are open. For the pages whose route names a role, and for everything inside them.
 */
export function ownEdge(): Edge {
  return inject(ActivatedRoute).snapshot.data['edge'];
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
