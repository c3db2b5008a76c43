import { PathLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';

/** Where an entry of the browser's history stands: on which page, counted from the first one, and on how many layers above it. */
interface Place {
  readonly page: number;
  readonly layers: number;
}

/**
 * Lets the browser's way back close what lies on top of a page, before it leaves the page. Each layer has an entry of its own in the
 * browser's history. The router never hears of them: when it writes, they have gone.
 */
@Injectable({ providedIn: 'root' })
export class LayeredHistory extends PathLocationStrategy {
  /** How to close them, the topmost last. */
  private layers: ((isPageLeft: boolean) => void)[] = [];
  private place: Place = { page: 0, layers: 0, ...history.state?.place };
  /** The browser takes a moment to go back. What is written meanwhile would be undone. */
  private isGoingBack = false;
  private readonly writes: { readonly url: string; readonly write: () => void }[] = [];

  /**
   * Tells the history of something that has opened. The answer takes it away when it has closed by itself. `close` hears whether the way
   * back has left the whole page along with it.
   */
  open(close: (isPageLeft: boolean) => void): () => void {
    this.layers.push(close);
    this.settle();
    return () => {
      this.layers = this.layers.filter(layer => layer !== close);
      this.settle();
    };
  }

  override path(includeHash?: boolean): string {
    return this.writes.at(-1)?.url ?? super.path(includeHash);
  }

  override pushState(state: unknown, title: string, url: string, query: string): void {
    this.write(url + query, () => {
      this.place = { page: this.place.page + 1, layers: 0 };
      super.pushState(this.placed(state), title, url, query);
    });
  }

  override replaceState(state: unknown, title: string, url: string, query: string): void {
    this.write(url + query, () => super.replaceState(this.placed(state), title, url, query));
  }

  override onPopState(tell: (event: PopStateEvent) => void): void {
    addEventListener('popstate', event => {
      // What has no place was added by somebody else, by a link to a part of the page for example.
      const place: Place = event.state?.place ?? { page: this.place.page + 1, layers: 0 };
      const isOtherPage = place.page !== this.place.page;
      const wasGoingBack = this.isGoingBack;
      this.isGoingBack = false;
      this.place = place;
      if (isOtherPage) {
        this.writes.length = 0;
      }
      if (isOtherPage || !wasGoingBack) {
        const closing = this.layers.splice(isOtherPage ? 0 : place.layers);
        closing.reverse().forEach(close => close(isOtherPage));
      }
      this.settle();
      if (isOtherPage) {
        tell(event);
      }
    });
  }

  private write(url: string, write: () => void): void {
    this.writes.push({ url, write });
    this.settle();
  }

  /** Brings the browser's entries in line with what is open. */
  private settle(): void {
    const surplus = this.place.layers - (this.writes.length > 0 ? 0 : this.layers.length);
    if (this.isGoingBack) {
      return;
    }
    if (surplus > 0) {
      this.isGoingBack = true;
      history.go(-surplus);
      return;
    }
    this.writes.splice(0).forEach(({ write }) => write());
    while (this.place.layers < this.layers.length) {
      this.place = { ...this.place, layers: this.place.layers + 1 };
      history.pushState(this.placed(history.state), '');
    }
  }

  private placed(state: unknown): unknown {
    return { ...(state as object | null), place: this.place };
  }
}
