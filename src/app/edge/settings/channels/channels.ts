/*
 * Lets the user pick channels from the site's components and watch their values. ChannelSelection
 * holds the chosen addresses and the loaded records; the cards and the watched values are computed
 * from it. On opening, the selection is restored from the query parameter "save", or else from
 * local storage. Adding or removing a channel rewrites that parameter, while local storage changes
 * only when the user saves.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import alertCircle from 'ionicons-svg/alert-circle.svg' with { loader: 'text' };
import todayOutline from 'ionicons-svg/today-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { Panel } from '@shared/components/panel/panel';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { watchChannels } from '@shared/open-site/follow';
import { beat } from '@shared/open-site/beat';
import { isPageShown, ownEdge, pageEffect } from '@shared/open-site/own-edge';
import { PageChannels } from '@shared/open-site/page-channels';
import { ChangeReporter } from '@shared/service/change-reporter';
import { Service } from '@shared/service/service';
import type { ChannelAddress } from '@shared/type/channel-address';
import { PersistencePriority } from '@shared/type/persistence-priority';
import { componentOf, configOf } from '../load-config';
import { Loading } from '../loading';
import { SettingsPage } from '../settings-page';
import { ChannelAdder } from './channel-adder';
import { ChannelRow } from './channel-row';
import { ChannelSelection } from './channel-selection';
import { Choice } from './choice';
import { channelsOfQuery, storeChannels, storedChannels } from './saved-channels';

/** Any channel of any component, live. The selection stands in the address, so that it can be passed on. */
@Component({
  selector: 'ax-channels',
  imports: [ChannelAdder, ChannelRow, Choice, Icon, IonButton, Panel, SettingsPage, TranslatePipe],
  providers: [PageChannels],
  templateUrl: './channels.html',
  styleUrl: './channels.css',
})
export class ChannelsComponent {
  private readonly edge = ownEdge();
  private readonly isShown = isPageShown();
  private readonly service = inject(Service);
  private readonly changes = inject(ChangeReporter);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);

  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly selection = new ChannelSelection(async componentId =>
    this.edge.getChannels(this.service.websocket, componentOf(await configOf(this.edge, this.service.websocket), componentId).id),
  );
  /**
   * The saved channels are awaited before the components are returned, so the page's data is ready
   * only after they were loaded or given up. loadSavedChannels handles its own failures, so a bad
   * selection doesn't keep the page from loading; a missing configuration does.
   */
  protected readonly site = new Loading(async () => {
    const config = await configOf(this.edge, this.service.websocket);
    await this.loadSavedChannels(config);
    // Only the first such controller counts. If there is none, or it has no priority set, the
    // default applies.
    const [backend] = config.getComponentsByFactory('Controller.Api.Backend');
    return {
      components: Object.values(config.components).map(({ id, alias }) => ({ value: id, label: `${id} (${alias})` })),
      persistencePriority: backend?.properties['persistencePriority'] ?? PersistencePriority.DEFAULT_GLOBAL_PRIORITY,
    };
  });
  protected readonly componentId = signal('');
  protected readonly isComponentMissing = signal(false);
  /**
   * One card per component, both levels in text order, so "meter10" stands before "meter2".
   * Sorting the channels first is enough, as filter keeps their order: b/X, a/Y, a/B become a with
   * B and Y, then b with X. toSorted works on a copy and leaves the order in the signal, and so in
   * the address, as it is.
   */
  protected readonly cards = computed(() => {
    const addresses = this.selection.addresses().toSorted((a, b) => (a.channelId < b.channelId ? -1 : 1));
    const componentIds = [...new Set(addresses.map(({ componentId }) => componentId))].sort();
    return componentIds.map(id => ({ id, addresses: addresses.filter(({ componentId }) => componentId === id) }));
  });

  /**
   * Channels whose record isn't known yet are left out like the write-only ones, and join once
   * their component's records arrive.
   */
  protected readonly values = watchChannels(() => this.selection.readable().map(String));

  constructor() {
    addIcons({ alertCircle, todayOutline });
    const beats = beat();
    // The call to beats is there to make the effect run again. Each run drops the remembered
    // loads, so the next request for a component's channels asks the site anew, also after a
    // failure. Records already stored stay.
    pageEffect(() => {
      beats();
      this.selection.forgetQuestions();
    });
  }

  /**
   * The component is set first, so the channel list can show that it is loading. If the load
   * fails, ChannelSelection still stores the former records or an empty map, which ends the
   * waiting.
   */
  protected onSelectedComponentChanged(componentId: string): void {
    this.componentId.set(componentId);
    this.selection
      .loadChannelsAndStore(componentId)
      .catch(failure => this.changes.tellFailure(failure, reason => `Unable to load channels for ${componentId}: ${reason}`));
  }

  /**
   * add puts the address into the selection before its first await, so the URL written right after
   * already contains it, although the site hasn't confirmed the channel.
   */
  protected subscribeChannel(address: ChannelAddress): void {
    void this.selection.add(address);
    this.saveChannelsInUrl();
  }

  protected unsubscribeChannel(address: ChannelAddress): void {
    this.selection.remove(address);
    this.saveChannelsInUrl();
  }

  protected saveChannelsInLocalStorage(): void {
    storeChannels(this.edge.id, this.selection.addresses());
    void this.service.toast('Successfully saved subscribed channels', 'success');
  }

  /** In place of the former address: the back button leaves the page, and doesn't undo channel by channel. */
  private saveChannelsInUrl(): void {
    // An empty selection gives null instead of an empty text, which makes the router drop the
    // parameter.
    const save = this.selection.addresses().join(',') || null;
    // Can only clear the notice, never raise it: it goes with the first channel that is selected,
    // and removing the last one doesn't bring it back.
    this.isComponentMissing.update(isMissing => isMissing && !save);
    void this.router.navigate([], { relativeTo: this.route, queryParams: { save }, replaceUrl: true });
  }

  /**
   * Reads the address once, from the snapshot, so the page's own changes to it don't start another
   * load. A selection in the address wins over the stored one.
   */
  private async loadSavedChannels(config: EdgeConfig): Promise<void> {
    const save = this.route.snapshot.queryParamMap.get('save');
    const source = save ? 'url' : 'session';
    try {
      const addresses = save ? channelsOfQuery(save) : storedChannels(this.edge.id);
      // One known component is enough to go on; a link that matches none is given up before any
      // channel is asked for.
      if (save && !addresses.some(({ componentId }) => config.getComponent(componentId))) {
        this.giveUp();
        void this.service.toast('No component matches this edges components', 'danger');
      } else if (addresses.length > 0) {
        await this.selection.addAll(addresses);
        // A late answer must not fetch the user back.
        if (this.isShown() && !this.router.currentNavigation()) {
          this.saveChannelsInUrl();
          void this.service.toast(`Successfully loaded saved channels from ${source}`, 'success');
        }
      }
    } catch (failure) {
      // addAll waits for every channel but fails if one does, and then the whole selection is
      // emptied. Neither the address nor local storage is touched, so the saved selection is still
      // there for another try.
      this.giveUp();
      this.changes.tellFailure(failure, reason => `Some channels may not have been loaded from ${source}: ${reason}`);
    }
  }

  private giveUp(): void {
    this.selection.addresses.set([]);
    this.isComponentMissing.set(true);
  }
}
