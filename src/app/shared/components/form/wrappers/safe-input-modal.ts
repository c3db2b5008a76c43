/*
 * Puts a generated form into the dialog frame and hands the model back on OK.
 */
import { Component, input } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { GeneratedForm } from '../form';
import { FieldDialog } from './field-dialog';

/** Edits the model that it is given. Whoever opens it gives it a copy. */
@Component({
  selector: 'ax-safe-input-modal',
  imports: [FieldDialog, GeneratedForm, ReactiveFormsModule],
  template: `
    <ax-field-dialog [heading]="title()" [result]="model()" [isValid]="!form.invalid">
      <form [formGroup]="form"><ax-form [form]="form" [fields]="fields()" [model]="model()" /></form>
    </ax-field-dialog>
  `,
})
export class FormlySafeInputModalComponent {
  readonly title = input.required<string>();
  /**
   * Bound both as the form's model and as the dialog's result, so OK returns this very object.
   */
  readonly model = input.required<object>();
  readonly fields = input.required<FormlyFieldConfig[]>();

  /**
   * Starts empty and is filled from `fields`. OK depends on `!form.invalid`, not on `valid`, so a
   * pending or disabled form doesn't block it.
   */
  protected readonly form = new FormGroup({});
}
