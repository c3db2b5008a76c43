import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import { filter, takeWhile } from 'rxjs';
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ICONS } from '@shared/components/icon/icons';
import { OfflineComponent } from '@shared/components/offline/offline';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { NATURES } from '@shared/edge/natures';
import { DataService } from '@shared/open-site/data-service';
import { HistoryDataService } from '@shared/open-site/history-data-service';
import { ownEdge, whileShown } from '@shared/open-site/own-edge';
import { PlatFormService } from '../../platform.service';
import { placeTiles } from './history-tiles';

/** What a site did in the chosen period: one tile for each kind of data that it has. */
@Component({
  selector: 'ax-history',
  imports: [Icon, IonContent, IonRefresher, IonRefresherContent, NgComponentOutlet, OfflineComponent, TranslatePipe],
  providers: [HistoryDataService, { provide: DataService, useExisting: HistoryDataService }],
  templateUrl: './history.html',
  styleUrl: './history.css',
})
export class HistoryComponent {
  protected readonly edge = ownEdge();
  protected readonly isWaiting = inject(HistoryDataService).isWaiting;
  protected readonly handleRefresh = PlatFormService.handleRefresh;
  protected readonly monitoringUrl = settings.monitoringUrl;

  /** The tiles stay as they are until the screen is opened again, or somebody comes back to it. */
  protected readonly config = signal<EdgeConfig | null>(null);
  /** A Backend keeps the history of all its sites. An Edge has its own only where it records one. */
  protected readonly isTimedataAvailable = computed(
    () =>
      environment.backend !== 'Ardenix Edge' ||
      this.config()
        ?.getComponentsImplementingNature(NATURES.Timedata)
        .some(({ isEnabled }) => isEnabled),
  );
  protected readonly tiles = computed(() => {
    const config = this.config();
    return config ? placeTiles(this.edge, config.widgets) : [];
  });

  constructor() {
    addIcons({ ...ICONS, informationOutline });
    const present = this.edge.config.pipe(
      filter(config => config?.isValid() ?? false),
      // After another site, the one at hand may be out of date.
      takeWhile(() => !this.edge.hasPresentConfig(), true),
      takeUntilDestroyed(),
    );
    const placeAnew = () => present.subscribe(config => this.config.set(config));
    placeAnew();
    whileShown(() => {
      const waiting = placeAnew();
      return () => waiting.unsubscribe();
    });
  }
}
