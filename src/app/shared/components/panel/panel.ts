import { Component, input, ViewEncapsulation } from '@angular/core';
import { Icon } from '@shared/components/icon/icon';

/**
 * A card to work in: a form, a table, a list. What has the attribute `head` stands at the end of its header band.
 * The styles of what is put inside travel with it, so that no first load carries them.
 */
@Component({
  selector: 'ax-panel',
  imports: [Icon],
  template: `
    <section class="card">
      <header class="card-head">
        @if (icon(); as icon) {
          <ax-icon class="chip" [name]="icon" aria-hidden="true" />
        }
        <h2>
          {{ heading() }}
          @if (note()) {
            <small>{{ note() }}</small>
          }
        </h2>
        <ng-content select="[head]" />
      </header>
      <div class="card-body"><ng-content /></div>
    </section>
  `,
  styleUrl: './panel.css',
  encapsulation: ViewEncapsulation.None,
})
export class Panel {
  readonly heading = input.required<string>();
  readonly note = input<string | null>();
  readonly icon = input<string>();
}
