import { Component, computed, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import closeOutline from 'ionicons-svg/close-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';
import { openSiteName } from '@shared/components/footer/open-site-name';
import { OfflineComponent } from '@shared/components/offline/offline';
import { PickDateComponent } from '@shared/components/pickdate/pickdate';
import { ownEdge } from '@shared/open-site/own-edge';
import type { PeriodString } from '@shared/type/period';

/**
 * The frame of a chart page: title, way back, period, and the content once the site's configuration is there.
 * An `ax-chart-options` in it goes to the head, an `ax-footer-subnavigation` to the foot.
 */
@Component({
  selector: 'ax-chart',
  imports: [Icon, IonContent, OfflineComponent, PickDateComponent, RouterLink, TranslatePipe],
  templateUrl: './chart-page-frame.html',
  styleUrl: './chart-page-frame.css',
  host: { '[attr.title]': 'null' },
})
export class ChartPageFrame {
  readonly title = input<string | undefined>('');
  /** The kinds of period to choose from; by itself all. */
  readonly historyPeriods = input<PeriodString[]>([]);
  /** The address names a component that the site doesn't have, or that has no such chart. */
  readonly isUnknown = input(false);

  protected readonly edge = ownEdge();
  private readonly config = toSignal(this.edge.config);
  protected readonly isConfigured = computed(() => this.config()?.isValid());
  protected readonly isMissing = computed(() => this.isConfigured() && this.isUnknown());

  /** These pages have no place for it at their foot. */
  protected readonly siteName = openSiteName(this.edge);

  constructor() {
    addIcons({ closeOutline });
  }
}
