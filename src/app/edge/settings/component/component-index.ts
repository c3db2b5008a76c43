/*
 * Lists the site's components by category and narrows the list as the user searches. The
 * configuration and the query are both signals, so a change of either computes the list again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { SearchField } from '@shared/components/search-field/search-field';
import { CATEGORY_ICONS } from '@shared/components/status-single/category-icons';
import { listActiveComponents } from '@shared/edge/factory-categories';
import { followConfig } from '../load-config';
import { SettingsPage } from '../settings-page';
import { search } from './search';

/** Every component that is configured on the site. */
@Component({
  selector: 'ax-component-index',
  imports: [Panel, RouterLink, SearchField, SettingsPage, TranslatePipe],
  templateUrl: './component-index.html',
})
export class ComponentIndex {
  private readonly translate = inject(TranslateService);

  protected readonly config = followConfig();
  protected readonly query = signal('');
  /**
   * The search runs within each category, over id, alias and factory id, and a category without a
   * hit is dropped together with its heading. Before the configuration has arrived the result is
   * an empty list, the same as when nothing matches; config tells the two apart.
   */
  protected readonly found = computed(() => {
    const config = this.config.value();
    return (config ? listActiveComponents(config, [], this.translate) : [])
      .map(({ category, components }) => ({
        category,
        components: search(components, this.query(), ({ id, alias, factoryId }) => [id, alias, factoryId]),
      }))
      .filter(({ components }) => components.length > 0);
  });

  constructor() {
    addIcons(CATEGORY_ICONS);
  }
}
