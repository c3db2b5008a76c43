import { Component, input } from '@angular/core';

/** Text with simple markup that a site may have sent. The framework takes out all that could run. Line breaks stay. */
@Component({
  selector: 'ax-formatted-text',
  template: `<span [innerHTML]="text()"></span>`,
  styles: `
    :host {
      white-space: pre-line;
    }
    :host ::ng-deep .warning {
      color: var(--ax-stop-text);
    }
  `,
})
export class FormattedText {
  readonly text = input.required<string>();
}
