import { Component, computed, input } from '@angular/core';
import { translate } from '@ngx-translate/core';

/** One of the client's own texts that carry markup. Values put into it are text, whatever they hold. */
@Component({
  selector: 'ax-marked-text',
  template: `<span [innerHTML]="text()"></span>`,
})
export class MarkedText {
  readonly key = input.required<string>();
  readonly params = input<Record<string, unknown>>({});

  private readonly translated = translate(
    () => this.key(),
    () => Object.fromEntries(Object.entries(this.params()).map(([name, value]) => [name, escapeMarkup(String(value))])),
  );
  /** A link whose address the deployment doesn't know is left as plain words. */
  protected readonly text = computed(() => String(this.translated()).replace(/<a href=""[^>]*>(.*?)<\/a>/g, '$1'));
}

function escapeMarkup(text: string): string {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}
