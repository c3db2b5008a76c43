export interface LogEntry {
  seq: number;
  /** Milliseconds since the log began. */
  ms: number;
  conn: number;
  dir: 'open' | 'in' | 'out' | 'close';
  /** The innermost method; for an answer that of its request. */
  method: string | null;
  edgeId: string | null;
  text: string;
}

export interface LogQuery {
  after?: number;
  dir?: LogEntry['dir'];
  method?: string;
  count?: number;
  waitMs?: number;
}

// A simulator that somebody develops with runs for days.
const MAX_ENTRIES = 20_000;

/** The frames that came and went, for tests to read and to wait for. */
export class MessageLog {
  #entries: LogEntry[] = [];
  #last = 0;
  #start = performance.now();
  readonly #waiting = new Set<() => void>();

  add(entry: Omit<LogEntry, 'seq' | 'ms'>): void {
    this.#entries.push({ seq: ++this.#last, ms: Math.round(performance.now() - this.#start), ...entry });
    if (this.#entries.length > MAX_ENTRIES) {
      this.#entries = this.#entries.slice(-MAX_ENTRIES / 2);
    }
    this.#waiting.forEach(check => check());
  }

  clear(): void {
    this.#entries = [];
    this.#last = 0;
    this.#start = performance.now();
  }

  /** Waits until enough entries match, then gives all that do; after `waitMs` those that there are. */
  async read({ after = 0, dir, method, count = 0, waitMs = 0 }: LogQuery): Promise<{ entries: LogEntry[]; last: number }> {
    const matching = () =>
      this.#entries.filter(entry => entry.seq > after && (!dir || entry.dir === dir) && (!method || entry.method === method));
    if (matching().length < count && waitMs > 0) {
      await new Promise<void>(resolve => {
        const finish = () => {
          clearTimeout(timer);
          this.#waiting.delete(check);
          resolve();
        };
        const check = () => matching().length >= count && finish();
        const timer = setTimeout(finish, waitMs);
        this.#waiting.add(check);
      });
    }
    return { entries: matching(), last: this.#last };
  }
}
