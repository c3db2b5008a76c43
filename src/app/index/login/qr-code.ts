/*
 * Draws a text as a QR code in SVG. Computed signals lead from the text to its matrix of modules,
 * and from there to the view box and to a single path with a unit square for each dark module.
 */
import { Component, computed, input } from '@angular/core';
import { encode } from 'uqr';

// The clear space that readers need around the code.
const MARGIN = 4;

/** A text for the camera of a phone. */
@Component({
  selector: 'ax-qr-code',
  template: ` <svg role="img" [attr.aria-label]="text()" [attr.viewBox]="viewBox()"><path [attr.d]="path()" /></svg> `,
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

  protected readonly modules = computed(() => encode(this.text(), { border: 0 }).data);
  /**
   * The margin lies at negative coordinates, so the path can start at 0: 21 modules give "-4 -4 29
   * 29".
   */
  protected readonly viewBox = computed(() => {
    const width = this.modules().length + 2 * MARGIN;
    return `${-MARGIN} ${-MARGIN} ${width} ${width}`;
  });
  /**
   * A dark module in column 2 of row 0 becomes "M2 0h1v1h-1z".
   */
  protected readonly path = computed(() =>
    this.modules()
      .flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
      .join(''),
  );
}
