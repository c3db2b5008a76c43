/*
 * Draws a search input with an icon and reports its text on two outputs, one while typing and one
 * when the entry is finished.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import searchOutline from 'ionicons-svg/search-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/**
 * Both `change` and `search` lead to `committed`, so listeners must bear the same text twice where
 * a browser fires both for one Enter.
 */
@Component({
  selector: 'ax-search-field',
  imports: [Icon, TranslatePipe],
  template: `
    <label class="field">
      <ax-icon name="search-outline" aria-hidden="true" />
      <input
        #search
        type="search"
        enterkeyhint="search"
        [placeholder]="'General.search' | translate"
        [attr.aria-label]="'General.search' | translate"
        (input)="typed.emit(search.value)"
        (change)="committed.emit(search.value)"
        (search)="committed.emit(search.value)"
      />
    </label>
  `,
})
export class SearchField {
  readonly typed = output<string>();
  /** By Enter, by leaving the field, or by its button that empties it. */
  readonly committed = output<string>();

  constructor() {
    addIcons({ searchOutline });
  }
}
