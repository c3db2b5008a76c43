import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** The client's own drawings by the names under which templates show them. */
const drawings = new Map<string, string>();

/** Registers drawings: `closeOutline` is shown as "close-outline". */
export function addIcons(icons: Readonly<Record<string, string>>): void {
  for (const [name, markup] of Object.entries(icons)) {
    drawings.set(
      name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`),
      markup,
    );
  }
}

/** A sign in the colour of the text around it. Whoever shows one registers it first: else it is there only after some other page. */
@Component({
  selector: 'ax-icon',
  template: '',
  host: { '[attr.name]': 'name()', '[innerHTML]': 'markup()', '[class]': "color() ? 'colored ion-color-' + color() : ''" },
})
export class Icon {
  readonly name = input.required<string>();
  readonly color = input<string>();

  private readonly sanitizer = inject(DomSanitizer);
  protected readonly markup = computed(() => {
    const drawing = drawings.get(this.name());
    if (!drawing) {
      console.error(`ERROR: nobody has registered the icon [${this.name()}]`);
    }
    return this.sanitizer.bypassSecurityTrustHtml(drawing ?? '');
  });
}
