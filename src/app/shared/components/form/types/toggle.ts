/*
 * Draws a field as a switch, bound to the form control, with the label at one side, the switch at
 * the other and the description as helper text.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { FieldType, type FieldTypeConfig, FormlyAttributes } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

@Component({
  selector: 'ax-toggle-type',
  imports: [FormlyAttributes, IonToggle, ReactiveFormsModule],
  template: `
    <ion-toggle justify="space-between" [formControl]="formControl" [formlyAttributes]="field" [helperText]="props.description">
      {{ requiredLabel(props) }}
    </ion-toggle>
  `,
})
export class ToggleTypeComponent extends FieldType<FieldTypeConfig> {
  /**
   * Makes the imported function callable from the template.
   */
  protected readonly requiredLabel = requiredLabel;
}
