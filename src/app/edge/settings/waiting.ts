import { Component, inject, input } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Turns while an answer is awaited: in the place of a page's content or a panel's, or beside a button. */
@Component({
  selector: 'ax-waiting',
  template: '',
  styles: `
    :host {
      display: block;
      flex: none;
      grid-column: 1 / -1;
      margin: 20vh auto;
    }
    :host([place='panel']) {
      margin-block: var(--ax-space-4);
    }
    :host([place='button']) {
      align-self: center;
      width: 28px;
      height: 28px;
      margin: 0;
      border-width: 4px;
    }
  `,
  host: { class: 'spinner', role: 'progressbar', '[attr.place]': 'place()', '[attr.aria-label]': 'label()' },
})
export class Waiting {
  readonly place = input<'page' | 'panel' | 'button'>('page');

  protected readonly label = inject(TranslateService).translate('LOADING_SCREEN.LOADING');
}
