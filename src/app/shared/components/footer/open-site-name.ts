import { computed, inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Edge } from '@shared/edge/edge';
import { Service } from '@shared/service/service';
import { getDisplayValues } from './display-values';

/** Names the open site, or that of a page of its own, if the user has several. */
export function openSiteName(pageEdge?: Edge): Signal<string | null> {
  const service = inject(Service);
  const metadata = toSignal(service.metadata);
  return computed(() => {
    const [user, edge] = [metadata()?.user, pageEdge ?? service.currentEdge()];
    return user?.hasMultipleEdges && edge ? getDisplayValues(user, edge)[0] : null;
  });
}
