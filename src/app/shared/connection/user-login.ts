import { ErrorHandler, inject } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { filter, take, takeUntil } from 'rxjs';
import { ConnectionLostError, JsonrpcResponseError, LoginEndedError } from '@shared/jsonrpc/base';
import {
  type AuthenticateResponse,
  type AuthenticateWithPasswordRequest,
  AuthenticateWithTokenRequest,
  LogoutRequest,
} from '@shared/jsonrpc/login';
import { Service } from '@shared/service/service';
import { unfinishedInstallation } from '@shared/service/unfinished-installation';
import { UserService } from '@shared/service/user.service';
import { User } from '@shared/type/user';
import { redact } from './redact';
import { States } from './states';
import { deleteToken, readToken, storeToken } from './token';
import type { ConnectionStatus, Websocket } from './websocket';

export type LoginRequest = AuthenticateWithPasswordRequest | AuthenticateWithTokenRequest;

const AUTHENTICATION_FAILED = 1003;
const TIME_OUT = 1;

/** Who is logged in on the connection: by the stored token with each new one, or by a password, until the one end of every login. */
export class UserLogin {
  private readonly service = inject(Service);
  private readonly userService = inject(UserService);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly otherTabs = openChannel();
  private lostConnections = 0;
  /** The way to the login page, until it is there. A second one at the same time would leave some of the user's pages. */
  private ending: Promise<void> | null = null;

  constructor(
    private readonly websocket: Websocket,
    private readonly setStatus: (status: ConnectionStatus) => void,
  ) {
    this.otherTabs?.addEventListener('message', ({ data }) => this.onLoggedOutElsewhere(data));
  }

  onConnected(): void {
    const token = readToken();
    if (token) {
      this.websocket.state.next(States.AUTHENTICATING_WITH_TOKEN);
      this.setStatus('authenticating');
      void this.logIn(new AuthenticateWithTokenRequest({ token }));
    } else {
      void this.end();
    }
  }

  onConnectionLost(): void {
    this.lostConnections++;
  }

  async logIn(request: LoginRequest): Promise<void> {
    try {
      const { result } = await this.websocket.sendRequest<AuthenticateResponse>(request);
      const former = this.service.metadata.value?.user;
      const { lostConnections } = this;
      // Somebody else has logged in, in another tab.
      if (former && former.id !== result.user.id) {
        void this.end();
      }
      // He starts once the former user's pages are gone.
      await this.ending;
      if (lostConnections === this.lostConnections) {
        this.begin(result);
        offerToSavePassword(request);
      }
    } catch (failure) {
      this.checkErrorCode(failure);
    }
  }

  async logOut(): Promise<void> {
    const userId = this.service.metadata.value?.user.id;
    try {
      await this.websocket.sendRequest(new LogoutRequest());
    } catch (failure) {
      if (!(failure instanceof LoginEndedError)) {
        console.error(redact(failure));
        // Else the user walks away from a device on which he is still logged in.
        void this.service.toast(this.translate.instant('Login.LOGOUT_FAILED'), 'danger', 5000);
        if (failure instanceof ConnectionLostError) {
          // It may have been carried out all the same. Then the next connection finds the login ended.
          const isLoggedIn = this.websocket.state.pipe(filter(state => state === States.AUTHENTICATED));
          this.service.loginEnded.pipe(take(1), takeUntil(isLoggedIn)).subscribe(() => this.otherTabs?.postMessage(userId));
        }
      }
      return;
    }
    unfinishedInstallation.onLogout();
    this.onLoggedOut();
    this.otherTabs?.postMessage(userId);
  }

  /** The peer still takes this tab for that user, so it connects anew, and follows whoever has logged in since. */
  private onLoggedOutElsewhere(userId: string): void {
    const user = this.service.metadata.value?.user;
    if (user?.id === userId) {
      // What an installation has left here goes before anybody else comes, even if somebody has logged in by then.
      void this.end().then(() => unfinishedInstallation.forget());
    }
    // A tab that is just starting doesn't know its user yet.
    if (user ? user.id === userId : this.websocket.status === 'authenticating') {
      this.websocket.reconnect();
    }
  }

  private begin({ token, user }: AuthenticateResponse): void {
    const { websocket } = this;
    websocket.state.next(States.AUTHENTICATED);
    this.setStatus('online');
    storeToken(token);
    this.userService.currentUser.set(User.from(user));
    this.service.onLogin(user);
    websocket.quickStart.ask();
    this.router.initialNavigation();
  }

  private checkErrorCode(failure: unknown): void {
    // Nobody refused anything. The next connection tries the same token again; after a clean end there is none.
    if (failure instanceof ConnectionLostError || this.websocket.status === 'failed') {
      return;
    }
    const code = failure instanceof JsonrpcResponseError ? failure.error?.code : undefined;
    if (code === TIME_OUT) {
      void this.end();
      this.service.toast(this.translate.instant('Login.REQUEST_TIMEOUT'), 'danger');
      return;
    }
    this.onLoggedOut();
    if (code === AUTHENTICATION_FAILED) {
      this.service.toast(this.translate.instant('Login.authenticationFailed'), 'danger');
    } else if (!(failure instanceof JsonrpcResponseError)) {
      this.errorHandler.handleError(failure);
    }
  }

  private onLoggedOut(): void {
    deleteToken();
    void this.end();
  }

  /** After a logout, with a token that is gone or refused, or with another user's. Completes on the login page. */
  private end(): Promise<void> {
    // A connection that has ended for good stays so.
    if (this.websocket.status !== 'failed') {
      this.setStatus('waiting for credentials');
    }
    this.websocket.forgetRequests();
    this.userService.currentUser.set(null);
    return (this.ending ??= this.service.onLogout().finally(() => (this.ending = null)));
  }
}

/** Some browsers refuse it together with their storage. */
function openChannel(): BroadcastChannel | null {
  try {
    return new BroadcastChannel('logout');
  } catch {
    return null;
  }
}

/** Browsers and Android offer it by themselves. */
function offerToSavePassword({ params }: LoginRequest): void {
  if ('password' in params && globalThis.phoneBridge?.platform === 'ios') {
    globalThis.phoneBridge.offerToSavePassword(params);
  }
}
