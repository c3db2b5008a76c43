import { environment } from '@environments/environment';
import { redact, redactText } from '@shared/connection/redact';
import { uuid } from '@shared/utils/uuid';

const EXCERPT_LENGTH = 500;

export abstract class JsonrpcMessage {
  readonly jsonrpc = '2.0';

  /** Tells what a frame of the peer is. A key counts when it is there, whatever its value. */
  static from(frame: unknown): JsonrpcRequest | JsonrpcNotification | JsonrpcResponseSuccess | JsonrpcResponseError {
    if (frame !== null && typeof frame === 'object') {
      const { method, params, id, result, error } = frame as Record<string, never>;
      if ('method' in frame && 'params' in frame) {
        return 'id' in frame ? new JsonrpcRequest(method, params, id) : new JsonrpcNotification(method, params);
      }
      if ('result' in frame) {
        return new JsonrpcResponseSuccess(id, result);
      }
      if ('error' in frame) {
        return new JsonrpcResponseError(id, toErrorRecord(error));
      }
    }
    throw new Error(`JsonrpcMessage is not a valid Request, Result or Notification: ${excerptOf(frame)}`);
  }
}

/** Enough of a frame to recognize it in a report, however large it is. */
export function excerptOf(frame: unknown): string {
  const text = String(JSON.stringify(redact(frame)));
  return text.length > EXCERPT_LENGTH ? `${text.slice(0, EXCERPT_LENGTH)}… (${text.length} characters)` : text;
}

/** Screens show the message as it is, so it is a text, and holds no secret that the peer repeats. */
function toErrorRecord(error: Partial<ErrorRecord> | null): ErrorRecord {
  const { code = 0, message, data } = error ?? {};
  return { code, message: typeof message === 'string' ? redactText(message) : '', ...(data && { data }) };
}

export abstract class AbstractJsonrpcRequest<P extends object = object> extends JsonrpcMessage {
  constructor(
    readonly method: string,
    readonly params: P,
  ) {
    super();
  }
}

/** A question to the peer. `R` is the form of the result that its method gives. */
export class JsonrpcRequest<P extends object = object, R = unknown> extends AbstractJsonrpcRequest<P> {
  constructor(
    method: string,
    params: P,
    readonly id: string = uuid(),
  ) {
    super(method, params);
  }

  /**
   * For what a site answers: nothing on the screens doubts it any more. Requests with lists in their answers see to it here that what is
   * missing is empty, and that what is broken costs itself alone.
   */
  readResult(result: unknown): R {
    return result as R;
  }
}

export class JsonrpcNotification<P extends object = object> extends AbstractJsonrpcRequest<P> {}

export abstract class JsonrpcResponse extends JsonrpcMessage {
  constructor(readonly id: string) {
    super();
  }
}

export class JsonrpcResponseSuccess<R = unknown> extends JsonrpcResponse {
  constructor(
    id: string,
    readonly result: R,
  ) {
    super(id);
  }
}

export interface ErrorRecord {
  readonly code: number;
  readonly message: string;
  readonly data?: object;
}

export class JsonrpcResponseError extends JsonrpcResponse {
  constructor(
    id: string,
    readonly error: ErrorRecord,
  ) {
    super(id);
  }
}

/** Stands in for the answer that a broken connection will never bring. It says nothing about what the peer did. */
export class ConnectionLostError extends JsonrpcResponseError {
  constructor(id: string) {
    super(id, { code: 0, message: 'Connection lost' });
  }
}

/** The user who asked isn't logged in any more. There is nobody to tell, and nothing to ask again. */
export class LoginEndedError extends ConnectionLostError {}

/** What a request fails with while nobody is connected and logged in. Nothing has left the client. */
export const NOT_SENT = 'Websocket is not connected or authenticated! Unable to send Request: ';

/** No answer came, since the connection broke or there was none: the client has its own sentence for that. */
export function isUnanswered(failure: unknown): boolean {
  return failure instanceof ConnectionLostError || (typeof failure === 'string' && failure.startsWith(NOT_SENT));
}

const EDGE_NOT_CONNECTED = 3000;

/** The Backend's answer to a request that it couldn't hand on. */
export function isEdgeNotConnected(failure: unknown): boolean {
  return failure instanceof JsonrpcResponseError && failure.error?.code === EDGE_NOT_CONNECTED;
}

/** The site has neither accepted nor refused what it was asked for, or nobody knows. That is worth another try. */
export function isUndecided(failure: unknown): boolean {
  return isUnanswered(failure) || isEdgeNotConnected(failure);
}

/** The site itself doesn't answer. With a Backend in between, a lost connection says nothing about the site. */
export function isSiteAway(failure: unknown): boolean {
  return isEdgeNotConnected(failure) || (environment.backend === 'Ardenix Edge' && isUnanswered(failure));
}

export interface EdgeAnswer<R> {
  readonly payload: JsonrpcResponseSuccess<R>;
}

/** Addresses one Edge. */
export class EdgeRpcRequest<R = unknown> extends JsonrpcRequest<{ edgeId: string; payload: JsonrpcRequest<object, R> }, EdgeAnswer<R>> {
  static readonly METHOD = 'edgeRpc';
  constructor(params: { edgeId: string; payload: JsonrpcRequest<object, R> }) {
    super(EdgeRpcRequest.METHOD, params);
  }
}

/** Addresses one component of an Edge; travels inside an `EdgeRpcRequest`. */
export class ComponentJsonApiRequest<R = unknown> extends JsonrpcRequest<{ componentId: string; payload: JsonrpcRequest<object, R> }, R> {
  static readonly METHOD = 'componentJsonApi';
  constructor(params: { componentId: string; payload: JsonrpcRequest<object, R> }) {
    super(ComponentJsonApiRequest.METHOD, params);
  }

  override readResult(result: unknown): R {
    return this.params.payload.readResult(result);
  }
}

/** What an Edge tells by itself. */
export interface EdgeRpcNotification {
  readonly edgeId: string;
  readonly payload: { readonly method: string; readonly params: object };
}

export type LogLevel = 'debug' | 'info' | 'warning' | 'error';

export class LogMessageNotification extends JsonrpcNotification<{ level: LogLevel; msg: string }> {
  static readonly METHOD = 'logMessage';
  constructor(params: { level: LogLevel; msg: string }) {
    super(LogMessageNotification.METHOD, params);
  }
}

/** The words of whatever a request failed with. On a screen `reasonOf` stands in place of what only developers understand. */
export function messageOf(failure: unknown): string {
  if (failure instanceof JsonrpcResponseError) {
    return failure.error?.message ?? '';
  }
  return failure instanceof Error ? failure.message : String(failure ?? '');
}
