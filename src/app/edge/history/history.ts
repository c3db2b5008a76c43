import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import informationOutline from 'ionicons-svg/information-outline.svg' with { loader: 'text' };
import { filter, take } from 'rxjs';
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { ICONS } from '@shared/components/icon/icons';
import { OfflineComponent } from '@shared/components/offline/offline';
import { NATURES } from '@shared/edge/natures';
import { DataService } from '@shared/open-site/data-service';
import { HistoryDataService } from '@shared/open-site/history-data-service';
import { ownEdge } from '@shared/open-site/own-edge';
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

  /** The first one: the tiles stay as they are until the screen is opened again. */
  protected readonly config = toSignal(
    this.edge.config.pipe(
      filter(config => config?.isValid() ?? false),
      take(1),
    ),
  );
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
  }
}
