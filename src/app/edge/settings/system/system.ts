/*
 * Builds the settings page for a site's own software: the restart part, the update panel and the
 * changelog, one below the other in a common frame. The site comes from ownEdge() and is handed to
 * the update component, while the current user decides whether the restart part is built at all.
 * Once built, that part reports through a view query whether it is restarting, and the template
 * passes this on to the update panel, so the two siblings are tied together only here.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import cloudDownloadOutline from 'ionicons-svg/cloud-download-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { ChangelogComponent } from '@shared/components/changelog/changelog';
import { addIcons } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import { AxSystemUpdateComponent } from '@shared/components/system-update/system-update';
import { ownEdge } from '@shared/open-site/own-edge';
import { UserService } from '@shared/service/user.service';
import { UserPermission } from '@shared/type/permissions';
import { SettingsPage } from '../settings-page';
import { MaintenanceComponent } from './maintenance';

/** A site's own software: its restart, its update, and what each release has brought. */
@Component({
  selector: 'ax-system',
  imports: [AxSystemUpdateComponent, ChangelogComponent, MaintenanceComponent, Panel, SettingsPage, TranslatePipe],
  template: `
    <ax-settings-page worksOffline>
      @if (canSeeSystemRestart()) {
        <ax-maintenance />
      }
      @let title = 'Edge.Index.SYSTEMUPDATE' | translate;
      <ax-panel icon="cloud-download-outline" [heading]="hasBackend ? title + ' ' + ('General.FOR' | translate) + ' ' + edge.id : title">
        <ax-system-update [edge]="edge" [isRestarting]="!!maintenance()?.isRestarting()" />
      </ax-panel>
      <ax-changelog />
    </ax-settings-page>
  `,
})
export class SystemComponent {
  protected readonly edge = ownEdge();
  protected readonly hasBackend = environment.backend === 'Ardenix Backend';
  private readonly user = inject(UserService).currentUser;
  /**
   * Reads the user signal within the computed, so the restart part comes or goes when the current
   * user changes.
   */
  protected readonly canSeeSystemRestart = computed(() => UserPermission.isAllowedToSeeSystemRestart(this.user(), this.edge));

  /**
   * Undefined as long as the restart part isn't rendered; the template's "?." and "!!" turn that
   * into a plain false for the update panel.
   */
  protected readonly maintenance = viewChild(MaintenanceComponent);

  constructor() {
    addIcons({ cloudDownloadOutline });
  }
}
