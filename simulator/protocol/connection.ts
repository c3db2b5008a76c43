import type { IncomingMessage } from 'node:http';
import type { Socket } from 'node:net';
import type { WebSocket } from 'ws';
import type { Drop } from './faults.ts';

/** One client's connection. A new one knows no login, no Edge and no channels. */
export class Connection {
  readonly id: number;
  readonly socket: WebSocket;
  /** The address under which the client has reached the simulator. */
  readonly origin: string;
  readonly #line: Socket;
  login: string | null = null;
  token = '';
  /** Edges whose notifications are forwarded. */
  edgeIds: string[] = [];
  /** Per Edge the newest subscription. */
  readonly channels = new Map<string, { count: number; addresses: string[] }>();
  /** Edges whose system log is forwarded. */
  readonly logs = new Set<string>();

  constructor(id: number, socket: WebSocket, request: IncomingMessage) {
    this.id = id;
    this.socket = socket;
    this.origin = `http://${request.headers.host}`;
    this.#line = request.socket;
  }

  /** Ends it: broken off, hung up without a word, or properly closed. */
  drop(how: Drop): void {
    if (how === 'clean') {
      this.socket.close(1000);
    } else if (how === 'rst') {
      this.#line.resetAndDestroy();
    } else {
      this.socket.terminate();
    }
  }

  logIn(login: string, token: string): void {
    this.login = login;
    this.token = token;
  }

  logOut(): void {
    this.login = null;
    this.token = '';
    this.edgeIds = [];
    this.channels.clear();
    this.logs.clear();
  }

  subscribedTo(edgeId: string): string[] {
    return this.edgeIds.includes(edgeId) ? (this.channels.get(edgeId)?.addresses ?? []) : [];
  }

  readsLogOf(edgeId: string): boolean {
    return this.edgeIds.includes(edgeId) && this.logs.has(edgeId);
  }

  isWatching(edgeId: string): boolean {
    return this.subscribedTo(edgeId).length > 0 || this.readsLogOf(edgeId);
  }
}
