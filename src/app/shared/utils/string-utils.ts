export const INVALID_STRING = 'Passed value is not of type string';

export function isValidString(value: unknown): value is string {
  return typeof value === 'string';
}

export function validateStrings(...values: unknown[]): boolean {
  return values.every(isValidString);
}

export function isNotIn<T>(value: T, list: readonly T[]): boolean {
  return !list.includes(value);
}

/** What stands between the first of both characters: "54,174,209" in "rgb(54,174,209)". Null where they don't stand in this order. */
export function getSubstringInBetween(start: string, end: string, text: string): string | null {
  if (![start, end, text].every(value => isValidString(value) && value)) {
    throw new Error(INVALID_STRING);
  }
  const [from, to] = [text.indexOf(start), text.indexOf(end)];
  return from >= 0 && to > from ? text.slice(from + start.length, to) : null;
}

/** The parts of an address. */
export function splitBy(value: unknown): string[] | null {
  return isValidString(value) ? value.split('/') : null;
}
