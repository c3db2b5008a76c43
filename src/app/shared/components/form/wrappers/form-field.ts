/*
 * Wraps a field in a box and shows its validation message below it while `showError` holds. The
 * host's listeners record whether somebody is typing, and the template chooses by that between a
 * plain paragraph and one with the alert role.
 */
import { Component, signal } from '@angular/core';
import { FieldWrapper, type FormlyFieldConfig, FormlyValidationMessage } from '@ngx-formly/core';

/** The box in which a field stands, and below it what is wrong with the answer. */
@Component({
  selector: 'ax-form-field',
  imports: [FormlyValidationMessage],
  template: `
    <div class="box" [class.wrong]="showError" [class.disabled]="props.readonly" [inert]="!!props.readonly">
      <ng-container #fieldComponent />
    </div>
    @if (showError) {
      <!-- Told when the field is left or entered: while somebody types, it would change with each key. -->
      @if (isTyping()) {
        <p class="fault"><formly-validation-message [field]="field" /></p>
      } @else {
        <p class="fault" role="alert"><formly-validation-message [field]="field" /></p>
      }
    }
  `,
  host: { '(input)': 'isTyping.set(true)', '(focusout)': 'isTyping.set(false)', '(keydown.enter)': 'isTyping.set(false)' },
})
export class FormlyWrapperFormFieldComponent<F extends FormlyFieldConfig = FormlyFieldConfig> extends FieldWrapper<F> {
  /**
   * Going back to false replaces the plain paragraph with a newly inserted alert, and that
   * insertion is what makes screen readers speak the message.
   */
  protected readonly isTyping = signal(false);
}
