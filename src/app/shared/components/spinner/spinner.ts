import { Component, computed, inject, input } from '@angular/core';
import { Service } from '@shared/service/service';

/** Covers the place where it stands while the spinner of its name is on. */
@Component({
  selector: 'ax-spinner',
  template: `
    @if (backdrop(); as backdrop) {
      <div class="spinner-cover" [class.transparent]="backdrop === 'transparent'" role="progressbar">
        <span class="spinner" aria-hidden="true"></span>
        <ng-content />
      </div>
    }
  `,
})
export class SpinnerComponent {
  readonly name = input.required<string>();

  private readonly service = inject(Service);
  protected readonly backdrop = computed(() => this.service.spinners().get(this.name()));
}
