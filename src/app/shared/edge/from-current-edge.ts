import { inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type Observable, of, switchMap } from 'rxjs';
import { Service } from '@shared/service/service';
import type { Edge } from './edge';

/** What the open site tells at each moment, for example its configuration. Null while none is open. */
export function fromCurrentEdge<T>(select: (edge: Edge) => Observable<T>): Signal<T | null> {
  const edges = toObservable(inject(Service).currentEdge);
  return toSignal(edges.pipe(switchMap(edge => (edge ? select(edge) : of(null)))), { initialValue: null });
}
