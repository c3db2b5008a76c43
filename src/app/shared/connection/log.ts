import { environment } from '@environments/environment';
import { ComponentJsonApiRequest, EdgeRpcRequest, type JsonrpcRequest } from '@shared/jsonrpc/base';
import { isSilent, redact } from './redact';

/** One line in the console for each message, while the debug mode is on. What concerns an Edge is written without its wrapper. */
export function log(
  word: 'Request' | 'Response' | 'Notification',
  request: Pick<JsonrpcRequest, 'method' | 'params'>,
  content: unknown,
): void {
  if (!environment.debugMode) {
    return;
  }
  const { name, method } = addressOf(word, request);
  const payload =
    request.method === EdgeRpcRequest.METHOD && (content as { payload?: { params?: object; result?: unknown } } | null)?.payload;
  const inner = payload ? (payload.params ?? payload.result) : content;
  console.info(`${word.padEnd(13)}[${name}]`, ...(isSilent(method) ? [] : [redact(inner)]));
}

/** The innermost method, which decides what may be written, and the name that the console shows. */
function addressOf(word: string, { method, params }: Pick<JsonrpcRequest, 'method' | 'params'>): { name: string; method: string } {
  if (method !== EdgeRpcRequest.METHOD) {
    return { name: method, method };
  }
  const { edgeId, payload } = params as EdgeRpcRequest['params'];
  const innermost =
    payload.method === ComponentJsonApiRequest.METHOD ? (payload.params as ComponentJsonApiRequest['params']).payload : payload;
  const name = word === 'Notification' ? `${edgeId}] [${payload.method}` : `${payload.method}:${edgeId}`;
  return { name, method: innermost.method };
}
