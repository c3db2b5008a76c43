/*
 * Draws a button that leads to the given address in a new window, under a label that is translated
 * here. Without an address neither the button nor its host shows.
 */
import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import openOutline from 'ionicons-svg/open-outline.svg' with { loader: 'text' };
import { addIcons, Icon } from '@shared/components/icon/icon';

/** Opens a manual in a new window. What has no address isn't offered. */
@Component({
  selector: 'ax-manual-link',
  imports: [Icon, IonButton, TranslatePipe],
  template: `
    @if (url(); as url) {
      <ion-button fill="clear" target="_blank" rel="noopener" [href]="url">
        <ax-icon slot="start" name="open-outline" aria-hidden="true" />
        {{ label() | translate }}
      </ion-button>
    }
  `,
  styles: `
    :host {
      justify-self: center;
    }
  `,
  host: { '[hidden]': '!url()' },
})
export class ManualLink {
  /**
   * Each user must bind it, but may bind undefined to say that there is no manual. An empty text
   * hides the link, too.
   */
  readonly url = input.required<string | undefined>();
  /**
   * A translation key, not the text itself.
   */
  readonly label = input('INSTALLATION.CONFIGURATION_SYSTEM.OPEN_INSTRUCTIONS');

  constructor() {
    addIcons({ openOutline });
  }
}
