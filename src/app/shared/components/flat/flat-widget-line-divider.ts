import { Component } from '@angular/core';

/** A gap between two lines. */
@Component({
  selector: 'ax-flat-widget-line-divider',
  template: '',
  styles: `
    :host {
      display: block;
      height: var(--ax-space-4);
    }
  `,
})
export class FlatWidgetLineDividerComponent {}
