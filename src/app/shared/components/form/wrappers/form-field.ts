import { Component } from '@angular/core';
import { FieldWrapper, FormlyValidationMessage } from '@ngx-formly/core';

/** The box in which a field stands, and below it what is wrong with the answer. */
@Component({
  selector: 'ax-form-field',
  imports: [FormlyValidationMessage],
  template: `
    <div class="box" [class.wrong]="showError" [class.disabled]="props.readonly" [inert]="!!props.readonly">
      <ng-container #fieldComponent />
    </div>
    @if (showError) {
      <p class="fault" role="alert"><formly-validation-message [field]="field" /></p>
    }
  `,
})
export class FormlyWrapperFormFieldComponent extends FieldWrapper {}
