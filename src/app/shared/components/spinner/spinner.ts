/*
 * Lays a cover with a turning sign over its surroundings for as long as the shared service holds
 * an entry under its name. It keeps no state of its own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Service } from '@shared/service/service';

/** Covers what it stands in, if that is positioned, while the spinner of its name is on. */
@Component({
  selector: 'ax-spinner',
  imports: [TranslatePipe],
  template: `
    @if (backdrop(); as backdrop) {
      <div class="cover" role="progressbar" [class]="backdrop" [attr.aria-label]="'LOADING_SCREEN.LOADING' | translate">
        <span class="spinner" aria-hidden="true"></span>
      </div>
    }
  `,
  styles: `
    .cover {
      position: absolute;
      inset: 0;
      z-index: 10;
      display: grid;
      place-content: center;
      border-radius: inherit;
    }
    .dark {
      background: rgb(0 0 0 / 80%);
    }
    .dark > .spinner {
      border-color: rgb(255 255 255 / 25%);
      border-right-color: #fff;
    }
  `,
})
export class SpinnerComponent {
  readonly name = input.required<string>();

  private readonly service = inject(Service);
  /**
   * The entry found serves twice: its presence shows the cover, and its value becomes the cover's
   * class, such as `dark`. Without an entry nothing is drawn.
   */
  protected readonly backdrop = computed(() => this.service.spinners().get(this.name()));
}
