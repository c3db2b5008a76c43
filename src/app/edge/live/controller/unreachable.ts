import type { Value } from '@shared/type/value';

const FAULT = 3;

/** A device whose channel "State" reports a fault counts as out of reach: what its other channels say is not to be trusted. */
export function isUnreachable(state: Value): boolean {
  return state === FAULT;
}
