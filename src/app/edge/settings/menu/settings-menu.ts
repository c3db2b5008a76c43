/*
 * Works out which cards the menu of the open site shows. The edge is taken once, when the
 * component is built, while the user is a signal: when it changes, the cards are filtered anew,
 * and the first admin card is derived from them again.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { UserService } from '@shared/service/user.service';
import { Role } from '@shared/type/role';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { MENU_ICONS, menuCardsFor } from './menu-cards';

/** The way to everything that the user may administer on a site. */
@Component({
  selector: 'ax-settings-menu',
  imports: [Icon, RouterLink, SettingsPage, TranslatePipe],
  templateUrl: './settings-menu.html',
  styleUrl: './settings-menu.css',
})
export class SettingsComponent {
  private readonly edge = ownEdge();
  private readonly user = inject(UserService).currentUser;

  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly cards = computed(() => menuCardsFor(this.user(), this.edge));
  /**
   * Undefined if the user is offered no admin card. It marks the start of the admin group only
   * because those cards come last in the table.
   */
  protected readonly firstAdminCard = computed(() => this.cards().find(({ role }) => role === Role.ADMIN));

  constructor() {
    // The whole map is registered, not just the icons of the cards offered now, since a change of
    // user can bring further cards later.
    addIcons({ arrowForwardOutline, personOutline, ...MENU_ICONS });
  }
}
