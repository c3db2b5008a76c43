import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslatePipe } from '@ngx-translate/core';
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

export interface ExplainedOption {
  value: unknown;
  label: string;
  description?: string;
}

@Component({
  selector: 'ax-formly-select-field-modal',
  imports: [IonButton, Icon, IonRadio, IonRadioGroup, TranslatePipe],
  templateUrl: './select-modal.html',
  styleUrl: './select-modal.css',
})
export class FormlySelectFieldModalComponent {
  readonly title = input.required<string>();
  readonly options = input.required<ExplainedOption[]>();
  readonly initialSelectedValue = input<unknown>(null);

  protected readonly selectedValue = linkedSignal(() => this.initialSelectedValue());
  private readonly modals = inject(ModalController);

  constructor() {
    addIcons({ closeOutline });
  }

  protected onSelected(): void {
    void this.modals.dismiss({ selectedValue: this.selectedValue() });
  }

  protected cancel(): void {
    void this.modals.dismiss();
  }
}
