/*
 * Draws a checkbox that is tied to its control by hand: the template reads the control's value and
 * disabled state, and the handlers write ticks and the touched state back. The button beside it
 * leaves the value alone and only calls the function given in the props.
 */
import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldType, type FieldTypeConfig, type FormlyFieldProps } from '@ngx-formly/core';

interface Props extends FormlyFieldProps {
  /**
   * Without this the button isn't drawn, even if it has a text and a function.
   */
  buttonAvailable?: boolean;
  buttonText?: string;
  onButtonClick?: () => void;
}

/** An answer, and beside it a button that helps to find it. */
@Component({
  selector: 'ax-checkbox-button-type',
  imports: [IonButton, IonCheckbox],
  template: `
    <ion-checkbox
      labelPlacement="end"
      [checked]="formControl.value === true"
      [disabled]="formControl.disabled"
      (ionChange)="onCheckboxChange($event)"
      (ionBlur)="formControl.markAsTouched()"
    >
      {{ props.label }}
    </ion-checkbox>
    @if (props.buttonAvailable) {
      <ion-button size="small" fill="outline" (click)="onButtonClick()">{{ props.buttonText }}</ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--ax-space-2);
    }
    ion-checkbox {
      width: auto;
    }
  `,
})
export class CheckboxButtonTypeComponent extends FieldType<FieldTypeConfig<Props>> {
  /**
   * setValue alone leaves a control pristine, so the change by the user is marked separately.
   */
  protected onCheckboxChange(event: CustomEvent<{ checked: boolean }>): void {
    this.formControl.setValue(event.detail.checked);
    this.formControl.markAsDirty();
  }

  /**
   * Without a function in the props a press does nothing.
   */
  protected onButtonClick(): void {
    this.props.onButtonClick?.();
  }
}
