import type { Duplex } from 'node:stream';

/** Decides how new connections are met: let in, refused, or left waiting. */
export class Door {
  #accept: boolean | 'hang' = true;
  readonly #waiting = new Set<Duplex>();

  meet(visitor: Duplex, letIn: () => void): void {
    if (this.#accept === true) {
      letIn();
    } else if (this.#accept === false) {
      visitor.destroy();
    } else {
      this.#waiting.add(visitor);
      visitor.on('error', () => visitor.destroy());
      visitor.on('close', () => this.#waiting.delete(visitor));
    }
  }

  /** Whoever is still waiting has waited in vain. */
  set(accept: boolean | 'hang'): void {
    this.#accept = accept;
    this.sendAway();
  }

  sendAway(): void {
    this.#waiting.forEach(visitor => visitor.destroy());
  }
}
