export type Json = null | boolean | number | string | Json[] | JsonObject;
export interface JsonObject {
  [key: string]: Json;
}

/** A channel's value. Missing readings are null, never 0. */
export type Value = number | string | null;

export function isObject(value: unknown): value is JsonObject {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Changes `target` by a merge patch: objects are merged, null deletes, everything else replaces. */
export function merge<T extends object>(target: T, patch: object): T {
  const record = target as Record<string, unknown>;
  for (const [key, value] of Object.entries(patch)) {
    if (key === '__proto__') {
      continue; // It would change what every object has.
    }
    if (value === null) {
      delete record[key];
    } else if (isObject(value)) {
      record[key] = merge(Object.hasOwn(record, key) && isObject(record[key]) ? record[key] : {}, value);
    } else {
      record[key] = value;
    }
  }
  return target;
}
