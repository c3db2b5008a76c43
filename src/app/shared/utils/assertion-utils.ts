/**
 * Guards that throw on a broken precondition; once the first returns, TypeScript treats the value
 * as present.
 */
export function assertIsDefined<T>(value: T, message = 'Value is undefined'): asserts value is NonNullable<T> {
  if (value == null) {
    throw new Error(message);
  }
}

export function assertHasMaxLength(text: string, length: number, message = `String exceeds maximum length of ${length}`): void {
  if (text.length > length) {
    throw new Error(message);
  }
}
