import { Component, computed, input } from '@angular/core';

/** Separates lines. Given a list and the place in it, it stays away after the last entry. */
@Component({
  selector: 'ax-horizontal-line, ax-flat-widget-horizontal-line, ax-modal-horizontal-line',
  template: `
    @if (isShown()) {
      <hr class="rule" />
    }
  `,
})
export class HorizontalLineComponent {
  readonly components = input<readonly unknown[]>();
  readonly index = input<number>();

  protected readonly isShown = computed(() => {
    const components = this.components();
    return !components || this.index() !== components.length - 1;
  });
}
