import { computed, effect, type Signal, signal } from '@angular/core';
import { SILENCE_MS } from '@shared/edge/current-data';
import { runAt } from '@shared/utils/run-at';

/** Whether values that came then no longer pass for current ones. A phone that wakes up knows it at once. */
export function isOutdated(cameAt: () => Date | null): Signal<boolean> {
  const outdated = signal<Date | null>(null);
  effect(onCleanup => {
    const date = cameAt();
    if (date) {
      onCleanup(runAt(+date + SILENCE_MS, () => outdated.set(date)));
    }
  });
  return computed(() => outdated() !== null && outdated() === cameAt());
}
