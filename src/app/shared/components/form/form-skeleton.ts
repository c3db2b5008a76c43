/*
 * Draws one placeholder block for each field definition until `show` turns true, then hands the
 * same form, definitions and model to `GeneratedForm`, which edits the model in place.
 */
import { Component, input } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { GeneratedForm } from './form';

/** A form, and its outline as long as its data is on the way. */
@Component({
  selector: 'ax-formly-skeleton-wrapper',
  imports: [GeneratedForm],
  template: `
    @if (show()) {
      <ax-form [form]="form()" [fields]="fields()" [model]="model()" />
    } @else {
      @for (field of fields(); track field) {
        <div class="bone"></div>
      }
    }
  `,
  styles: `
    .bone {
      width: 100%;
      height: 56px;
      margin-bottom: var(--ax-space-2);
      border-radius: var(--ax-radius-inner);
    }
  `,
})
export class FormlyFieldWithLoadingAnimationComponent {
  readonly show = input(false);
  /**
   * Needed before the data is there: the outline takes its number of blocks from it.
   */
  readonly fields = input.required<FormlyFieldConfig[]>();
  readonly form = input.required<FormGroup>();
  readonly model = input.required<object>();
}
