import { Component, type OnInit } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { FieldWrapper, type FieldTypeConfig, type FormlyFieldProps } from '@ngx-formly/core';
import { ModalComponent } from '@shared/components/modal/modal';
import { SettingsForm } from '@shared/components/modal/settings-form';
import { type ViewLine, ViewLinesComponent } from '@shared/components/modal/view-lines';

interface Props extends FormlyFieldProps {
  options?: { lines: ViewLine[] }[];
  /** Gets the whole form. It marks that as pristine when the changes are written. */
  onSubmit?: (form: FormGroup) => unknown;
}

/** A popup whose lines are told as data: all that its form shows. */
@Component({
  selector: 'ax-field-modal-wrapper',
  imports: [ModalComponent, ViewLinesComponent],
  template: `
    @defer (on immediate) {
      <ax-modal [title]="title" [settings]="settings" [apply]="onSubmit">
        @for (option of props.options; track $index) {
          <ax-view-lines [lines]="option.lines" [settings]="settings" />
        }
      </ax-modal>
    }
  `,
  // The button stands below the lines wherever the form is.
  styles: `
    :host {
      position: relative;
      display: flex;
    }
  `,
})
export class FormlyFieldModalComponent extends FieldWrapper<FieldTypeConfig<Props>> implements OnInit {
  protected settings!: SettingsForm;

  protected get title(): string {
    return String(this.props.attributes?.['title'] ?? '');
  }

  ngOnInit(): void {
    this.settings = new SettingsForm(this.form as FormGroup);
  }

  protected readonly onSubmit = async (): Promise<void> => {
    await this.props.onSubmit?.(this.form as FormGroup);
    if (this.form.pristine) {
      this.settings.takeOver(this.form.getRawValue());
    }
  };
}
