/*
 * Shows steps to tick off, and keeps the answer as an array of booleans in which each index
 * belongs to the step at the same index. The array is created at the start if there is none, and
 * the other methods rely on it being there.
 */
import { Component, type OnInit } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { FieldType, type FieldTypeConfig, type FormlyFieldProps } from '@ngx-formly/core';
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import { FormattedText } from '@shared/components/marked-text/formatted-text';
import { addIcons, Icon } from '@shared/components/icon/icon';

interface Step {
  label: string;
  /** With simple markup. */
  description?: string;
  /** Pictures that show what to do. */
  url?: string[];
}

interface Props extends FormlyFieldProps {
  steps?: Step[];
}

/** A checklist. What is done folds up. */
@Component({
  selector: 'ax-multi-step-type',
  imports: [FormattedText, IonCheckbox, Icon],
  templateUrl: './multi-step.html',
  styleUrls: ['../how.css', './multi-step.css'],
})
export class FormlyFieldMultiStepComponent extends FieldType<FieldTypeConfig<Props>> implements OnInit {
  constructor() {
    super();
    addIcons({ informationOutline });
  }

  protected get steps(): Step[] {
    return this.props.steps ?? [];
  }

  /**
   * An answer that already is an array is kept as it is. With three steps and no answer the value
   * becomes [false, false, false].
   */
  ngOnInit(): void {
    if (!Array.isArray(this.formControl.value)) {
      this.formControl.setValue(this.steps.map(() => false));
    }
  }

  /**
   * Writing into the array tells nobody, so setValue must follow for the form to hear of it.
   */
  protected onCheckboxChange(event: CustomEvent<{ checked: boolean }>, index: number): void {
    const ticked: boolean[] = this.formControl.value;
    ticked[index] = event.detail.checked;
    this.formControl.setValue(ticked);
    this.formControl.markAsDirty();
  }

  /**
   * A step without an entry counts as not done.
   */
  protected showContent(index: number): boolean {
    return !this.props.disabled && !this.formControl.value[index];
  }

  /**
   * Looks for an open step, so [true, false] isn't finished while an empty list is.
   */
  protected isAllTrue(): boolean {
    return !this.formControl.value.includes(false);
  }
}
