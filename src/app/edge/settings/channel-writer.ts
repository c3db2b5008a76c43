import { Component, input, output, signal } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import sendOutline from 'ionicons-svg/send-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { ChannelRecord } from '@shared/jsonrpc/component';

/** The line in which a value for a channel is entered: a switch for yes or no, else a text as it is typed. None if it can only be read. */
@Component({
  selector: 'ax-channel-writer',
  imports: [Icon, IonToggle],
  template: `
    @if (record().accessMode === 'RW' || record().accessMode === 'WO') {
      @let isSwitch = record().type === 'BOOLEAN';
      @let label = name() + ': ' + record().id;
      <form class="line" (submit)="$event.preventDefault(); sent.emit(isSwitch ? isOn() : text())">
        <span>{{ name() }}</span>
        @if (isSwitch) {
          <ion-toggle (ionChange)="isOn.set($event.detail.checked)">
            <span class="unseen">{{ label }}</span>
          </ion-toggle>
        } @else {
          <input #field placeholder="value" autocomplete="off" [attr.aria-label]="label" (input)="text.set(field.value)" />
        }
        <button type="submit" class="icon-button" [attr.aria-label]="label"><ax-icon name="send-outline" aria-hidden="true" /></button>
      </form>
    }
  `,
  styleUrl: './channel-writer.css',
})
export class ChannelWriter {
  readonly name = input.required<string>();
  readonly record = input.required<ChannelRecord>();
  readonly sent = output<boolean | string>();

  protected readonly isOn = signal(false);
  protected readonly text = signal('');

  constructor() {
    addIcons({ sendOutline });
  }
}
