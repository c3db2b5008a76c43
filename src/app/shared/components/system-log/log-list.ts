import { Component, input } from '@angular/core';
import type { LogLine } from './log-lines';

/** Lines of a log as plain text, each in the colour of its level. */
@Component({
  selector: 'ax-log-list',
  template: `
    <ol>
      @for (line of lines(); track line.id) {
        <li [attr.data-level]="line.level">
          <small>{{ line.time }} {{ line.level }} {{ line.source }}</small>
          <p>{{ line.message.join('\\n') }}</p>
        </li>
      }
    </ol>
  `,
  styleUrl: './log-list.css',
})
export class LogList {
  readonly lines = input.required<readonly LogLine[]>();
}
