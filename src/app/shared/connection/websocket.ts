import { ErrorHandler, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, filter, firstValueFrom, interval, merge, startWith, Subject, takeUntil, throwIfEmpty } from 'rxjs';
import { environment } from '@environments/environment';
import { RegisterUserRequest } from '@shared/jsonrpc/backend';
import {
  ConnectionLostError,
  EdgeRpcRequest,
  isEdgeNotConnected,
  JsonrpcMessage,
  JsonrpcNotification,
  JsonrpcRequest,
  JsonrpcResponse,
  JsonrpcResponseError,
  type JsonrpcResponseSuccess,
  LoginEndedError,
} from '@shared/jsonrpc/base';
import {
  AuthenticateWithPasswordRequest,
  AuthenticateWithTokenRequest,
  LogoutRequest,
  type AuthenticateResult,
} from '@shared/jsonrpc/login';
import { User } from '@shared/type/user';
import { EdgeNotifications } from './edge-notifications';
import { JsonSocket } from './json-socket';
import { QuickStart } from './quick-start';
import { redact } from './redact';
import { Service } from '@shared/service/service';
import { States } from './states';
import { deleteToken, readToken, storeToken } from './token';
import { UserService } from '@shared/service/user.service';
import { WsData } from './wsdata';

export type ConnectionStatus = 'initial' | 'connecting' | 'authenticating' | 'waiting for credentials' | 'online' | 'failed';

type LoginRequest = AuthenticateWithPasswordRequest | AuthenticateWithTokenRequest;

const LEADING_TO_LOGIN = [AuthenticateWithPasswordRequest.METHOD, AuthenticateWithTokenRequest.METHOD, RegisterUserRequest.METHOD];

const AUTHENTICATION_FAILED = 1003;
const TIME_OUT = 1;

/** The one connection to the peer: logs in, matches answers to requests, hands notifications to their Edge. */
@Injectable({ providedIn: 'root' })
export class Websocket {
  private static readonly REQUEST_TIMEOUT = 500;

  /** A stream, since each state counts, however soon the next one follows. */
  readonly state = new BehaviorSubject(States.WEBSOCKET_NOT_YET_CONNECTED);
  readonly quickStart = new QuickStart();
  readonly wsdata = new WsData(this.quickStart);

  private readonly service = inject(Service);
  private readonly translate = inject(TranslateService);
  private readonly router = inject(Router);
  private readonly userService = inject(UserService);
  private readonly errorHandler = inject(ErrorHandler);

  private readonly _status = signal<ConnectionStatus>('initial');
  private readonly socket = new JsonSocket(environment.url, {
    opened: () => this.onOpen(),
    closed: () => this.onClosed(),
    received: frame => this.onFrame(frame),
    ended: () => this.onEnd(),
  });

  private readonly notifications = new EdgeNotifications(this, this.service, this.quickStart, handle => this.guarded(handle));
  private readonly loggedIn = new Subject<void>();
  private lostConnections = 0;

  constructor() {
    this.service.websocket = this;
    setTimeout(() => this.connect());
  }

  get status(): ConnectionStatus {
    return this._status();
  }

  connect(): void {
    if (this.status !== 'initial') {
      return;
    }
    this.state.next(States.WEBSOCKET_CONNECTING);
    this._status.set('connecting');
    debug(`Websocket connecting to URL [${environment.url}]`);
    const { headStart } = globalThis;
    globalThis.headStart = undefined;
    // Another tab may have logged in or out meanwhile.
    if (headStart && headStart.socket.readyState <= WebSocket.OPEN && headStart.token === readToken()) {
      this.quickStart.takeOver(headStart);
      this.socket.connect(headStart.socket, headStart.frames);
    } else {
      headStart?.socket.close();
      this.socket.connect();
    }
  }

  /** Completes when the login has been handled, whatever came of it. */
  async login(request: LoginRequest): Promise<void> {
    try {
      const { result } = await this.sendRequest<AuthenticateResult>(request);
      const former = this.service.metadata.value?.user;
      const { lostConnections } = this;
      // Somebody else has logged in, in another tab. He starts once the former user's pages are gone.
      if (former && former.id !== result.user.id) {
        await this.endLogin();
      }
      if (lostConnections === this.lostConnections) {
        this.onLoggedIn(result);
        offerToSavePassword(request);
      }
    } catch (failure) {
      this.checkErrorCode(failure);
    }
  }

  async logout(): Promise<void> {
    try {
      await this.sendRequest(new LogoutRequest());
    } catch (failure) {
      if (!(failure instanceof LoginEndedError)) {
        console.error(redact(failure));
        // Else the user walks away from a device on which he is still logged in.
        void this.service.toast(this.translate.instant('Login.LOGOUT_FAILED'), 'danger', 5000);
      }
      return;
    }
    this.onLoggedOut();
  }

  /** Fails at once while nobody is logged in, except for what leads to a login. */
  async sendRequest<R>(request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    // After a clean end there will be no connection to send anything.
    if (this.status !== 'online' && (this.status === 'failed' || !LEADING_TO_LOGIN.includes(request.method))) {
      throw `Websocket is not connected or authenticated! Unable to send Request: ${JSON.stringify(redact(request))}`;
    }
    try {
      return await this.wsdata.sendRequest<R>(this.socket, request);
    } catch (failure) {
      if (environment.debugMode) {
        console.warn(`Request failed [${request.method}]`, redact(failure instanceof JsonrpcResponseError ? failure.error : failure));
      }
      this.noticeOfflineEdge(request, failure);
      throw failure;
    }
  }

  /** Waits for the connection as long as the login lasts, and asks again if the connection breaks before the answer. */
  async sendSafeRequest<R>(request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    await this.untilOnline(request);
    try {
      return await this.sendRequest(request);
    } catch (failure) {
      if (failure instanceof ConnectionLostError && !(failure instanceof LoginEndedError)) {
        return this.sendSafeRequest(new JsonrpcRequest<object, R>(request.method, request.params));
      }
      throw failure;
    }
  }

  private async untilOnline(request: JsonrpcRequest): Promise<void> {
    if (this.status === 'waiting for credentials') {
      throw new LoginEndedError(request.id);
    }
    // An answer that is on its way already waits for no tick.
    const asFirstQuestion = this.loggedIn.pipe(
      startWith(undefined),
      filter(() => this.quickStart.isExpected(request)),
    );
    await firstValueFrom(
      merge(asFirstQuestion, interval(Websocket.REQUEST_TIMEOUT)).pipe(
        filter(() => this.status === 'online'),
        takeUntil(this.service.loginEnded),
        throwIfEmpty(() => new LoginEndedError(request.id)),
      ),
    );
  }

  sendNotification(notification: JsonrpcNotification): void {
    if (this.status !== 'online') {
      console.warn('Websocket is not connected! Unable to send Notification', redact(notification));
    }
    this.wsdata.sendNotification(this.socket, notification);
  }

  checkErrorCode(failure: unknown): void {
    // Nobody refused anything. The next connection tries the same token again; after a clean end there is none.
    if (failure instanceof ConnectionLostError || this.status === 'failed') {
      return;
    }
    const code = failure instanceof JsonrpcResponseError ? failure.error?.code : undefined;
    if (code === TIME_OUT) {
      void this.endLogin();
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

  onLoggedOut(): void {
    deleteToken();
    void this.endLogin();
  }

  /** The one end of every login: a logout, a token that is gone or refused, or another user's token. Completes on the login page. */
  private endLogin(): Promise<void> {
    this._status.set('waiting for credentials');
    this.quickStart.onLoginEnded();
    this.wsdata.onLoginEnded(({ method }) => !LEADING_TO_LOGIN.includes(method));
    this.userService.currentUser.set(null);
    return this.service.onLogout();
  }

  private onOpen(): void {
    this.state.next(States.WEBSOCKET_NOT_YET_CONNECTED);
    debug('Websocket connection opened');
    const token = readToken();
    if (token) {
      this.state.next(States.AUTHENTICATING_WITH_TOKEN);
      this._status.set('authenticating');
      void this.login(new AuthenticateWithTokenRequest({ token }));
    } else {
      void this.endLogin();
    }
  }

  private onClosed(): void {
    this.state.next(States.WEBSOCKET_CONNECTION_CLOSED);
    debug('Websocket connection closed');
    this.state.next(States.WEBSOCKET_CONNECTING);
    this._status.set('connecting');
    this.lostConnections++;
    this.quickStart.end();
    this.wsdata.onConnectionLost(this.socket);
  }

  private onEnd(): void {
    this._status.set('failed');
    console.info('Websocket closed.');
  }

  private onLoggedIn({ token, user }: AuthenticateResult): void {
    this.state.next(States.AUTHENTICATED);
    this._status.set('online');
    storeToken(token);
    this.userService.currentUser.set(User.from(user));
    this.service.onLogin(user);
    this.quickStart.ask(request => this.socket.send(request));
    this.loggedIn.next();
    this.router.initialNavigation();
  }

  private onFrame(frame: unknown): void {
    this.guarded(() => {
      const message = JsonrpcMessage.from(frame);
      if (message instanceof JsonrpcResponse) {
        this.wsdata.handleJsonrpcResponse(message);
      } else if (message instanceof JsonrpcNotification) {
        this.notifications.receive(message);
      } else {
        console.warn('Unhandled Request: ', redact(message));
      }
    });
  }

  /** One bad frame must cost neither the connection nor the frames after it. */
  private guarded(handle: () => void): void {
    try {
      handle();
    } catch (error) {
      this.errorHandler.handleError(error);
    }
  }

  private noticeOfflineEdge(request: JsonrpcRequest, failure: unknown): void {
    if (request instanceof EdgeRpcRequest && isEdgeNotConnected(failure)) {
      this.service.metadata.value?.edges[request.params.edgeId]?.setOnline(false);
    }
  }
}

function debug(text: string): void {
  if (environment.debugMode) {
    console.info(text);
  }
}

/** Browsers and Android offer it by themselves. */
function offerToSavePassword({ params }: LoginRequest): void {
  if ('password' in params && globalThis.phoneBridge?.platform === 'ios') {
    globalThis.phoneBridge.offerToSavePassword(params);
  }
}
