/** A value of any kind as people read it: a list with commas, a record as JSON, nothing as nothing. */
export function propertyText(value: unknown): string {
  if (Array.isArray(value)) {
    return value.map(propertyText).join(',');
  }
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '');
}
