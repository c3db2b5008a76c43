/** Compares "2024.10.2" number by number. A missing number is 0. What follows a "-" names a build on the way to that release. */
export function isVersionAtLeast(version: string, required: string): boolean {
  const actual = numbersOf(version);
  const wanted = numbersOf(required);
  for (let i = 0; i < wanted.length; i++) {
    const difference = (actual[i] ?? 0) - wanted[i];
    if (difference !== 0) {
      return difference > 0;
    }
  }
  return !version.includes('-') || (required.includes('-') && version >= required);
}

function numbersOf(version: string): number[] {
  return version
    .split('-')[0]
    .split('.')
    .map(part => Number.parseInt(part, 10) || 0);
}
