/*
 * Watches the host element with an IntersectionObserver from construction and emits a single time
 * at the first report that finds it in view.
 */
import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Tells once that this element has come into view. */
@Directive({ selector: '[axReached]' })
export class ReachedDirective {
  readonly axReached = output<void>();

  constructor() {
    const observer = new IntersectionObserver(([{ isIntersecting }]) => {
      if (isIntersecting) {
        // Cut before the emit, so that no later scrolling triggers a second one.
        observer.disconnect();
        this.axReached.emit();
      }
    });
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
