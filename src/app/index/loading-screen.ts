import { Component, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { AppStateTracker } from '../shared/service/app-state-tracker';

@Component({
  selector: 'ax-index',
  imports: [IonContent, TranslatePipe],
  template: `<ion-content
    ><div class="page">
      <p>{{ (tracker.loadingState() === 'failed' ? 'LOADING_SCREEN.SERVER_NOT_ACCESSIBLE' : 'LOADING_SCREEN.LOADING') | translate }}</p>
    </div></ion-content
  >`,
})
export class LoadingScreenComponent {
  protected readonly tracker = inject(AppStateTracker);
  constructor() {
    effect(() => {
      if (this.tracker.loadingState() === 'authenticated') {
        this.tracker.navigateAfterAuthentication();
      }
    });
  }
}
