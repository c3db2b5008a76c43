/*
 * Lets a form field take its value from options that stand in groups, either as one value or as a
 * list of several. On init the value is turned into a list where several may be chosen, the groups
 * are read once from the props, and a group that holds a chosen option is preselected. Later
 * changes by the user pass through `valueChange`, which marks the control and then sets it.
 */
import { Component, type OnInit, signal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { FieldType, type FieldTypeConfig, type FormlyFieldProps, FormlyValidationMessage } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getOptionGroups, type OptionGroup, type OptionGroupConfig } from '../option-groups';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  options?: OptionGroupConfig[];
  isMulti?: boolean;
  missingOptionsText?: string;
}

/** One option or several out of many, which stand in groups: the outputs of all relay boards, for example. */
@Component({
  selector: 'ax-option-group-picker-type',
  imports: [FormlyValidationMessage, IonCheckbox, IonLabel, IonRadio, IonRadioGroup, IonSegment, IonSegmentButton, TranslatePipe],
  templateUrl: './option-group-picker.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--ax-space-2);
    }
    ion-segment {
      display: flex;
      flex-wrap: wrap;
      box-sizing: border-box;
      border-radius: 24px;
    }
    ion-segment-button {
      flex: 1 1 auto;
      max-width: 100%;
    }
    ion-label,
    ion-checkbox::part(label) {
      white-space: normal;
    }
    /* one option that can't be chosen, among others that can */
    :host .box[role='group'] {
      background: var(--ax-card-header);
    }
    :host .checkbox-disabled::part(label) {
      opacity: 0.4;
    }
    h2 {
      padding: var(--ax-space-4) 0;
      font: var(--ax-type-title);
      text-align: center;
    }
  `,
})
export class FormlyOptionGroupPickerComponent extends FieldType<FieldTypeConfig<Props>> implements OnInit {
  protected readonly requiredLabel = requiredLabel;
  /** As they were when the picker came into view. */
  protected optionGroups: OptionGroup[] = [];
  protected readonly shownGroup = signal(0);

  /**
   * A list in both modes, so that callers needn't tell them apart. With `isMulti`, null gives [],
   * 3 gives [3] and [3, 4] stays as it is; without it, 3 gives [3].
   */
  protected get chosen(): unknown[] {
    const { value } = this.formControl;
    return this.props.isMulti ? [value ?? []].flat() : [value];
  }

  ngOnInit(): void {
    // A single or unset value becomes a list before anything is ticked. `setValue` doesn't mark
    // the control as dirty, as the user has changed nothing yet.
    if (this.props.isMulti && !Array.isArray(this.formControl.value)) {
      this.formControl.setValue(this.chosen);
    }
    this.optionGroups = getOptionGroups(this.field, this.props.options);
    const holdsChosen = ({ options }: OptionGroup) => options.some(({ value }) => this.chosen.includes(value));
    // If several groups hold a chosen option, the last of them is shown. Without one,
    // `findLastIndex` gives -1, which `Math.max` turns into 0, the first group.
    this.shownGroup.set(Math.max(0, this.optionGroups.findLastIndex(holdsChosen)));
  }

  /**
   * Marked before the value is set, so that whoever listens to `valueChanges` already finds the
   * control dirty and touched.
   */
  protected valueChange(value: unknown): void {
    this.formControl.markAsDirty();
    this.formControl.markAsTouched();
    this.formControl.setValue(value);
  }

  /**
   * Ticks or unticks: of [1, 2], the value 2 leaves [1], and 3 makes [1, 2, 3]. The array in the
   * control isn't changed, but replaced by a new one.
   */
  protected valueChangeCheckbox(value: unknown): void {
    const index = this.chosen.indexOf(value);
    this.valueChange(index < 0 ? [...this.chosen, value] : this.chosen.toSpliced(index, 1));
  }
}
