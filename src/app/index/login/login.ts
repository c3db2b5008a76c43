import { Component, effect, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthenticateWithPasswordRequest } from '../../shared/jsonrpc/login';
import { States } from '../../shared/service/states';
import { Websocket } from '../../shared/service/websocket';

@Component({
  selector: 'ax-login',
  imports: [IonButton, IonContent, IonInput, TranslatePipe],
  template: `<ion-content>
    <form class="page" (submit)="$event.preventDefault(); doLogin(user.value, password.value)">
      <ion-input #user [label]="'Login.user' | translate" autocomplete="username" />
      <ion-input #password type="password" [label]="'Login.passwordLabel' | translate" autocomplete="current-password" />
      <ion-button type="submit" expand="block" fill="outline" [disabled]="formIsDisabled()">{{ 'Login.SIGN_IN' | translate }}</ion-button>
    </form>
  </ion-content>`,
})
export class LoginComponent {
  protected readonly formIsDisabled = signal(false);
  private readonly websocket = inject(Websocket);
  private readonly router = inject(Router);

  constructor() {
    effect(() => {
      if (this.websocket.status === 'online') {
        void this.router.navigate(['overview']);
      }
    });
  }

  protected async doLogin(username: unknown, password: unknown): Promise<void> {
    this.websocket.state.set(States.AUTHENTICATION_WITH_CREDENTIALS);
    this.formIsDisabled.set(true);
    await this.websocket.login(
      new AuthenticateWithPasswordRequest({ username: String(username).trim().toLowerCase(), password: String(password).trim() }),
    );
    this.formIsDisabled.set(false);
  }
}
