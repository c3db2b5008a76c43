import { computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { type Beat, beat } from './beat';

interface Occasions {
  /** With another value it is another question. Nothing is asked while it is undefined. */
  topic(): unknown;
  /** Whether the answer to a question of that time is still right. */
  isCurrent(askedAt: Date, beat: Beat): boolean;
}

/**
 * What a page asks for: at first, about each new topic, and with each beat until an answer is final. The last answer stays until the next
 * one is there. While its page is kept out of sight it is silent, and catches up at the return.
 */
export class Question<T> {
  private readonly state = signal<{ readonly value?: T; readonly failure?: unknown; readonly isRunning?: boolean }>({ isRunning: true });
  /** Undefined until the first answer. */
  readonly value = computed(() => this.state().value);
  /** Why the last attempt has brought nothing. */
  readonly lastFailure = computed(() => this.state().failure);
  /** Somebody waits for an answer: none stands there, or one to another question. */
  readonly isRunning = computed(() => !!this.state().isRunning);
  /** The last value, if it belongs to the present topic. */
  readonly answer = computed(() => (this.isRunning() || this.lastFailure() !== undefined ? undefined : this.value()));

  /** Aborted by a final answer or that to its last attempt, and by the next question. */
  private round = new AbortController();
  private attempts = 0;
  private answeredAttempt = 0;
  /** When the question of the last answer was sent. */
  private askedAt = new Date();

  constructor(
    private readonly load: (round: AbortSignal) => Promise<T>,
    private readonly occasions: Occasions,
  ) {
    const { topic, isCurrent } = occasions;
    const beats = beat();
    let last: { topic?: unknown; beat?: Beat } = {};
    effect(() => {
      const now = { topic: topic(), beat: beats() };
      if (now.topic !== undefined) {
        untracked(() => {
          if (now.topic !== last.topic) {
            void this.reload();
          } else if (now.beat !== last.beat && (this.answer() === undefined || !isCurrent(this.askedAt, now.beat))) {
            void this.repeat();
          }
        });
        last = now;
      }
    });
    inject(DestroyRef).onDestroy(() => this.round.abort());
  }

  /** Asks something else, or what has failed. */
  reload(): Promise<void> {
    this.state.set({ value: this.value(), isRunning: true });
    return this.reword();
  }

  /** Asks for more or for less than before, unnoticed if an answer stands there. */
  reword(): Promise<void> {
    this.round.abort();
    return this.ask();
  }

  /** What comes unasked. */
  take(value: T): void {
    this.state.set({ value });
  }

  /**
   * Asks the same again, unnoticed if an answer stands there. An open question may have been lost with a restart of the site, or not:
   * it stays open, and whichever answer comes first is taken. So is a later one that knows more, unless the first one is final.
   */
  private repeat(): Promise<void> {
    return this.lastFailure() === undefined ? this.ask() : this.reload();
  }

  private async ask(): Promise<void> {
    if (this.round.signal.aborted) {
      this.round = new AbortController();
    }
    const [{ round }, attempt, askedAt] = [this, ++this.attempts, new Date()];
    try {
      const value = await this.load(round.signal);
      if (!round.signal.aborted && attempt > this.answeredAttempt) {
        if (attempt === this.attempts || this.occasions.isCurrent(askedAt, { isRestart: false })) {
          round.abort();
        }
        this.answeredAttempt = attempt;
        this.askedAt = askedAt;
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
