/** Whether the record has all keys, whatever stands under them. */
export function hasKeys(record: object, keys: readonly string[]): boolean {
  return keys.every(key => Object.hasOwn(record, key));
}
