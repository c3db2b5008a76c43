import { Component, ElementRef, inject, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { type FieldTypeConfig, FormlyAttributes, FormlyValidationMessage } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';
import { FormlyWrapperFormFieldComponent } from './form-field';

/** A serial number as it stands on the device. Its fixed beginning is shown, not typed. */
@Component({
  selector: 'ax-serial-number-wrapper',
  imports: [FormlyAttributes, FormlyValidationMessage, IonInput, ReactiveFormsModule],
  templateUrl: './serial-number.html',
  styleUrl: './serial-number.css',
  host: { '[class.disabled]': 'formControl.disabled', '[class.boxed]': "props['boxBorder']" },
})
export class FormlyInputSerialNumberWrapperComponent extends FormlyWrapperFormFieldComponent<FieldTypeConfig> {
  protected readonly isFocused = signal(false);
  protected readonly requiredLabel = requiredLabel;

  constructor() {
    super();
    const element: HTMLElement = inject(ElementRef).nativeElement;
    for (const event of ['input', 'compositionend']) {
      // Before the input itself hears of what was typed.
      element.addEventListener(event, typeInCapitals, { capture: true });
    }
  }

  protected setFocus(focused: boolean): void {
    this.isFocused.set(focused);
  }

  /** The state that the line below the input tells. */
  protected get underline(): 'invalid' | 'valid' | 'focused' | '' {
    if (this.formControl.invalid && this.formControl.touched) {
      return 'invalid';
    }
    if (this.formControl.valid) {
      return 'valid';
    }
    return this.isFocused() ? 'focused' : '';
  }
}

/** Type plates know no small letters. A phone's keyboard that is still composing a word would type it anew after a change. */
function typeInCapitals(event: Event): void {
  const field = event.target as HTMLInputElement;
  const { value, selectionStart, selectionEnd } = field;
  const capitals = value.toUpperCase();
  if (capitals === value || (event as InputEvent).isComposing) {
    return;
  }
  field.value = capitals;
  field.setSelectionRange(selectionStart, selectionEnd);
  if (event.type === 'compositionend') {
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}
