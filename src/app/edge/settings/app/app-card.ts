/*
 * Draws one app as a link to its own page, with a line below on how things stand. Instances come
 * first: an app with at least one shows the installed text, and just an app with none that is
 * unavailable unfolds its reasons. The link carries the id in the path, the name as a query
 * parameter, from which `AppCenter` takes the page title, and the whole app in the navigation
 * state.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import checkmarkCircle from 'ionicons-svg/checkmark-circle.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import type { App } from '@shared/jsonrpc/app-manager';
import { AppCenter } from './app-center';
import { isUnavailable } from './app-lists';
import { AppPicture } from './app-picture';
import { AppReasons } from './app-reasons';

/** An app on the shelf. */
@Component({
  selector: 'ax-app-card',
  imports: [AppPicture, AppReasons, Icon, RouterLink, TranslatePipe],
  template: `
    <a class="tappable" [routerLink]="[...home, 'single', app().appId]" [queryParams]="{ name: app().name }" [state]="{ app: app() }">
      <ax-app-picture aria-hidden="true" [app]="app()" [class.faded]="isUnavailable()" />
      <span class="name">{{ app().shortName || app().name }}</span>
    </a>
    @if (app().instanceIds.length; as count) {
      <p class="installed">
        <ax-icon name="checkmark-circle" aria-hidden="true" />
        {{ (count > 1 ? 'Edge.Config.App.INSTALLED_TIMES' : 'Edge.Config.App.installed') | translate: { count } }}
      </p>
    } @else if (isUnavailable()) {
      <details>
        <summary>{{ 'Edge.Config.App.notAvailable' | translate }}</summary>
        <ax-app-reasons [status]="app().status" />
      </details>
    }
  `,
  styleUrl: './app-card.css',
  host: { class: 'card' },
})
export class AppCard {
  readonly app = input.required<App>();

  /**
   * `AppCenter` isn't provided in root, so a component above this card must provide it.
   */
  protected readonly home = inject(AppCenter).home;
  /**
   * The bare name on the right is the imported function, not this field. The picture fades by it
   * even when the app is installed.
   */
  protected readonly isUnavailable = computed(() => isUnavailable(this.app()));

  constructor() {
    addIcons({ checkmarkCircle });
  }
}
