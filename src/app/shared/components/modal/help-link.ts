/*
 * Draws a labelled link that opens in a new tab. Its address comes from inDocsLanguage and is
 * worked out again when the link input changes; while that gives nothing truthy, the label is left
 * out too.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Service } from '@shared/service/service';
import { inDocsLanguage } from './help-button';

/** A link to the documentation inside a text. */
@Component({
  selector: 'ax-help-link',
  template: `
    @if (address(); as address) {
      <a [href]="address" target="_blank" rel="noopener">{{ label() }}</a>
    }
  `,
})
export class HelpLinkComponent {
  readonly label = input.required<string>();
  readonly link = input('');

  private readonly service = inject(Service);
  protected readonly address = computed(() => inDocsLanguage(this.link(), this.service));
}
