/* For what comes over the wire: what is missing is empty, and what is broken costs itself alone. */

export type JsonRecord = Record<string, unknown>;

export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The records of what should be a list of records. */
export function recordsIn<T extends object = JsonRecord>(list: unknown): T[] {
  return Array.isArray(list) ? (list.filter(isRecord) as T[]) : [];
}

/** The texts of what should be a list of texts. */
export function textsIn(list: unknown): string[] {
  return Array.isArray(list) ? list.filter(entry => typeof entry === 'string') : [];
}

/** The entries of what should be a record that hold what is expected. */
export function entriesOf<T>(record: unknown, isExpected: (value: unknown) => value is T): Record<string, T> {
  return Object.fromEntries(Object.entries(isRecord(record) ? record : {}).filter((entry): entry is [string, T] => isExpected(entry[1])));
}
