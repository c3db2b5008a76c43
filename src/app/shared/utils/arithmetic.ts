/* Arithmetic on values that may be absent. An absent value is never taken for 0. */
import type { Value } from '@shared/type/value';

/** The sum of what is there. */
export function addSafely(a: Value, b: Value): number | null {
  return a == null || b == null ? (a ?? b ?? null) : a + b;
}

/** Takes all later values from the first one that is there: without the first, 5 stays 5. */
export function subtractSafely(...values: Value[]): number | null {
  const present = values.filter(value => value != null);
  return present.length ? present.reduce((rest, value) => rest - value) : null;
}

export function multiplySafely(a: Value, b: Value): number | null {
  return a == null || b == null ? null : a * b;
}

export function divideSafely(a: Value, b: Value): number | null {
  return a == null || b == null || b === 0 ? null : a / b;
}

/** Meters that disagree by a few watts make small negative rests. They count as nothing. */
export function roundSlightlyNegativeValues(value: number): number {
  return value > -0.49 && value < 0 ? 0 : value;
}
