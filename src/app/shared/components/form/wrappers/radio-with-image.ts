/*
 * Shows the options as cards with a radio button each, and a picture where the option has a `url`.
 * No form directive binds the radio group: the template reads the control's value, and
 * `updateFormControl` writes a choice back. The template has no `#fieldComponent` outlet, so the
 * wrapped field type itself isn't drawn.
 */
import { Component } from '@angular/core';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { FieldWrapper, type FieldTypeConfig, type FormlyFieldProps } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  options?: { label: string; value: unknown; url: string }[];
}

/** A choice among things that are told apart best by their pictures. */
@Component({
  selector: 'ax-radio-with-image-wrapper',
  imports: [IonRadio, IonRadioGroup],
  template: `
    @if (props.label) {
      <h3>{{ requiredLabel(props) }}</h3>
    }
    <ion-radio-group
      [value]="formControl.value ?? field.defaultValue"
      [attr.aria-label]="props.label"
      (ionChange)="updateFormControl($event)"
    >
      @for (option of props.options; track $index) {
        <div class="card">
          <ion-radio justify="space-between" [value]="option.value" [disabled]="formControl.disabled">{{ option.label }}</ion-radio>
          @if (option.url) {
            <img alt="" [src]="option.url" />
          }
        </div>
      }
    </ion-radio-group>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--ax-space-2);
    }
    h3 {
      padding-top: var(--ax-space-3);
    }
    ion-radio-group {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(280px, 100%), 1fr));
      gap: var(--ax-space-2);
    }
    .card:has(.radio-checked) {
      box-shadow: inset 0 0 0 2px var(--ion-color-primary);
    }
    .card {
      position: relative;
      padding: var(--ax-space-1) var(--ax-space-4) var(--ax-space-4);
      border-radius: var(--ax-radius-inner);
      background: var(--ax-card-header);
      box-shadow: inset 0 0 0 1px var(--ax-edge);
    }
    /* The whole card chooses. */
    ion-radio {
      position: static;
    }
    ion-radio::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    img {
      display: block;
      max-width: 100%;
      margin: auto;
    }
  `,
})
export class FormlyFieldRadioWithImageComponent extends FieldWrapper<FieldTypeConfig<Props>> {
  protected readonly requiredLabel = requiredLabel;
  /**
   * Ionic fires `ionChange` for a choice made by the user, not when `value` is set from code, so
   * the write below doesn't come back here as another event.
   */
  protected updateFormControl(event: CustomEvent<{ value: unknown }>): void {
    // Until this runs, a control holding null shows `field.defaultValue` as chosen without having
    // it as its value.
    this.formControl.setValue(event.detail.value);
    // `setValue` leaves a control pristine, so code that looks at the form's dirty state would
    // miss the choice.
    this.formControl.markAsDirty();
  }
}
