import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';
import flame from 'ionicons-svg/flame.svg' with { loader: 'text' };
import homeOutline from 'ionicons-svg/home-outline.svg' with { loader: 'text' };
import evcs from '@assets/img/icon/evcs.svg' with { loader: 'text' };
import { NavigationService } from './navigation.service';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** A sheet at the bottom of the window that leads from the live screen to the pages below it, and back. */
@Component({
  selector: 'ax-navigation',
  imports: [Icon, IonModal, TranslatePipe],
  templateUrl: './navigation.html',
  styleUrl: './navigation.css',
  // The kit moves the sheet out of this component, and the page beneath has to make room for it.
  encapsulation: ViewEncapsulation.None,
})
export class NavigationComponent {
  protected readonly navigation = inject(NavigationService);

  constructor() {
    addIcons({ 'ax-evcs': evcs, flame, homeOutline });
  }

  /** The user can lower the sheet, but not send it away. */
  protected readonly canDismiss = async () => !this.navigation.isAllowed();
}
