/** The one source of time for everything in the simulated world. */
export class Clock {
  #offset = 0;
  #frozenAt: number | null = null;

  /** With a start, the clock runs on from that moment instead of the real time. */
  constructor(start?: number) {
    if (start !== undefined) {
      this.#offset = start - Date.now();
    }
  }

  now(): number {
    return this.#frozenAt ?? Date.now() + this.#offset;
  }

  freeze(at = this.now()): void {
    this.#frozenAt = at;
  }
}
