import { type AfterViewInit, Component, Directive, inject, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { FieldType, type FieldTypeConfig, FormlyAttributes } from '@ngx-formly/core';
import { requiredLabel } from '../required-label';

/** The kit makes numbers of what is typed into a number input. The form holds it as typed: "1.50" stays "1.50". */
@Directive({ selector: 'ion-input[axKeepText]' })
export class KeepTextDirective implements AfterViewInit {
  readonly control = input.required<FormControl>({ alias: 'axKeepText' });
  private readonly input = inject(IonInput);

  ngAfterViewInit(): void {
    this.input['onChange'] = (text: string) => {
      this.control().markAsDirty();
      this.control().setValue(text, { emitModelToViewChange: false });
    };
  }
}

@Component({
  selector: 'ax-input-type',
  imports: [FormlyAttributes, IonInput, KeepTextDirective, ReactiveFormsModule],
  template: `
    @if (props.type === 'number') {
      <ion-input
        type="number"
        labelPlacement="stacked"
        [formControl]="formControl"
        [axKeepText]="formControl"
        [label]="requiredLabel(props)"
        [placeholder]="props.placeholder"
        [helperText]="props.description"
        [min]="props.min"
      />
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
      />
    }
  `,
})
export class InputTypeComponent extends FieldType<FieldTypeConfig> {
  protected readonly requiredLabel = requiredLabel;
}
