/*
 * Stands in front of the client until the tracker reports a login, then lets the tracker navigate
 * on. Ionic's two view hooks keep the isShown signal, and the effect in the constructor combines
 * it with the loading state, so whichever of the two comes last sets off the navigation.
 */
import { Component, effect, inject, signal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import cloudOfflineOutline from 'ionicons-svg/cloud-offline-outline.svg' with { loader: 'text' };
import fileTrayOutline from 'ionicons-svg/file-tray-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { AppStateTracker } from '@shared/connection/app-state-tracker';
import { addIcons, Icon } from '@shared/components/icon/icon';

const LINKS = [
  { name: 'FAQs', address: settings.faqUrl },
  { name: 'Tirvane Status', address: settings.statusPage },
];

/** Stands while the client connects, tells when that takes too long, and leads on as soon as somebody is logged in. */
@Component({
  selector: 'ax-index',
  imports: [IonContent, Icon, TranslatePipe],
  templateUrl: './loading-screen.html',
  styleUrl: './loading-screen.css',
})
export class LoadingScreenComponent {
  protected readonly environment = environment;
  protected readonly settings = settings;
  /**
   * A link without an address in the settings is left out.
   */
  protected readonly links = LINKS.filter(({ address }) => address);
  protected readonly isEdge = environment.backend === 'Ardenix Edge';
  protected readonly tracker = inject(AppStateTracker);
  private readonly isShown = signal(false);

  constructor() {
    addIcons({ cloudOfflineOutline, fileTrayOutline });
    effect(() => {
      // Ionic can keep a page alive after it has been left, so without isShown a later login could
      // navigate from here as well.
      if (this.isShown() && this.tracker.loadingState() === 'authenticated') {
        // Signals read while navigating must not become dependencies, or their changes would run
        // the effect again.
        untracked(() => this.tracker.navigateAfterAuthentication());
      }
    });
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
  }

  ionViewWillLeave(): void {
    this.isShown.set(false);
  }
}
