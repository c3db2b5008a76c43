import { signal } from '@angular/core';
import { pauseAfter } from './retry-pauses';

// Returns that lie further apart have nothing to do with each other.
const BLINKING_MS = 120_000;

/** Whether a site is there. Its first return shows at once. If it blinks, a growing pause lies between two returns: each costs questions. */
export class Presence {
  private readonly isThere;
  /** When the question was asked by which it is known, or when the site has told something by itself. */
  private asOf = -Infinity;
  private returnedAt = -Infinity;
  private quickReturns = 0;
  private nextReturn: ReturnType<typeof setTimeout> | undefined;

  constructor(isThere: boolean) {
    this.isThere = signal(isThere);
  }

  get(): boolean {
    return this.isThere();
  }

  /** An answer may come late: what was asked last counts. What comes unasked is of this moment. */
  notice(isThere: boolean, askedAt = performance.now(), onReturn: () => void = () => undefined): void {
    if (askedAt < this.asOf) {
      return;
    }
    this.asOf = askedAt;
    if (!isThere) {
      this.close();
      this.isThere.set(false);
    } else if (!this.isThere() && this.nextReturn === undefined) {
      const left = this.returnedAt + pauseAfter(this.quickReturns + 1) - performance.now();
      const comeBack = () => {
        this.comeBack();
        onReturn();
      };
      if (left > 0) {
        this.nextReturn = setTimeout(comeBack, left);
      } else {
        comeBack();
      }
    }
  }

  close(): void {
    clearTimeout(this.nextReturn);
    this.nextReturn = undefined;
  }

  private comeBack(): void {
    const now = performance.now();
    this.quickReturns = now - this.returnedAt < BLINKING_MS ? this.quickReturns + 1 : 0;
    this.returnedAt = now;
    this.nextReturn = undefined;
    this.isThere.set(true);
  }
}
