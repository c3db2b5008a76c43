import { Component, computed, inject, input, output, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonToggle } from '@ionic/angular/ion-toggle';
import sendOutline from 'ionicons-svg/send-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { NumberField, type NumberFieldStyle } from '@shared/components/number-field/number-field';
import type { ChannelRecord } from '@shared/jsonrpc/component';
import { Service } from '@shared/service/service';
import { Language } from '@shared/type/language';

/** The line in which a value for a channel is entered: a switch for yes or no, a number, else a text. None if it can only be read. */
@Component({
  selector: 'ax-channel-writer',
  imports: [Icon, IonToggle, NumberField, ReactiveFormsModule],
  templateUrl: './channel-writer.html',
  styleUrl: './channel-writer.css',
})
export class ChannelWriter {
  readonly name = input.required<string>();
  readonly record = input.required<ChannelRecord>();
  /** That of the numbers around it, if it isn't the user's. */
  readonly locale = input<string>();
  /** A number goes as the text of one. */
  readonly sent = output<boolean | string>();

  private readonly service = inject(Service);

  protected readonly isOn = signal(false);
  protected readonly entry = new FormControl<number | string | null>(null);
  protected readonly numberStyle = computed((): NumberFieldStyle => {
    const { type, unit } = this.record();
    return { locale: this.locale() ?? Language.numberLocale(), unit, hasDecimals: /FLOAT|DOUBLE/.test(type), isSigned: true };
  });

  constructor() {
    addIcons({ sendOutline });
  }

  protected send(): void {
    const { type } = this.record();
    const { value, invalid } = this.entry;
    if (type === 'BOOLEAN') {
      this.sent.emit(this.isOn());
    } else if (invalid || (value === null && type !== 'STRING')) {
      this.service.refuse('General.inputNotValid');
    } else {
      this.sent.emit(String(value ?? ''));
    }
  }
}
