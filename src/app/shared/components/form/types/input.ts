/*
 * Draws the one-line inputs, with one template for numbers and one for all other kinds of text.
 * Both bind the same form control and show label, placeholder, description and unit alike; they
 * differ in who handles the typing. The style for numbers is worked out once, when the component
 * starts, and both templates take the unit from it.
 */
import { Component, type OnInit } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { FieldType, type FieldTypeConfig, FormlyAttributes } from '@ngx-formly/core';
import { NumberField, type NumberFieldStyle } from '@shared/components/number-field/number-field';
import { numberStyleOf } from '../number-style';
import { requiredLabel } from '../required-label';

/**
 * Numbers go through the axNumber directive, and this branch sets no input type and doesn't call
 * the focus and blur functions of the props. The other branch does both, with 'text' where no type
 * is given. The unit's span is drawn even without a unit; the grid styles apply only when it isn't
 * empty, so it must hold no blanks.
 */
@Component({
  selector: 'ax-input-type',
  imports: [FormlyAttributes, IonInput, NumberField, ReactiveFormsModule],
  template: `
    @if (props.type === 'number') {
      <ion-input
        class="figure"
        labelPlacement="stacked"
        [axNumber]="numberStyle"
        [formControl]="formControl"
        [label]="requiredLabel(props)"
        [placeholder]="props.placeholder"
        [helperText]="props.description"
      >
        <span slot="end">{{ numberStyle.unit }}</span>
      </ion-input>
    } @else {
      <ion-input
        labelPlacement="stacked"
        [type]="$any(props.type) ?? 'text'"
        [formControl]="formControl"
        [formlyAttributes]="field"
        [label]="requiredLabel(props)"
        [placeholder]="props.placeholder"
        [helperText]="props.description"
        (ionFocus)="props.focus?.(field, $event)"
        (ionBlur)="props.blur?.(field, $event)"
      >
        <span slot="end">{{ numberStyle.unit }}</span>
      </ion-input>
    }
  `,
  styles: `
    /* Figures stand at the end, whether their unit follows them or belongs to the field's name. */
    .figure ::ng-deep .native-wrapper {
      text-align: end;
    }
    /* A unit follows its figure, in the same field. */
    ion-input:has(span[slot='end']:not(:empty)) {
      ::ng-deep .input-wrapper {
        display: grid;
        grid-template-columns: minmax(0, 1fr) auto;
      }
      ::ng-deep .input-wrapper::before {
        content: '';
        grid-area: 2 / 1 / auto / -1;
        border-radius: var(--ax-radius-inner);
        background: var(--field);
        box-shadow: var(--frame);
      }
      ::ng-deep .input-control {
        display: contents;
      }
      ::ng-deep .label-text-wrapper {
        grid-area: 1 / 1 / auto / -1;
      }
      ::ng-deep .native-wrapper {
        grid-area: 2 / 1;
        padding-inline-end: 0;
        background: none;
        box-shadow: none;
      }
      ::ng-deep .input-end {
        grid-area: 2 / 2;
        align-self: center;
        padding-inline-end: var(--ax-space-4);
        font-size: 1rem;
      }
    }
  `,
})
export class InputTypeComponent extends FieldType<FieldTypeConfig> implements OnInit {
  protected readonly requiredLabel = requiredLabel;
  /**
   * Starts empty, so that reading the unit gives undefined and not an error.
   */
  protected numberStyle: NumberFieldStyle = {};

  /**
   * The field is an input of the component and isn't set yet in the constructor. This hook runs
   * before the template is first drawn, so the directive gets the finished style from the start.
   */
  ngOnInit(): void {
    this.numberStyle = numberStyleOf(this.field);
  }
}
