/*
 * Takes the credentials from the form, sends them over the websocket and leaves the page once the
 * connection is online. submit() and doLogin() don't navigate themselves: the effect in the
 * constructor does, watching the websocket's status together with isShown and the demo login. A
 * connection that gets online in another way therefore leads on as well. leave() prefers a waiting
 * OAuth answer to the overview.
 */
import { Component, effect, inject, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import eyeOffOutline from 'ionicons-svg/eye-off-outline.svg' with { loader: 'text' };
import eyeOutline from 'ionicons-svg/eye-outline.svg' with { loader: 'text' };
import logInOutline from 'ionicons-svg/log-in-outline.svg' with { loader: 'text' };
import personOutline from 'ionicons-svg/person-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { settings } from '@environments/settings';
import { PlatFormService } from '../../platform.service';
import { RegistrationComponent } from '../../registration/registration';
import { noteOAuthAnswerWaits, takeOAuthAnswer } from '@shared/guards/oauth-redirect';
import { HeaderComponent } from '@shared/components/header/header';
import { SpinnerComponent } from '@shared/components/spinner/spinner';
import { AuthenticateWithPasswordRequest } from '@shared/jsonrpc/login';
import { States } from '@shared/connection/states';
import { Websocket } from '@shared/connection/websocket';
import { preprocessCredentials } from './credentials';
import { DemoLogin } from './demo-login';
import { StoreCards } from './store-cards';
import { addIcons, Icon } from '@shared/components/icon/icon';

@Component({
  selector: 'ax-login',
  imports: [HeaderComponent, IonContent, Icon, RegistrationComponent, SpinnerComponent, StoreCards, TranslatePipe],
  templateUrl: './login.html',
  styleUrl: './login.css',
})
export class LoginComponent {
  protected readonly environment = environment;
  protected readonly settings = settings;
  /** The maker's edition has a picture of its own and stands from the first moment, whatever the connection does. */
  protected readonly isBranded = environment.theme === 'TIRVANE';
  protected readonly isEdge = environment.backend === 'Ardenix Edge';
  protected readonly isApp = PlatFormService.platform !== 'web';
  /**
   * Read once when the page is built; it isn't a signal.
   */
  protected readonly theme = document.documentElement.dataset['theme'];

  protected readonly websocket = inject(Websocket);
  protected readonly demo = inject(DemoLogin);
  private readonly router = inject(Router);

  protected readonly formIsDisabled = signal(false);
  protected readonly showPassword = signal(false);
  /**
   * Set by Ionic's view hooks, since a page that was left may live on and must not navigate then.
   */
  private readonly isShown = signal(false);

  constructor() {
    addIcons({ eyeOffOutline, eyeOutline, logInOutline, personOutline });
    noteOAuthAnswerWaits();
    effect(() => {
      // The demo login navigates by itself to the demo site, so while it runs this page must not
      // lead to the overview at the same time. When a condition is false, the ones behind it
      // aren't read; the effect runs again once a signal it did read has changed.
      if (this.isShown() && this.websocket.status === 'online' && !this.demo.isRunning()) {
        // Without untracked, signals that leave() reads before its first await would become
        // dependencies of the effect.
        void untracked(() => this.leave());
      }
    });
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
  }

  ionViewWillLeave(): void {
    this.isShown.set(false);
  }

  /** In place of this page, so that the way back from the next one doesn't end at a login. */
  private async leave(): Promise<void> {
    const answer = takeOAuthAnswer();
    // The router resolves to false when a guard turns the address down, for example. The overview
    // is then the way out, as the user would otherwise remain at the login although the connection
    // is online.
    const isUsed = answer !== null && (await this.router.navigateByUrl(answer, { replaceUrl: true }));
    if (!isUsed) {
      await this.router.navigate(['/overview'], { replaceUrl: true });
    }
  }

  /** Reads the fields themselves: password managers don't always tell when they have filled them in. */
  protected submit(event: Event): void {
    // Otherwise the browser would submit the form itself and load a new document.
    event.preventDefault();
    const fields = new FormData(event.target as HTMLFormElement);
    // A form without a user name field yields null here, which becomes an empty string;
    // preprocessCredentials() then leaves the user name out of the request.
    void this.doLogin(String(fields.get('password')), String(fields.get('username') ?? ''));
  }

  private async doLogin(password: string, username: string): Promise<void> {
    this.websocket.state.next(States.AUTHENTICATION_WITH_CREDENTIALS);
    // A second submit while the first still waits for its answer ends here, so this form has one
    // login under way at a time.
    if (this.formIsDisabled()) {
      return;
    }
    this.formIsDisabled.set(true);
    // Whoever has an account has chosen a language there.
    localStorage.removeItem('DEMO_LANGUAGE');
    await this.websocket.login(new AuthenticateWithPasswordRequest(preprocessCredentials(password, username)));
    this.formIsDisabled.set(false);
  }
}
