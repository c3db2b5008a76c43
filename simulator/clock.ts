/** The one source of time for everything in the simulated world. */
export class Clock {
  readonly #offset: number;

  /** With a start, the clock runs on from that moment instead of the real time. */
  constructor(start = Date.now()) {
    if (Number.isNaN(start)) {
      throw new Error('The clock needs a date and time such as 2026-06-21T12:00+02:00');
    }
    this.#offset = start - Date.now();
  }

  now(): number {
    return Date.now() + this.#offset;
  }
}
