import type { JsonrpcRequest } from '@shared/jsonrpc/base';

/**
 * The connection that the page opens before the framework has started, with what it has asked and heard so far.
 * `src/connect-early.ts` makes it; `Websocket` goes on with it.
 */
export interface HeadStart {
  readonly socket: WebSocket;
  /** The one with which it logs in. */
  readonly token: string;
  readonly frames: string[];
  /** What was asked, by `questionOf`, with the id under which the answer comes. */
  readonly asked: Map<string, string>;
  /** The page shows the first values: the framework need wait no longer. */
  readonly onShown: () => void;
  /** Takes back what the page has shown of it. */
  forget?: () => void;
}

declare global {
  var headStart: HeadStart | undefined;
}

/** None where the browser refuses it on the spot, as some do with an address that the page's policy forbids. */
export function openSocket(url: string): WebSocket | null {
  try {
    return new WebSocket(url);
  } catch {
    return null;
  }
}

/** Two requests that ask the same give the same text, whatever their ids. */
export function questionOf({ method, params }: Pick<JsonrpcRequest, 'method' | 'params'>): string {
  return JSON.stringify([method, params], (name, value) => (name === 'id' ? undefined : value));
}
