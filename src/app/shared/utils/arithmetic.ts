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

export function absSafely(value: Value): number | null {
  return value == null ? null : Math.abs(value);
}

/** Halves go up: 2.5 becomes 3, and -2.5 becomes -2. */
export function roundSafely(value: Value): number | null {
  return value == null ? null : Math.round(value);
}

export function floorSafely(value: Value): number | null {
  return value == null ? null : Math.floor(value);
}

export function orElse<T>(value: T | null | undefined, fallback: T): T {
  return value ?? fallback;
}

/** A random whole number from `min` on and below `max`. */
export function getRandomInteger(min: number, max: number): number {
  const [least, end] = [Math.ceil(min), Math.floor(max)];
  return least + Math.floor(Math.random() * (end - least));
}

/** Meters that disagree by a few watts make small negative rests. They count as nothing. */
export function roundSlightlyNegativeValues(value: number): number {
  return value > -0.49 && value < 0 ? 0 : value;
}
