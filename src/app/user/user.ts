/*
 * Frames the user page: account details and settings come from `ContactDetails` and
 * `GeneralSettings`, which load and save on their own. This component adds what needs no input,
 * such as versions, links and contact, and passes the logout on to the websocket. It holds no
 * state shared with the two.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import codeOutline from 'ionicons-svg/code-outline.svg' with { loader: 'text' };
import logOutOutline from 'ionicons-svg/log-out-outline.svg' with { loader: 'text' };
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { UI_VERSION } from '@shared/components/changelog/ui-version';
import { FlatWidgetComponent } from '@shared/components/flat/flat-widget';
import { MarkedText } from '@shared/components/marked-text/marked-text';
import { VersionPipe } from '@shared/pipe/version.pipe';
import { Service } from '@shared/service/service';
import { ContactDetails } from './contact-details';
import { GeneralSettings } from './general-settings';
import { addIcons, Icon } from '@shared/components/icon/icon';

/** The user's account, the client's settings, and what the client is. */
@Component({
  selector: 'ax-user',
  imports: [
    ContactDetails,
    FlatWidgetComponent,
    GeneralSettings,
    IonButton,
    IonContent,
    Icon,
    MarkedText,
    RouterLink,
    TranslatePipe,
    VersionPipe,
  ],
  templateUrl: './user.html',
  styleUrl: './user.css',
})
export class UserComponent {
  /**
   * Has to stand above `metadata`, whose initializer already uses it.
   */
  private readonly service = inject(Service);

  /**
   * Undefined until a first value arrives. The subscription ends with the component.
   */
  protected readonly metadata = toSignal(this.service.metadata);
  /**
   * A template reaches only members of its class, so imported constants have to be repeated as
   * fields.
   */
  protected readonly environment = environment;
  protected readonly uiVersion = UI_VERSION;
  /**
   * Undefined where the settings name no such document.
   */
  protected readonly projectUrl = settings.documents['PROJECT'];
  /** Where to ask. Without both addresses there is nothing to say. */
  protected readonly contact =
    settings.serviceEmail && settings.forumUrl ? { serviceEmail: settings.serviceEmail, forumUrl: settings.forumUrl } : null;

  constructor() {
    addIcons({ codeOutline, logOutOutline, personOutline });
  }

  protected doLogout(): void {
    // Neither waits for the end of the logout nor leaves the page itself.
    void this.service.websocket.logout();
  }
}
