export function assertIsDefined<T>(value: T, message = 'Value is undefined'): asserts value is NonNullable<T> {
  if (value == null) {
    throw new Error(message);
  }
}
