/*
 * Draws a dashed box with the label and a translated note instead of an input, so the user sees
 * that the field exists but can't change its value here. An error of the control is shown at once,
 * without waiting for it to be touched, as there is nothing here to touch.
 */
import { Component } from '@angular/core';
import { FieldType, FormlyValidationMessage } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { requiredLabel } from '../required-label';

/** Stands where a site has described a field that this client can't draw. */
@Component({
  selector: 'ax-unsupported-type',
  imports: [FormlyValidationMessage, TranslatePipe],
  template: `
    {{ requiredLabel(props) }}
    <p class="note">{{ 'GENERAL.FORMLY.UNSUPPORTED' | translate }}</p>
    @if (formControl.invalid) {
      <p class="note" role="alert"><formly-validation-message [field]="field" /></p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--ax-space-2) var(--ax-space-4);
      border: 1px dashed var(--ax-care-text);
      border-radius: var(--ax-radius-inner);
      overflow-wrap: anywhere;
    }
    [role='alert'] {
      color: var(--ax-stop-text);
    }
  `,
})
export class UnsupportedTypeComponent extends FieldType {
  protected readonly requiredLabel = requiredLabel;
}
