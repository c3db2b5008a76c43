import type { RequiredController, SchedulerIdBehaviour } from '../answers';

/** Those of the controllers that are needed, in the order in which the scheduler runs them. */
export function controllers(behaviour: SchedulerIdBehaviour, isNeeded: Record<string, unknown>): RequiredController[] {
  return Object.keys(isNeeded)
    .filter(componentId => isNeeded[componentId])
    .map(componentId => ({ componentId, behaviour }));
}
