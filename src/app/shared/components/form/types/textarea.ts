/*
 * Draws a field as a text box of several lines, bound to the form control.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FieldType, type FieldTypeConfig, FormlyAttributes } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

/**
 * A given number of `rows` fixes the height; without one the box grows with its text. The wrapper
 * in the styles is made by the kit and not by this template, so only `::ng-deep` reaches it.
 */
@Component({
  selector: 'ax-textarea-type',
  imports: [FormlyAttributes, IonTextarea, ReactiveFormsModule],
  template: `
    <ion-textarea
      labelPlacement="stacked"
      [autoGrow]="!props.rows"
      [rows]="props.rows"
      [formControl]="formControl"
      [formlyAttributes]="field"
      [label]="requiredLabel(props)"
      [placeholder]="props.placeholder"
      [helperText]="props.description"
    />
  `,
  styles: `
    :host ion-textarea[labelPlacement] ::ng-deep .native-wrapper {
      padding-block: var(--ax-space-3);
    }
  `,
})
export class TextareaTypeComponent extends FieldType<FieldTypeConfig> {
  protected readonly requiredLabel = requiredLabel;
}
