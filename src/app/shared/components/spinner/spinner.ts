import { Component, computed, inject, input } from '@angular/core';
import { Service } from '@shared/service/service';

/** Covers the place where it stands while the spinner of its name is on. */
@Component({
  selector: 'ax-spinner',
  template: `
    @if (isOn()) {
      <div class="spinner-cover" role="progressbar">
        <span class="spinner" aria-hidden="true"></span>
        <ng-content />
      </div>
    }
  `,
})
export class SpinnerComponent {
  readonly name = input.required<string>();

  private readonly service = inject(Service);
  protected readonly isOn = computed(() => this.service.spinners().has(this.name()));
}
