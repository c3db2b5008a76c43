/*
 * Shows the apps of one site, sorted into lists, and tells when a system update is available.
 * AppCenter supplies the site and carries the request; its answer lands in `apps`, from which
 * `appLists` is derived whenever the answer or the user's role check gives something new. The
 * update check runs beside this and shares nothing with it but the site, so its failure leaves the
 * lists as they are.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import informationCircleOutline from 'ionicons-svg/information-circle-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { GetApps } from '@shared/jsonrpc/app-manager';
import { ExecuteSystemUpdate } from '@shared/components/system-update/execute-system-update';
import { whileShown } from '@shared/open-site/own-edge';
import { Websocket } from '@shared/connection/websocket';
import { Role } from '@shared/type/role';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { AppCard } from './app-card';
import { AppCenter } from './app-center';
import { sortIntoLists } from './app-lists';

/** The apps that a site has and could have. */
@Component({
  selector: 'ax-app-list',
  imports: [AppCard, Icon, RouterLink, SettingsPage, TranslatePipe],
  providers: [AppCenter],
  templateUrl: './app-list.html',
  styleUrl: './app-list.css',
})
export class AppListPage {
  private readonly center = inject(AppCenter);
  private readonly edge = this.center.edge;

  protected readonly edgeShortName = environment.edgeShortName;
  protected readonly updatePage = ['/device', this.edge.id, 'settings', this.edge.isVersionAtLeast('2021.19.1') ? 'system' : 'system.old'];
  protected readonly isUpdateAvailable = signal(false);

  protected readonly apps = new Loading(() => this.center.worded(this.center.ask(new GetApps.Request()), 'available apps'), {
    isRenewed: true,
  });
  /**
   * While there is no answer, the empty array gives no lists at all. A single app that is
   * incompatible and not installed gives one list to an administrator and none to anybody else.
   */
  protected readonly appLists = computed(() => sortIntoLists(this.apps.value()?.apps ?? [], this.edge.roleIsAtLeast(Role.ADMIN)));

  constructor() {
    addIcons({ informationCircleOutline });
    const websocket = inject(Websocket);
    whileShown(() => {
      const check = new ExecuteSystemUpdate(this.edge, websocket);
      // Once true, it stays true: a later state without `available` doesn't take the notice back.
      check.systemUpdateStateChange = state => this.isUpdateAvailable.update(isKnown => isKnown || !!state.available);
      // A site that can't be updated has no update to tell of.
      check.start().catch(() => undefined);
      // Ends the check that this run has started; the next run makes a new one.
      return () => check.stop();
    });
  }
}
