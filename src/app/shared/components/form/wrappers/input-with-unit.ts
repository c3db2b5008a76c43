/*
 * Places the unit in a second grid column beside the field, unless the field's type is a listed
 * input.
 */
import { Component } from '@angular/core';
import { FieldWrapper } from '@ngx-formly/core';

/**
 * Typed as unknown because `field.type` may be something other than a string, which `includes` on
 * a `string[]` would refuse.
 */
const INPUTS: unknown[] = ['input', 'string', 'number', 'integer'];

/** Inputs have the unit behind their figure. It stands beside all other fields. */
@Component({
  selector: 'ax-input-with-unit-wrapper',
  template: `
    <ng-container #fieldComponent />
    @if (!isInput) {
      <span>{{ props['unit'] }}</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
    }
    span {
      margin-inline-start: var(--ax-space-2);
    }
  `,
})
export class FormlyInputWithUnitComponent extends FieldWrapper {
  /**
   * A field without a type counts as no input.
   */
  protected get isInput(): boolean {
    return INPUTS.includes(this.field.type);
  }
}
