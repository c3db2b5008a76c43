import { Component, computed, input } from '@angular/core';
import { qrModules } from './qr-modules';

// The clear space that readers need around the code.
const MARGIN = 4;

/** A text for the camera of a phone. */
@Component({
  selector: 'ax-qr-code',
  template: `
    @if (modules(); as modules) {
      <svg role="img" [attr.aria-label]="text()" [attr.viewBox]="viewBox()"><path [attr.d]="path()" /></svg>
    }
  `,
  styles: `
    svg {
      display: block;
      width: 100%;
      border-radius: var(--ax-radius-chip);
      background: #ffffff;
    }
  `,
})
export class QrCode {
  readonly text = input.required<string>();

  protected readonly modules = computed(() => qrModules(this.text()));
  protected readonly viewBox = computed(() => {
    const width = (this.modules()?.length ?? 0) + 2 * MARGIN;
    return `${-MARGIN} ${-MARGIN} ${width} ${width}`;
  });
  protected readonly path = computed(() =>
    (this.modules() ?? []).flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : ''))).join(''),
  );
}
