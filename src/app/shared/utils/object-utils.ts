import { containsAllStrings } from './array-utils';

/** A copy without these keys. */
export function excludeProperties<T extends object, K extends keyof T>(record: T, keys: readonly K[]): Omit<T, K> {
  const copy = { ...record };
  keys.forEach(key => delete copy[key]);
  return copy;
}

/** Whether the record has all of these keys, even if nothing stands under them. */
export function hasKeys(record: object, keys: readonly string[]): boolean {
  return containsAllStrings(Object.keys(record), keys);
}

export const findObjectWithProperty = hasKeys;

export function isArrayExistingInSource(keys: readonly string[], source: object): boolean {
  return hasKeys(source, keys);
}
