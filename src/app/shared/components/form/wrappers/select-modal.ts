/*
 * Takes the options and the present value as inputs, and keeps the selection in a signal of its
 * own, apart from the opener's control.
 */
import { Component, input, linkedSignal } from '@angular/core';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { FieldDialog } from './field-dialog';

export interface ExplainedOption {
  value: unknown;
  label: string;
  description?: string;
}

@Component({
  selector: 'ax-select-modal',
  imports: [FieldDialog, IonRadio, IonRadioGroup],
  templateUrl: './select-modal.html',
  styleUrl: './select-modal.css',
})
export class FormlySelectFieldModalComponent {
  readonly title = input.required<string>();
  readonly options = input.required<ExplainedOption[]>();
  readonly initialSelectedValue = input<unknown>(null);

  /**
   * Follows the input yet stays writable. A plain signal filled here would keep the default null,
   * as inputs aren't set yet during construction.
   */
  protected readonly selectedValue = linkedSignal(() => this.initialSelectedValue());
}
