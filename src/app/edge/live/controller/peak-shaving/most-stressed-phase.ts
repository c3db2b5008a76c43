import { type Phase, THREE_PHASE } from '@shared/edge/phase';
import type { Value } from '@shared/type/value';

/** The first phase with the highest power. One without a value counts as 0 W, but is never named. */
export function mostStressedPhase(powers: readonly Value[]): { name: Phase | undefined; value: number } {
  const highest = Math.max(...THREE_PHASE.map((_, index) => powers[index] ?? 0));
  return { name: THREE_PHASE.find((_, index) => powers[index] === highest), value: Math.max(highest, 0) };
}
