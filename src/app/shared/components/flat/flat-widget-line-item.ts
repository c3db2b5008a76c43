import { Component } from '@angular/core';
import { AbstractFlatWidgetLine } from './abstract-flat-widget-line';

/** One more value inside a line. */
@Component({
  selector: 'ax-flat-widget-line-item',
  template: `
    @if (displayValue()) {
      <span>{{ displayName() ? displayName() + ': ' : '&nbsp;&nbsp;' }}{{ displayValue() }}</span>
    }
  `,
})
export class FlatWidgetLineItemComponent extends AbstractFlatWidgetLine {}
