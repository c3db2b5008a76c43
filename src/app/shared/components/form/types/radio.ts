/*
 * Draws a field as a group of radios, one for each of its options, and binds the group to the form
 * control, so that the value of the chosen option becomes that of the field. The label stands
 * above it as a heading and once more as the name of the group for screen readers.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { FieldType, type FieldTypeConfig, FormlyAttributes, type FormlyFieldProps } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  options?: { label: string; value: unknown }[];
  /** The side of the text on which the radio stands. */
  radioSlot?: 'start' | 'end';
}

/**
 * With `radioSlot` 'start' the text follows its radio directly; otherwise the text comes first and
 * the free space pushes the radio to the far side. The text for a missing value waits until the
 * control has been touched.
 */
@Component({
  selector: 'ax-radio-type',
  imports: [FormlyAttributes, IonRadio, IonRadioGroup, ReactiveFormsModule, TranslatePipe],
  template: `
    @if (props.label) {
      <h3>{{ requiredLabel(props) }}</h3>
    }
    @if (props.description) {
      <p class="note">{{ props.description }}</p>
    }
    <ion-radio-group class="box" [formControl]="formControl" [formlyAttributes]="field" [attr.aria-label]="props.label">
      @for (option of props.options; track $index) {
        <ion-radio
          [justify]="props.radioSlot === 'start' ? 'start' : 'space-between'"
          [labelPlacement]="props.radioSlot === 'start' ? 'end' : 'start'"
          [value]="option.value"
        >
          {{ option.label }}
        </ion-radio>
      }
    </ion-radio-group>
    @if (showError && formControl.touched && props.required) {
      <p class="fault" role="alert">{{ props.label }} {{ 'GENERAL.FORMLY.REQUIRED' | translate }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--ax-space-2);
    }
  `,
  host: { '[class]': 'field.className' },
})
export class FormlyRadioTypeComponent extends FieldType<FieldTypeConfig<Props>> {
  /**
   * A template reaches only members of its class, so the imported function becomes one.
   */
  protected readonly requiredLabel = requiredLabel;
}
