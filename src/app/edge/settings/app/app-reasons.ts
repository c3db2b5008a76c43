/*
 * Lists the messages of a status as paragraphs, those on compatibility before those on installing.
 * They are tracked by position, since two messages may have the same text, and without messages
 * nothing is drawn.
 */
import { Component, input } from '@angular/core';
import { FormattedText } from '@shared/components/marked-text/formatted-text';
import type { AppStatus } from '@shared/jsonrpc/app-manager';

/** Why an app can't be installed, in the site's words. */
@Component({
  selector: 'ax-app-reasons',
  imports: [FormattedText],
  template: `
    @for (reason of [...status().errorCompatibleMessages, ...status().errorInstallableMessages]; track $index) {
      <p><ax-formatted-text [text]="reason" /></p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--ax-space-1);
      font: var(--ax-type-small);
      overflow-wrap: anywhere;
    }
  `,
})
export class AppReasons {
  readonly status = input.required<AppStatus>();
}
