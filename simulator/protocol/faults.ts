import type { JsonObject } from '../json.ts';

export type Drop = 'rst' | 'fin' | 'clean';

/** What a test wants to go wrong with some requests. */
export interface Fault {
  id: string;
  on: { method?: string; edgeId?: string; componentId?: string };
  /** How many requests it meets; without it, all until it is removed. */
  times?: number;
  /** False: the request is not carried out. That is the rule when it is answered with an error. */
  apply?: boolean;
  delayMs?: number;
  /** The answer waits until it is released. */
  hold?: boolean;
  answer?: false;
  error?: { code: number; message: string; data?: JsonObject };
  result?: JsonObject;
  /** How many more times the answer is sent. */
  repeat?: number;
  /** The connection ends in place of the answer. */
  drop?: Drop;
}

export interface Addressee {
  method: string | null;
  edgeId: string | null;
  componentId: string | null;
}

export class Faults {
  readonly #faults = new Map<string, Fault>();
  readonly #held = new Map<string, (() => void)[]>();

  set(fault: Fault | { id: string; times: 0 }): void {
    this.#faults.delete(fault.id);
    if ('on' in fault && fault.times !== 0) {
      this.#faults.set(fault.id, { ...fault });
    }
  }

  /** The fault that this request meets, if any. */
  meet(request: Addressee): Fault | undefined {
    const fault = [...this.#faults.values()].find(({ on }) =>
      (['method', 'edgeId', 'componentId'] as const).every(key => on[key] === undefined || on[key] === request[key]),
    );
    if (fault?.times !== undefined && --fault.times === 0) {
      this.#faults.delete(fault.id);
    }
    return fault;
  }

  hold(id: string, send: () => void): void {
    this.#held.set(id, [...(this.#held.get(id) ?? []), send]);
  }

  /** Sends what was held, and tells how many answers that were. */
  release(id: string, reverse = false): number {
    const answers = this.#held.get(id) ?? [];
    this.#held.delete(id);
    (reverse ? answers.toReversed() : answers).forEach(send => send());
    return answers.length;
  }

  clear(): void {
    this.#faults.clear();
    this.#held.clear();
  }
}
