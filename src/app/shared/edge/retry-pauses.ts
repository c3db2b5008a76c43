// The last pause holds from then on.
const PAUSES_MS = [2000, 5000, 10_000, 30_000, 60_000];

/** How long a site in trouble is left alone, in milliseconds, after the first attempt in vain, the second, and so on. */
export function pauseAfter(vainAttempts: number): number {
  return PAUSES_MS[Math.min(vainAttempts, PAUSES_MS.length) - 1];
}
