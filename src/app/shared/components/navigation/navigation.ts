import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flame, homeOutline } from 'ionicons/icons';
import { evcsIcon } from '../icon/icons';
import { NavigationService } from './navigation.service';

/** A sheet at the bottom of the window that leads from the live screen to the pages below it, and back. */
@Component({
  selector: 'ax-navigation',
  imports: [IonIcon, IonModal, TranslatePipe],
  templateUrl: './navigation.html',
  styleUrl: './navigation.css',
  // The kit moves the sheet out of this component, and the page beneath has to make room for it.
  encapsulation: ViewEncapsulation.None,
})
export class NavigationComponent {
  protected readonly navigation = inject(NavigationService);

  constructor() {
    addIcons({ 'ax-evcs': evcsIcon, flame, homeOutline });
  }

  /** The user can lower the sheet, but not send it away. */
  protected readonly canDismiss = async () => !this.navigation.isAllowed();
}
