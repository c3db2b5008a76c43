import { Component, computed, effect, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import type { EdgeComponent } from '@shared/edge/edge-config';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import { assertIsDefined } from '@shared/utils/assertion-utils';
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
  readonly accepted = output();

  private readonly mode = new FormControl<unknown>(null);
  protected readonly group = new FormGroup({ mode: this.mode });
  private readonly stored = computed(() => this.component()?.properties['mode']);
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private isClosed = false;

  constructor() {
    effect(() => this.showStored());
    this.mode.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe({ next: mode => void this.write(mode), complete: () => (this.isClosed = true) });
  }

  private async write(mode: unknown): Promise<void> {
    const edge = this.service.currentEdge();
    const component = this.component();
    assertIsDefined(edge);
    assertIsDefined(component);
    if (!(await this.changes.report(edge.changeProperties(this.service.websocket, component.id, [{ name: 'mode', value: mode }])))) {
      this.showStored();
    } else if (!this.isClosed) {
      this.accepted.emit();
    }
  }

  private showStored(): void {
    this.mode.setValue(this.stored(), { emitEvent: false });
  }
}
