/*
 * Draws a yes-or-no field as an Ionic checkbox with its label in front. The form control directive
 * carries value, disabled and touched state both ways, so the class needs no handlers.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldType, type FieldTypeConfig, FormlyAttributes } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

@Component({
  selector: 'ax-checkbox-type',
  imports: [FormlyAttributes, IonCheckbox, ReactiveFormsModule],
  template: `
    <ion-checkbox
      class="switch"
      justify="space-between"
      [formControl]="formControl"
      [formlyAttributes]="field"
      [helperText]="props.description"
    >
      {{ requiredLabel(props) }}
    </ion-checkbox>
  `,
})
export class CheckboxTypeComponent extends FieldType<FieldTypeConfig> {
  /**
   * Templates see only members of the class, not imported functions.
   */
  protected readonly requiredLabel = requiredLabel;
}
