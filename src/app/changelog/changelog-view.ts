/*
 * Puts the changelog into a scrolling Ionic page with a `main` landmark, so it can be a screen of
 * its own.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ChangelogComponent } from '@shared/components/changelog/changelog';

@Component({
  selector: 'ax-changelog-view',
  imports: [ChangelogComponent, IonContent],
  template: `
    <ion-content>
      <main class="page"><ax-changelog /></main>
    </ion-content>
  `,
})
export class ChangelogViewComponent {}
