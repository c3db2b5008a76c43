/*
 * Matches each answer to the request that waits for it, and settles that request's promise exactly
 * once. A request is entered in a map, then either sent through the socket or tied to a question
 * that quickStart has already asked. It leaves the map when its response arrives, when the
 * connection breaks or when the login ends, and the last two reject it with an error of their own.
 */
import {
  ConnectionLostError,
  type JsonrpcNotification,
  type JsonrpcRequest,
  type JsonrpcResponse,
  JsonrpcResponseSuccess,
  LoginEndedError,
} from '@shared/jsonrpc/base';
import type { JsonSocket } from './json-socket';
import { log } from './log';
import type { QuickStart } from './quick-start';
import { isSilent, redact, rememberSecrets } from './redact';

interface Pending {
  readonly request: JsonrpcRequest;
  resolve(response: JsonrpcResponseSuccess): void;
  reject(reason: unknown): void;
}

/** The requests that wait for their answers. */
export class WsData {
  private readonly pending = new Map<string, Pending>();
  /**
   * Ids stay here after their requests are settled, so the same request object can't be sent
   * twice, even after a failure. A repeat needs a new request, as Websocket.sendSafeRequest makes
   * one.
   */
  private readonly usedIds = new Set<string>();

  constructor(private readonly quickStart: QuickStart) {}

  sendRequest<R>(socket: JsonSocket, request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    rememberSecrets(request);
    log('Request', request, request.params);
    if (this.usedIds.has(request.id)) {
      return Promise.reject('ID already exists');
    }
    this.usedIds.add(request.id);
    return new Promise((resolve, reject) => {
      const entry: Pending = { request, resolve: resolve as Pending['resolve'], reject };
      const earlyId = this.quickStart.takeQuestion(request);
      // The key may differ from the request's own id: if request "b" takes over question "a", it
      // waits under "a", and a response with id "a" settles it. The entry must be there before an
      // early answer is handled below, or that answer would find nobody waiting.
      this.pending.set(earlyId ?? request.id, entry);
      if (earlyId === undefined) {
        socket.send(request);
      } else {
        const answer = this.quickStart.takeAnswer(earlyId);
        if (answer) {
          this.handleJsonrpcResponse(answer);
        }
      }
    });
  }

  sendNotification(socket: JsonSocket, notification: JsonrpcNotification): void {
    socket.send(notification);
  }

  handleJsonrpcResponse(response: JsonrpcResponse): void {
    const entry = this.pending.get(response.id);
    if (!entry) {
      if (!this.quickStart.keepAnswer(response) && !this.usedIds.has(response.id)) {
        console.warn('Got Response without Request', redact(response));
      }
      return;
    }
    this.pending.delete(response.id);
    if (response instanceof JsonrpcResponseSuccess) {
      // The token of a login.
      if (isSilent(entry.request.method)) {
        rememberSecrets(response.result);
      }
      log('Response', entry.request, response.result);
      entry.resolve(response);
    } else {
      entry.reject(response);
    }
  }

  /** No answer comes any more for what went out on the broken connection. What still waits to be sent goes out on the next one. */
  onConnectionLost(socket: JsonSocket): void {
    for (const [id, { request, reject }] of this.pending) {
      if (!socket.holds(request)) {
        this.pending.delete(id);
        reject(new ConnectionLostError(request.id));
      }
    }
  }

  /** No answer reaches the pages of a user who is gone. */
  onLoginEnded(isOfLogin: (request: JsonrpcRequest) => boolean): void {
    // Rejects the requests for which the callback returns true. Websocket passes one that is true
    // for methods that don't lead to a login, so a login under way goes on waiting.
    for (const [id, { request, reject }] of this.pending) {
      if (isOfLogin(request)) {
        this.pending.delete(id);
        reject(new LoginEndedError(request.id));
      }
    }
  }
}
