import { inject, Injectable, signal } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { isInAssistant } from './assistant';

// How Chromium and Firefox, WebKit, and the framework's deferred blocks say it.
const FAILED_IMPORT = /dynamically imported module|Importing a module script failed|^NG0750/;
// What fails so soon after a tap, the user has asked for.
const AFTER_TAP_MS = 10_000;
const NOTICE_MS = 15_000;

/** Most code is loaded when it is needed. After a new release it is gone from the server, and only a new start brings the new one. */
@Injectable({ providedIn: 'root' })
export class MissingCode {
  /** The user is being told. No toast does that: its code may be missing too. */
  readonly isTold = signal(false);

  private readonly router = inject(Router);
  private tappedAt = -Infinity;
  private isChecking = false;
  private notice?: ReturnType<typeof setTimeout>;

  constructor() {
    const noteTap = ({ type, target }: Event) => {
      if (type === 'click' || (target as Element).matches('[role=button]')) {
        this.tappedAt = performance.now();
      }
    };
    addEventListener('click', noteTap, true);
    addEventListener('keydown', noteTap, true);
    this.router.events.subscribe(event => {
      if (event instanceof NavigationError) {
        this.handle(event.error, event.url);
      }
    });
  }

  /** Takes any error, and acts on those that tell of missing code. `wantedUrl` is the page that couldn't be opened. */
  handle(error: unknown, wantedUrl?: string): void {
    if (error instanceof Error && FAILED_IMPORT.test(error.message) && !this.isChecking) {
      void this.recover(wantedUrl);
    }
  }

  private async recover(wantedUrl: string | undefined): Promise<void> {
    const isAskedFor = wantedUrl !== undefined || performance.now() - this.tappedAt < AFTER_TAP_MS;
    // The name of the main file tells the release. If a new start has brought the same one, another won't help.
    const mark = `RELOADED_FROM_${document.querySelector('script[src^=main]')?.getAttribute('src')}`;
    // A browser without storage would start anew again and again.
    const isNewStartHelping = sessionStorage instanceof Storage && !sessionStorage.getItem(mark);
    this.isChecking = true;
    // In the assistant, the entries on the step at hand would be lost.
    if (isAskedFor && !isInAssistant() && isNewStartHelping && (await isServerAnswering())) {
      sessionStorage.setItem(mark, 'true');
      if (wantedUrl) {
        location.assign(wantedUrl);
      } else {
        location.reload();
      }
      return;
    }
    this.isChecking = false;
    this.isTold.set(true);
    clearTimeout(this.notice);
    // Without a first page there is nothing else to look at.
    if (this.router.lastSuccessfulNavigation()) {
      this.notice = setTimeout(() => this.isTold.set(false), NOTICE_MS);
    }
  }
}

async function isServerAnswering(): Promise<boolean> {
  try {
    return (await fetch(document.baseURI, { cache: 'no-store', signal: AbortSignal.timeout(5000) })).ok;
  } catch {
    return false;
  }
}
