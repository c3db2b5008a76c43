import { computed, signal } from '@angular/core';

/** What a page asks for. An answer stays until the next one is there. */
export class Question<T> {
  private readonly state = signal<{ readonly value?: T; readonly failure?: unknown; readonly isRunning?: boolean }>({ isRunning: true });
  /** Undefined until the first answer. */
  readonly value = computed(() => this.state().value);
  /** Why the last attempt has brought nothing. */
  readonly lastFailure = computed(() => this.state().failure);
  /** Somebody waits for an answer: none stands there, or one to another question. */
  readonly isRunning = computed(() => !!this.state().isRunning);

  /** Aborted by the first answer, and by the next question. */
  private round = new AbortController();
  private attempts = 0;

  constructor(private readonly load: (round: AbortSignal) => Promise<T>) {}

  /** Asks something else, or what has failed. The former value stays until then. */
  reload(): Promise<void> {
    this.cancel();
    this.state.set({ value: this.value(), isRunning: true });
    return this.ask();
  }

  /**
   * Asks the same again, unnoticed if an answer stands there. An open question may have been lost with a restart of the site, or not:
   * it stays open, and whichever answer comes first is taken.
   */
  repeat(): Promise<void> {
    return this.lastFailure() === undefined ? this.ask() : this.reload();
  }

  /** What comes unasked. */
  take(value: T): void {
    this.state.set({ value });
  }

  cancel(): void {
    this.round.abort();
  }

  private async ask(): Promise<void> {
    if (this.round.signal.aborted) {
      this.round = new AbortController();
    }
    const [{ round }, attempt] = [this, ++this.attempts];
    try {
      const value = await this.load(round.signal);
      if (!round.signal.aborted) {
        round.abort();
        this.state.set({ value });
      }
    } catch (failure) {
      // What nobody waits for has failed unnoticed.
      if (!round.signal.aborted && attempt === this.attempts && this.isRunning()) {
        this.state.set({ value: this.value(), failure });
      }
    }
  }
}
