/*
 * Serves as a mere link: the tile shows the alias of its component and leads to a route below the
 * current one, made of the component's id and the page that the parent passes in. The drawing of
 * the default icon is registered on construction.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import trendingDownOutline from 'ionicons-svg/trending-down-outline.svg' with { loader: 'text' };
import { AbstractFlatWidget, CARD_COMPONENTS } from '@shared/components/flat/card-components';
import { addIcons } from '@shared/components/icon/icon';

/** The way to the chart of a controller's limits. They have no total that it could show. */
@Component({
  selector: 'ax-limit-tile',
  imports: [CARD_COMPONENTS, RouterLink],
  template: `
    <a
      axFlatWidget
      class="alone"
      [title]="component()?.alias"
      [icon]="{ name: icon(), color: 'normal' }"
      [routerLink]="[componentId(), page()]"
    ></a>
  `,
})
export class LimitTile extends AbstractFlatWidget {
  /**
   * The second segment of the link: for a component ctrl0, 'symmetricpeakshavingchart' leads to
   * ctrl0/symmetricpeakshavingchart.
   */
  readonly page = input.required<string>();
  readonly icon = input('trending-down-outline');

  constructor() {
    super();
    addIcons({ trendingDownOutline });
  }
}
