import { environment } from '@environments/environment';
import {
  ComponentJsonApiRequest,
  ConnectionLostError,
  EdgeRpcRequest,
  type JsonrpcNotification,
  type JsonrpcRequest,
  type JsonrpcResponse,
  JsonrpcResponseSuccess,
  LoginEndedError,
} from '@shared/jsonrpc/base';
import { questionOf } from './head-start';
import type { JsonSocket } from './json-socket';
import { isSilent, redact, rememberSecrets } from './redact';

interface Pending {
  readonly request: JsonrpcRequest;
  resolve(response: JsonrpcResponseSuccess): void;
  reject(reason: unknown): void;
}

/** The requests that wait for their answers. */
export class WsData {
  private readonly pending = new Map<string, Pending>();
  private readonly usedIds = new Set<string>();
  /** Questions that are already on their way, and answers that came before anybody asked. */
  private readonly headStart = new Map<string, string>();
  private readonly early = new Map<string, JsonrpcResponse>();

  /** From now on these questions are not sent again: whoever asks gets the answer that is on its way. */
  expect(asked: ReadonlyMap<string, string>): void {
    asked.forEach((id, question) => this.headStart.set(question, id));
  }

  isExpected(request: JsonrpcRequest): boolean {
    return this.headStart.has(questionOf(request));
  }

  forgetHeadStart(): void {
    this.headStart.clear();
    this.early.clear();
  }

  /** The site has changed or returned since it gave the answers that nobody has taken yet. Whoever wants one asks anew. */
  forgetEarlyAnswersOfEdge(): void {
    for (const [question, id] of this.headStart) {
      if (question.startsWith(`["${EdgeRpcRequest.METHOD}"`) && this.early.delete(id)) {
        this.headStart.delete(question);
      }
    }
  }

  sendRequest<R>(socket: JsonSocket, request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    rememberSecrets(request);
    log('Request', request, request.params);
    if (this.usedIds.has(request.id)) {
      return Promise.reject('ID already exists');
    }
    this.usedIds.add(request.id);
    return new Promise((resolve, reject) => {
      const entry: Pending = { request, resolve: resolve as Pending['resolve'], reject };
      const earlyId = this.takeHeadStart(request);
      this.pending.set(earlyId ?? request.id, entry);
      if (earlyId === undefined) {
        socket.send(request);
      } else {
        const answer = this.early.get(earlyId);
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
      if ([...this.headStart.values()].includes(response.id)) {
        this.early.set(response.id, response);
      } else if (!this.usedIds.has(response.id)) {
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
    for (const [id, { request, reject }] of this.pending) {
      if (isOfLogin(request)) {
        this.pending.delete(id);
        reject(new LoginEndedError(request.id));
      }
    }
  }

  private takeHeadStart(request: JsonrpcRequest): string | undefined {
    if (this.headStart.size === 0) {
      return undefined;
    }
    const question = questionOf(request);
    const id = this.headStart.get(question);
    this.headStart.delete(question);
    return id;
  }
}

/** One line in the console for each message, while the debug mode is on. What concerns an Edge is written without its wrapper. */
export function log(
  word: 'Request' | 'Response' | 'Notification',
  request: Pick<JsonrpcRequest, 'method' | 'params'>,
  content: unknown,
): void {
  if (!environment.debugMode) {
    return;
  }
  const { name, method } = addressOf(request);
  const payload =
    request.method === EdgeRpcRequest.METHOD && (content as { payload?: { params?: object; result?: unknown } } | null)?.payload;
  const inner = payload ? (payload.params ?? payload.result) : content;
  console.info(`${word.padEnd(13)}[${name}]`, ...(isSilent(method) ? [] : [redact(inner)]));
}

/** The innermost method, which decides what may be written, and the name that the console shows. */
function addressOf({ method, params }: Pick<JsonrpcRequest, 'method' | 'params'>): { name: string; method: string } {
  if (method !== EdgeRpcRequest.METHOD) {
    return { name: method, method };
  }
  const { edgeId, payload } = params as EdgeRpcRequest['params'];
  const innermost =
    payload.method === ComponentJsonApiRequest.METHOD ? (payload.params as ComponentJsonApiRequest['params']).payload : payload;
  return { name: `${payload.method}:${edgeId}`, method: innermost.method };
}
