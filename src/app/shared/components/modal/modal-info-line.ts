import { Component, computed, input } from '@angular/core';
import { Icon } from '../icon/icon';

/** An explanation between the lines: one text, or several paragraphs. */
@Component({
  selector: 'ax-modal-info-line',
  imports: [Icon],
  template: `
    <div class="info-line">
      @if (icon(); as icon) {
        <ax-icon [name]="icon.name" [color]="icon.color" aria-hidden="true" />
      }
      <div>
        @for (text of texts(); track text) {
          <p>{{ text }}</p>
        }
      </div>
    </div>
  `,
})
export class ModalInfoLineComponent {
  readonly info = input.required<string | readonly string[]>();
  readonly icon = input<{ readonly name: string; readonly color?: string }>();

  protected readonly texts = computed(() => [this.info()].flat());
}
