import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationCancel, NavigationError, NavigationStart, Router } from '@angular/router';
import { LayeredHistory } from '@shared/service/layered-history';

/**
 * Each step behind the one on screen has an entry in the browser's history: its way back leads from step to step, and leaves the
 * assistant from the first one.
 */
export class WaysBack {
  private readonly history = inject(LayeredHistory);
  private readonly entries: (() => void)[] = [];
  private count = 0;

  constructor(private readonly goBack: () => void) {
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe(event => {
        if (event instanceof NavigationStart) {
          // They belong to this page. The next one must not come to lie upon them.
          this.settle(0);
        } else if (event instanceof NavigationCancel || event instanceof NavigationError) {
          this.settle(this.count);
        }
      });
  }

  /** As many as there are steps to go back to. */
  keep(count: number): void {
    this.count = count;
    this.settle(count);
  }

  private settle(count: number): void {
    while (this.entries.length > count) {
      this.entries.pop()!();
    }
    while (this.entries.length < count) {
      this.add();
    }
  }

  private add(): void {
    const remove = this.history.open(isPageLeft => {
      this.entries.splice(this.entries.indexOf(remove), 1);
      if (!isPageLeft) {
        this.goBack();
      }
    });
    this.entries.push(remove);
  }
}
