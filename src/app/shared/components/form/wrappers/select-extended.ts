/*
 * Shows the control's value on a button and lets it be changed in a popup. A click loads the
 * popup's code, opens it with the options and the present value, and waits until it has closed.
 * Only then is the control written, and cancelling leaves it as it was.
 */
import { Component, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { FieldWrapper, type FieldTypeConfig, type FormlyFieldProps } from '@ngx-formly/core';
import caretDownOutline from 'ionicons-svg/caret-down-outline.svg' with { loader: 'text' };
import { requiredLabel } from '../required-label';
import type { ExplainedOption } from './select-modal';
import { addIcons, Icon } from '@shared/components/icon/icon';

interface Props extends FormlyFieldProps {
  options?: ExplainedOption[];
}

/** A choice whose options need explaining: they open in a popup. */
@Component({
  selector: 'ax-select-extended-wrapper',
  imports: [Icon],
  template: `
    <button type="button" class="box named" [disabled]="formControl.disabled" (click)="onSelectItem()">
      <span>
        {{ requiredLabel(props) }}
        @if (props.description) {
          <small>{{ props.description }}</small>
        }
      </span>
      <span class="value"
        >{{ formControl.value }}
        @if (formControl.enabled) {
          <ax-icon name="caret-down-outline" aria-hidden="true" />
        }
      </span>
    </button>
  `,
  styleUrl: './summary-line.css',
})
export class FormlySelectFieldExtendedWrapperComponent extends FieldWrapper<FieldTypeConfig<Props>> {
  protected readonly requiredLabel = requiredLabel;
  private readonly modals = inject(ModalController);

  constructor() {
    super();
    addIcons({ caretDownOutline });
  }

  protected onSelectItem(): void {
    void this.openModal();
  }

  protected async openModal(): Promise<void> {
    // Loaded on demand. The import of `ExplainedOption` at the top is type-only and so doesn't
    // pull the popup in early.
    const { FormlySelectFieldModalComponent } = await import('./select-modal');
    const modal = await this.modals.create({
      component: FormlySelectFieldModalComponent,
      componentProps: { title: this.props.label, options: this.props.options, initialSelectedValue: this.formControl.value },
    });
    await modal.present();
    // `present()` resolves once the popup is open, this one once it has closed.
    const { data } = await modal.onDidDismiss<{ selectedValue: unknown }>();
    // The loose comparison covers both a cancelled popup, where `data` is undefined, and an OK
    // with nothing selected. Values such as 0, false or '' pass and are written.
    if (data?.selectedValue != null) {
      this.formControl.setValue(data.selectedValue);
      // Also happens when the same value was confirmed again.
      this.formControl.markAsDirty();
    }
  }
}
