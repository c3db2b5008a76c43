import { Component } from '@angular/core';
import { FieldWrapper } from '@ngx-formly/core';

@Component({
  selector: 'ax-input-with-unit-wrapper',
  template: `
    <ng-container #fieldComponent />
    <span [class.above-words]="props.description">{{ props['unit'] }}</span>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      column-gap: var(--ax-space-2);
    }
    /* beside the box: not beside the name above it, nor the words below it */
    :host ::ng-deep ax-form-field {
      display: contents;
    }
    span {
      grid-area: 1 / 2;
      align-self: end;
      min-width: 1.25em;
      line-height: 52px;
    }
    span.above-words {
      align-self: start;
      padding-top: 28px;
    }
  `,
})
export class FormlyInputWithUnitComponent extends FieldWrapper {}
