/** Compares "2024.10.2" number by number. What follows a "-" names a development build and doesn't count; a missing number is 0. */
export function isVersionAtLeast(version: string, required: string): boolean {
  const actual = numbersOf(version);
  const wanted = numbersOf(required);
  for (let i = 0; i < wanted.length; i++) {
    const difference = (actual[i] ?? 0) - wanted[i];
    if (difference !== 0) {
      return difference > 0;
    }
  }
  return true;
}

function numbersOf(version: string): number[] {
  return version
    .split('-')[0]
    .split('.')
    .map(part => Number.parseInt(part, 10) || 0);
}
