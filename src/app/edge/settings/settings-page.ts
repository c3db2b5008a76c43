import { booleanAttribute, Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '@environments/environment';
import { OfflineComponent } from '@shared/components/offline/offline';
import { ownEdge } from '@shared/open-site/own-edge';
import type { Loading } from './loading';
import { LoadingFailure } from './loading-failure';
import { Waiting } from './waiting';

/** The frame of every settings screen: one column of panels, and what stands there while it loads, when that fails, and offline. */
@Component({
  selector: 'ax-settings-page',
  imports: [IonContent, LoadingFailure, OfflineComponent, TranslatePipe, Waiting],
  templateUrl: './settings-page.html',
  styleUrl: './settings-page.css',
})
export class SettingsPage {
  /** Narrow for forms and lists, wide for tables. */
  readonly width = input<'narrow' | 'normal' | 'wide'>('narrow');
  readonly loading = input<Loading<unknown>>();
  /** For pages that don't need the site, or that tell of its absence themselves. */
  readonly worksOffline = input(false, { transform: booleanAttribute });

  protected readonly edge = ownEdge();
  protected readonly names = { edgeShortName: environment.edgeShortName };
  protected readonly isEmpty = computed(() => !!this.loading() && this.loading()?.value() === undefined);
  protected readonly missesSite = computed(() => !this.worksOffline() && !this.edge.isOnline);
}
