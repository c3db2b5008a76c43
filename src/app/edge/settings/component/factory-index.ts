/*
 * Shows the factories by category, narrowed by a search text. The categories are fetched once; the
 * filtered list is derived from them and the query, and the decision to show everything unfolded
 * is derived from that filtered list in turn. Which categories the user has opened is kept apart,
 * by title, so it outlasts a change of the query.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { SearchField } from '@shared/components/search-field/search-field';
import { CATEGORY_ICONS } from '@shared/components/status-single/category-icons';
import { type FactoriesOfCategory, listAvailableFactories } from '@shared/edge/factory-categories';
import { COMPONENT_MANAGER, GetAllComponentFactoriesRequest } from '@shared/jsonrpc/component';
import { Service } from '@shared/service/service';
import { EdgePermission } from '@shared/type/permissions';
import { configOf } from '../load-config';
import { Loading } from '../loading';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { search } from './search';

// So few are all shown at once.
const FEW_FACTORIES = 10;

/** Every kind of component that the site can run. */
@Component({
  selector: 'ax-factory-index',
  imports: [Icon, Panel, RouterLink, SearchField, SettingsPage, TranslatePipe],
  templateUrl: './factory-index.html',
  styleUrl: './factory-index.css',
})
export class FactoryIndex {
  private readonly edge = ownEdge();
  private readonly service = inject(Service);

  protected readonly list = new Loading(() => this.getCategorizedFactories());
  protected readonly query = signal('');
  protected readonly opened = signal<readonly string[]>([]);
  /**
   * Empty while nothing has been loaded. A category without a match is dropped whole, so no
   * heading stands above an empty list.
   */
  protected readonly found = computed(() =>
    (this.list.value() ?? [])
      .map(({ category, factories }) => ({
        category,
        factories: search(factories, this.query(), ({ id, name, description }) => [id, name, description]),
      }))
      .filter(({ factories }) => factories.length > 0),
  );
  /**
   * Counts what the search has left over, across the categories: 12 factories aren't few, but a
   * query that leaves 10 of them makes this true, and 11 would not.
   */
  protected readonly showAllFactories = computed(() => this.found().flatMap(({ factories }) => factories).length <= FEW_FACTORIES);

  constructor() {
    addIcons({ ...CATEGORY_ICONS, chevronDownOutline });
  }

  protected toggle(title: string): void {
    // Makes a new array in either case, because a signal compares by identity and wouldn't tell of
    // a change made within the old one.
    this.opened.update(titles => (titles.includes(title) ? titles.filter(other => other !== title) : [...titles, title]));
  }

  private async getCategorizedFactories(): Promise<FactoriesOfCategory[]> {
    const { websocket, translate } = this.service;
    // Either answer has a "factories" member, so the rest is the same for both. Where the
    // permission speaks of reduced factories, the component manager is asked for them rather than
    // the configuration.
    const { factories } = EdgePermission.hasReducedFactories(this.edge)
      ? await this.edge.askComponent(websocket, COMPONENT_MANAGER, new GetAllComponentFactoriesRequest())
      : await configOf(this.edge, websocket);
    return listAvailableFactories(factories, translate);
  }
}
