import { Component, inject, type OnDestroy } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { ModalController } from '@ionic/angular/modal-controller';
import {
  FieldWrapper,
  type FieldTypeConfig,
  type FormlyFieldConfig,
  type FormlyFieldProps,
  FormlyValidationMessage,
} from '@ngx-formly/core';
import caretDownOutline from 'ionicons-svg/caret-down-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { deepCopy } from '@shared/utils/deep-copy';
import { asShown, numberStyleOf } from '../number-style';
import { getValueOfOptionGroup, type OptionGroupConfig } from '../option-groups';
import { eachField, findField, pathOf } from '../prepare';
import { requiredLabel } from '../required-label';

interface Props extends FormlyFieldProps {
  /** The key of the value that the line shows. */
  pathToDisplayValue?: string;
  displayType?: 'string' | 'number' | 'boolean' | 'optionGroup';
  /** Those of the dialog. For a field with a group they are those of its group. */
  fields?: FormlyFieldConfig[];
}

/** One line in the form; the values behind it are changed in a dialog, and only with its "ok". */
@Component({
  selector: 'ax-safe-input-wrapper',
  imports: [FormlyValidationMessage, Icon, IonCheckbox],
  template: `
    <button
      type="button"
      class="box"
      aria-haspopup="dialog"
      [class.named]="props.displayType !== 'boolean'"
      [class.wrong]="isWrong"
      [disabled]="formControl.disabled"
      [attr.aria-pressed]="props.displayType === 'boolean' ? plainValue === true : null"
      (click)="onSelectItem()"
    >
      <span>
        {{ requiredLabel(props) }}
        @if (props.description) {
          <small>{{ props.description }}</small>
        }
      </span>
      <span class="value">
        @if (props.displayType === 'boolean') {
          <ion-checkbox inert class="switch" [checked]="plainValue === true" />
        } @else {
          {{ getValue() }}
          @if (formControl.enabled) {
            <ax-icon name="caret-down-outline" aria-hidden="true" />
          }
        }
      </span>
    </button>
    @if (showError && formControl.errors) {
      <p class="fault" role="alert"><formly-validation-message [field]="field" /></p>
    }
  `,
  styleUrl: './summary-line.css',
})
export class FormlySafeInputWrapperComponent extends FieldWrapper<FieldTypeConfig<Props>> implements OnDestroy {
  protected readonly requiredLabel = requiredLabel;
  private readonly modals = inject(ModalController);
  private dialog: Promise<HTMLIonModalElement> | null = null;

  constructor() {
    super();
    addIcons({ caretDownOutline });
  }

  protected get plainValue(): unknown {
    const key = this.props.pathToDisplayValue ?? '';
    return Object.hasOwn(this.model ?? {}, key) ? this.model[key] : undefined;
  }

  /** A group without a key has the whole form for its control. */
  protected get isWrong(): boolean {
    const { fieldGroup } = this.field as FormlyFieldConfig;
    return this.showError && (fieldGroup?.some(({ hide, formControl }) => !hide && formControl?.invalid) ?? true);
  }

  ngOnDestroy(): void {
    void this.dialog?.then(dialog => dialog.dismiss());
  }

  /** As the dialog shows it. */
  protected getValue(): unknown {
    const { plainValue } = this;
    const { displayType, fields, pathToDisplayValue = '' } = this.props;
    const shown = findField(fields, String(pathToDisplayValue).split('.'));
    if (displayType === 'optionGroup') {
      const titles = getValueOfOptionGroup(this.field, shown?.props?.options as OptionGroupConfig[], plainValue);
      return titles.replace(/^(, )+$/, '') || plainValue;
    }
    return shown && typeof plainValue === 'number' ? `${asShown(shown, plainValue)}\u00a0${numberStyleOf(shown).unit}` : plainValue;
  }

  protected async onSelectItem(): Promise<void> {
    if (this.dialog) {
      return;
    }
    this.formControl.markAsTouched();
    const given = deepCopy({ ...this.model });
    try {
      const dialog = await (this.dialog = this.openModal());
      const { data } = await dialog.onWillDismiss<Record<string, unknown>>();
      if (data) {
        this.take(data, given);
      }
    } finally {
      this.dialog = null;
    }
  }

  private async openModal(): Promise<HTMLIonModalElement> {
    const { FormlySafeInputModalComponent } = await import('./safe-input-modal');
    const dialog = await this.modals.create({
      component: FormlySafeInputModalComponent,
      componentProps: { title: this.props.label ?? '', fields: deepCopy(this.props.fields ?? []), model: deepCopy({ ...this.model }) },
      cssClass: 'auto-height',
    });
    void dialog.present();
    return dialog;
  }

  /** Only what was changed in the dialog: the rest of the form may have got new values meanwhile. */
  private take(values: Record<string, unknown>, given: Record<string, unknown>): void {
    const field: FormlyFieldConfig = this.field;
    const controls = field.fieldGroup ? this.formControl : this.form;
    const model = recordOf(field);
    for (const [key, value] of Object.entries(values)) {
      if (JSON.stringify(value) !== JSON.stringify(given[key])) {
        model[key] = value;
        controls.get([key])?.patchValue(value as never);
      }
    }
    this.formControl.markAsDirty();
    // The form generator listens only to the fields that it has drawn.
    const changed = eachField([field]).find(({ key, formControl }) => key && formControl);
    this.options.fieldChanges?.next({ field: changed ?? field, type: 'valueChanges', value: changed?.formControl?.value });
    this.options.detectChanges?.(field);
  }
}

/** The record that holds the field's values. That of a group isn't there before its first value; what a list inherits is none. */
function recordOf(field: FormlyFieldConfig): Record<string, unknown> {
  const rootOf = (inner: FormlyFieldConfig): FormlyFieldConfig => (inner.parent ? rootOf(inner.parent) : inner);
  return pathOf(field.fieldGroup ? field : field.parent).reduce(
    (record, name) => (typeof record[name] === 'object' && record[name]) || (record[name] = {}),
    rootOf(field).model,
  );
}
