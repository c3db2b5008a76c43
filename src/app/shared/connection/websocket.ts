import { ErrorHandler, inject, Injectable, signal } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom, interval, merge, startWith, takeUntil, throwIfEmpty } from 'rxjs';
import { environment } from '@environments/environment';
import type { Edge } from '@shared/edge/edge';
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
  NOT_SENT,
} from '@shared/jsonrpc/base';
import { AuthenticateWithPasswordRequest, AuthenticateWithTokenRequest } from '@shared/jsonrpc/login';
import { Service } from '@shared/service/service';
import { EdgeNotifications } from './edge-notifications';
import { inTime } from './in-time';
import { JsonSocket } from './json-socket';
import { QuickStart } from './quick-start';
import { redact } from './redact';
import { States } from './states';
import { readToken } from './token';
import { type LoginRequest, UserLogin } from './user-login';
import { WsData } from './wsdata';

export type ConnectionStatus = 'initial' | 'connecting' | 'authenticating' | 'waiting for credentials' | 'online' | 'failed';

const LEADING_TO_LOGIN = [AuthenticateWithPasswordRequest.METHOD, AuthenticateWithTokenRequest.METHOD, RegisterUserRequest.METHOD];

/** The one connection to the peer. It brings each answer to its request, and hands on what comes unasked. */
@Injectable({ providedIn: 'root' })
export class Websocket {
  private static readonly REQUEST_TIMEOUT = 500;

  /** A stream, since each state counts, however soon the next one follows. */
  readonly state = new BehaviorSubject(States.WEBSOCKET_NOT_YET_CONNECTED);
  private readonly _status = signal<ConnectionStatus>('initial');

  private readonly service = inject(Service);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly socket = new JsonSocket(environment.url, {
    opened: () => this.onOpen(),
    closed: () => this.onClosed(),
    received: frame => this.onFrame(frame),
    ended: () => this.onEnd(),
  });

  readonly quickStart = new QuickStart(request => this.socket.send(request));
  readonly wsdata = new WsData(this.quickStart);
  private readonly user = new UserLogin(this, status => this._status.set(status));
  private readonly notifications = new EdgeNotifications(this, this.service, this.quickStart, handle => this.guarded(handle));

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
      headStart?.forget?.();
      this.socket.connect();
    }
  }

  reconnect(): void {
    this.socket.reconnect();
  }

  /** Completes when the login has been handled, whatever came of it. */
  login(request: LoginRequest): Promise<void> {
    return this.user.logIn(request);
  }

  logout(): Promise<void> {
    return this.user.logOut();
  }

  /** Fails at once while nobody is logged in, except for what leads to a login. */
  async sendRequest<R>(request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    // After a clean end there will be no connection to send anything.
    if (this.status !== 'online' && (this.status === 'failed' || !LEADING_TO_LOGIN.includes(request.method))) {
      throw NOT_SENT + JSON.stringify(redact(request));
    }
    const askedAt = performance.now();
    try {
      return await this.wsdata.sendRequest<R>(this.socket, request);
    } catch (failure) {
      if (environment.debugMode) {
        console.warn(`Request failed [${request.method}]`, redact(failure instanceof JsonrpcResponseError ? failure.error : failure));
      }
      if (isEdgeNotConnected(failure)) {
        this.askedEdge(request)?.setOnline(false, askedAt);
      }
      throw failure;
    }
  }

  /**
   * Waits for the connection as long as the login lasts, and asks again if the connection breaks before the answer, or if there is none
   * after `longestMs`: for mere questions alone, as a change would come twice.
   */
  async sendSafeRequest<R>(request: JsonrpcRequest<object, R>, longestMs?: number): Promise<JsonrpcResponseSuccess<R>> {
    await this.untilOnline(request);
    try {
      const answer = this.sendRequest(request);
      return await (longestMs === undefined ? answer : inTime(answer, longestMs));
    } catch (failure) {
      if (failure instanceof ConnectionLostError && !(failure instanceof LoginEndedError)) {
        return this.sendSafeRequest(new JsonrpcRequest<object, R>(request.method, request.params), longestMs);
      }
      throw failure;
    }
  }

  sendNotification(notification: JsonrpcNotification): void {
    if (this.status !== 'online') {
      console.warn('Websocket is not connected! Unable to send Notification', redact(notification));
    }
    this.wsdata.sendNotification(this.socket, notification);
  }

  /** The login has ended: no answer reaches the pages of a user who is gone. */
  forgetRequests(): void {
    this.quickStart.onLoginEnded();
    this.wsdata.onLoginEnded(({ method }) => !LEADING_TO_LOGIN.includes(method));
  }

  private async untilOnline(request: JsonrpcRequest): Promise<void> {
    if (this.status === 'waiting for credentials') {
      throw new LoginEndedError(request.id);
    }
    // An answer that is on its way already waits for no tick.
    const asFirstQuestion = this.quickStart.asking.pipe(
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

  private onOpen(): void {
    this.state.next(States.WEBSOCKET_NOT_YET_CONNECTED);
    debug('Websocket connection opened');
    this.user.onConnected();
  }

  private onClosed(): void {
    this.state.next(States.WEBSOCKET_CONNECTION_CLOSED);
    debug('Websocket connection closed');
    this.state.next(States.WEBSOCKET_CONNECTING);
    this._status.set('connecting');
    this.user.onConnectionLost();
    this.quickStart.end();
    this.wsdata.onConnectionLost(this.socket);
  }

  private onEnd(): void {
    this._status.set('failed');
    console.info('Websocket closed.');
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

  private askedEdge({ method, params }: JsonrpcRequest): Edge | undefined {
    return method === EdgeRpcRequest.METHOD ? this.service.metadata.value?.edges[(params as EdgeRpcRequest['params']).edgeId] : undefined;
  }
}

function debug(text: string): void {
  if (environment.debugMode) {
    console.info(text);
  }
}
