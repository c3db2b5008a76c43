import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import addOutline from 'ionicons-svg/add-outline.svg' with { loader: 'text' };
import analytics from 'ionicons-svg/analytics.svg' with { loader: 'text' };
import arrowForwardOutline from 'ionicons-svg/arrow-forward-outline.svg' with { loader: 'text' };
import constructOutline from 'ionicons-svg/construct-outline.svg' with { loader: 'text' };
import eyeOutline from 'ionicons-svg/eye-outline.svg' with { loader: 'text' };
import globeOutline from 'ionicons-svg/globe-outline.svg' with { loader: 'text' };
import hardwareChipOutline from 'ionicons-svg/hardware-chip-outline.svg' with { loader: 'text' };
import listOutline from 'ionicons-svg/list-outline.svg' with { loader: 'text' };
import notificationsOutline from 'ionicons-svg/notifications-outline.svg' with { loader: 'text' };
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import playOutline from 'ionicons-svg/play-outline.svg' with { loader: 'text' };
import todayOutline from 'ionicons-svg/today-outline.svg' with { loader: 'text' };
import toggleOutline from 'ionicons-svg/toggle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { UserService } from '@shared/service/user.service';
import { Role } from '@shared/type/role';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { menuCardsFor } from './menu-cards';

/** The way to everything that the user may administer on a site. */
@Component({
  selector: 'ax-settings',
  imports: [Icon, RouterLink, SettingsPage, TranslatePipe],
  templateUrl: './settings-menu.html',
  styleUrl: './settings-menu.css',
})
export class SettingsComponent {
  private readonly edge = ownEdge();
  private readonly user = inject(UserService).currentUser;

  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly cards = computed(() => menuCardsFor(this.user(), this.edge));
  protected readonly firstAdminCard = computed(() => this.cards().find(({ role }) => role === Role.ADMIN));

  constructor() {
    addIcons({ addOutline, analytics, arrowForwardOutline, constructOutline, eyeOutline, globeOutline, hardwareChipOutline });
    addIcons({ listOutline, notificationsOutline, personOutline, playOutline, todayOutline, toggleOutline });
  }
}
