/*
 * Shows a heading and a paragraph from two required inputs; line breaks in the description are
 * kept by the pre-line style, while runs of spaces collapse into one.
 */
import { Component, input } from '@angular/core';

/** Explains below a chart what its figures mean. */
@Component({
  selector: 'ax-chart-legend',
  template: `
    <h3>{{ header() }}</h3>
    <p>{{ description() }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--ax-space-3) var(--ax-space-2);
    }
    p {
      margin-top: var(--ax-space-1);
      color: var(--ax-card-text);
      white-space: pre-line;
    }
  `,
})
export class ChartLegendComponent {
  readonly header = input.required<string>();
  readonly description = input.required<string>();
}
