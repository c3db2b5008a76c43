/*
 * Draws a field with a number as a slider, bound to the form control, and its description as a
 * note below.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonRange } from '@ionic/angular/ion-range';
import { FieldType, type FieldTypeConfig } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

/**
 * Without limits in the props it runs from 0 to 100 in steps of 1. `??` replaces only null and
 * undefined, so a `max` of 0 is kept.
 */
@Component({
  selector: 'ax-slider-type',
  imports: [IonRange, ReactiveFormsModule],
  template: `
    <ion-range
      labelPlacement="stacked"
      [pin]="true"
      [formControl]="formControl"
      [label]="requiredLabel(props)"
      [min]="props.min ?? 0"
      [max]="props.max ?? 100"
      [step]="props.step ?? 1"
    />
    @if (props.description) {
      <p class="note">{{ props.description }}</p>
    }
  `,
  styles: `
    .note {
      padding-bottom: var(--ax-space-2);
    }
  `,
})
export class SliderTypeComponent extends FieldType<FieldTypeConfig> {
  protected readonly requiredLabel = requiredLabel;
}
