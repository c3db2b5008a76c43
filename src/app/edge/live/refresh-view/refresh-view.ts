/*
 * Draws a page whose content can be renewed in two ways while `show` is true: by pulling it down,
 * or by pressing the button above it. Both end in the one callback that the parent hands in as
 * `refresh`, and the projected content stays in place whatever `show` says.
 */
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import arrowDownCircleOutline from 'ionicons-svg/arrow-down-circle-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Frames a page. While the page shows old data, a band above its content invites to pull for new data. */
@Component({
  selector: 'ax-refresh-view',
  imports: [IonContent, Icon, IonRefresher, IonRefresherContent, TranslatePipe],
  template: `
    <ion-content>
      @defer (when show(); prefetch on timer(10s)) {
        @if (show()) {
          <ion-refresher slot="fixed" mode="ios" (ionRefresh)="refresh()($event)">
            <ion-refresher-content pullingIcon="crescent" refreshingSpinner="crescent" />
          </ion-refresher>
        }
      }
      @if (show()) {
        <button type="button" (click)="refresh()($event)">
          <ax-icon name="arrow-down-circle-outline" aria-hidden="true" />
          {{ 'LIVE.PULL_TO_REFRESH' | translate }}
          <ax-icon name="arrow-down-circle-outline" aria-hidden="true" />
        </button>
      }
      <ng-content />
    </ion-content>
  `,
  styleUrl: './refresh-view.css',
  host: { class: 'ion-page' },
})
export class PullToRefreshComponent {
  readonly show = input.required<boolean>();
  /**
   * Gets the refresher's own event after a pull but a plain click event from the button, so a
   * callback that ends the refresher must cope with both.
   */
  readonly refresh = input.required<(event: Event) => void>();

  constructor() {
    addIcons({ arrowDownCircleOutline });
  }
}
