import { linkedSignal, type Signal } from '@angular/core';

/** Keeps what it knew while the source knows nothing: a channel may be without a value for a moment. */
export function lastKnown<T>(source: () => T | undefined): Signal<T | undefined> {
  return linkedSignal<T | undefined, T | undefined>({ source, computation: (value, former) => value ?? former?.value });
}
