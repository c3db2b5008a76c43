/*
 * Draws a field as a select whose options open in an alert, and binds it to the form control.
 * Label, placeholder and helper text come from the props of the field.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { FieldType, type FieldTypeConfig, FormlyAttributes, type FormlyFieldProps } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  options?: { value: unknown; label: string }[];
  /**
   * Unset counts as false, so the control then holds one value and no list.
   */
  multiple?: boolean;
}

/**
 * Without a placeholder of its own, a disabled field shows '-' and an enabled one nothing. Each
 * option is tracked by its label and position: when the first one changes from 'Off' to 'Aus', its
 * key changes from 'Off0' to 'Aus0', and Angular builds a new element instead of putting the new
 * text into the old one.
 */
@Component({
  selector: 'ax-select-type',
  imports: [FormlyAttributes, IonSelect, IonSelectOption, ReactiveFormsModule, TranslatePipe],
  // The label tells what is required: the kit would say it of a button, which can't be.
  template: `
    <ion-select
      interface="alert"
      [interfaceOptions]="{ header: props.label }"
      labelPlacement="stacked"
      [formControl]="formControl"
      [formlyAttributes]="field"
      [attr.required]="false"
      [label]="requiredLabel(props)"
      [placeholder]="props.placeholder || (props.disabled ? '-' : '')"
      [helperText]="props.description"
      [cancelText]="'General.cancel' | translate"
      [multiple]="props.multiple ?? false"
    >
      <!-- The control shows a new text only of a new option. -->
      @for (option of props.options; track option.label + $index) {
        <ion-select-option [value]="option.value">{{ option.label }}</ion-select-option>
      }
    </ion-select>
  `,
  // Nothing is chosen yet, though it may read like an option.
  styles: `
    ion-select::part(placeholder) {
      font-style: italic;
    }
  `,
})
export class FormlySelectComponent extends FieldType<FieldTypeConfig<Props>> {
  protected readonly requiredLabel = requiredLabel;
}
