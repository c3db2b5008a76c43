export function isNotIn(value: unknown, list: readonly unknown[]): boolean {
  return !list.includes(value);
}
