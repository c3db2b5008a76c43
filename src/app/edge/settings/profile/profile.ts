import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import todayOutline from 'ionicons-svg/today-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { CATEGORY_ICONS } from '@shared/components/status-single/category-icons';
import { listActiveComponents } from '@shared/edge/factory-categories';
import { VersionPipe } from '@shared/pipe/version.pipe';
import { formatDate } from '@shared/utils/date-utils';
import { followConfig } from '../load-config';
import { ownEdge } from '@shared/open-site/own-edge';
import { SettingsPage } from '../settings-page';
import { ProfileEntry } from './profile-entry';
import { SetupProtocolPanel } from './setup-protocol';

/** What every site has, and nobody has set up. */
const UNLISTED_IDS = [
  ...['_appManager', '_componentManager', '_cycle', '_meta', '_power', '_sum'],
  ...['_predictorManager', '_host', '_evcsSlowPowerIncreaseFilter'],
];

/** What a site is, and what runs on it. */
@Component({
  selector: 'ax-profile',
  imports: [Icon, Panel, ProfileEntry, RouterLink, SettingsPage, SetupProtocolPanel, TranslatePipe, VersionPipe],
  templateUrl: './profile.html',
  styleUrl: './profile.css',
})
export class ProfileComponent {
  private readonly translate = inject(TranslateService);

  protected readonly edge = ownEdge();
  protected readonly environment = environment;
  protected readonly config = followConfig();
  protected readonly categories = computed(() => {
    const config = this.config.value();
    return config ? listActiveComponents(config, [...UNLISTED_IDS], this.translate) : [];
  });
  protected readonly commissioned = computed(() => {
    const date = this.edge.firstSetupProtocol;
    return date && formatDate(date, 'dd.MM.yyyy HH:mm');
  });

  constructor() {
    addIcons({ ...CATEGORY_ICONS, todayOutline });
  }
}
