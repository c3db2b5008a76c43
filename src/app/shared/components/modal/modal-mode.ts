/*
 * Keeps a form of one control in step with a component's mode and sends each choice at once.
 * InstantSetting brings the stored mode into the control, and valueChanges carries a choice out to
 * it.
 */
import { Component, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { InstantSetting } from './instant-setting';
import { type ChoiceButton, ModalButtonsComponent } from './modal-buttons';

/** Shows the mode that a component has stored, and writes another one as soon as it is chosen. */
@Component({
  selector: 'ax-modal-mode',
  imports: [ModalButtonsComponent],
  template: `<ax-modal-buttons [formGroup]="group" controlName="mode" [buttons]="buttons()" />`,
})
export class ModalModeComponent {
  readonly component = input.required<EdgeComponent | undefined>();
  readonly buttons = input.required<readonly ChoiceButton[]>();

  private readonly mode = new FormControl<unknown>(null);
  protected readonly group = new FormGroup({ mode: this.mode });

  constructor() {
    // Needs the constructor's injection context. The input is read in a function, as a required
    // input has no value yet.
    const setting = new InstantSetting(this.mode, () => this.component()?.properties['mode']);
    // Showing the stored mode doesn't emit, so it is not written back.
    this.mode.valueChanges.pipe(takeUntilDestroyed()).subscribe(value => void setting.write(this.component(), [{ name: 'mode', value }]));
  }
}
