import type { WebSocket } from 'ws';

/** One client's connection. A new one knows no login, no Edge and no channels. */
export class Connection {
  readonly id: number;
  readonly socket: WebSocket;
  login: string | null = null;
  token = '';
  /** Edges whose notifications are forwarded. */
  edgeIds: string[] = [];
  /** Per Edge the newest subscription. */
  readonly channels = new Map<string, { count: number; addresses: string[] }>();
  /** Edges whose system log is forwarded. */
  readonly logs = new Set<string>();

  constructor(id: number, socket: WebSocket) {
    this.id = id;
    this.socket = socket;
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
}
