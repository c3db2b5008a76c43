import { ChangeDetectionStrategy, Component, ViewChild, ViewContainerRef } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-router-outlet.js';
import { IonRouterOutlet } from 'ionic-common/directives/navigation/router-outlet';

defineCustomElement();

/** The kit's stack of pages. Its ready-made component imports a barrel that brings the forms and the popovers into the first load. */
@Component({
  selector: 'ion-router-outlet',
  template: '<ng-container #outletContent />',
  // The kit builds the pages in here, and doesn't say when they need to be drawn.
  // eslint-disable-next-line @angular-eslint/prefer-on-push-component-change-detection
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PageOutlet extends IonRouterOutlet {
  @ViewChild('outletContent', { read: ViewContainerRef, static: true }) override outletContent!: ViewContainerRef;
}
