/*
 * Shows a spinner beside a text that the parent projects into it, with an optional timer. The text
 * is a status region, so that assistive technology can announce changes to it.
 */
import { Component, input } from '@angular/core';

/** Tells what a step is waiting for, and for how long if that is known. */
@Component({
  selector: 'ax-doing',
  template: `
    <span class="spinner" aria-hidden="true"></span>
    <p role="status"><ng-content /></p>
    @if (remaining(); as remaining) {
      <b role="timer">{{ remaining }}</b>
    }
  `,
  host: { class: 'hint' },
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--ax-space-3);
    }
    .spinner {
      flex: none;
      width: 24px;
      height: 24px;
      border-width: 3px;
      border-color: color-mix(in srgb, var(--ion-color-primary) 25%, transparent);
      border-right-color: var(--ion-color-primary);
    }
    p {
      flex: 1;
    }
    b {
      font: var(--ax-type-value);
    }
  `,
})
export class Doing {
  /**
   * Already formatted for display. Null, undefined and an empty string all leave the timer out.
   */
  readonly remaining = input<string | null>();
}
