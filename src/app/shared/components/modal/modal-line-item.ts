import { Component } from '@angular/core';
import { AbstractModalLine } from './abstract-modal-line';

/** One of several values in a line. */
@Component({
  selector: 'ax-modal-line-item',
  host: { '[class.idle]': 'isIdle()' },
  template: `
    @if (isAllowedToBeSeen() && show()) {
      <span>{{ displayValue() }}</span>
    }
  `,
})
export class ModalLineItemComponent extends AbstractModalLine {}
