import { openSocket } from './head-start';

const RECONNECT_DELAY_MS = 1000;

export interface JsonSocketEvents {
  /** A connection is open. What is sent from here goes out before anything that was held back. */
  opened(): void;
  closed(): void;
  received(frame: unknown): void;
  /** The peer said goodbye: there will be no further connection. */
  ended(): void;
}

/**
 * Carries JSON texts over a WebSocket that is opened again after every failure, without limit.
 * A frame that is no JSON counts as a failure; a clean goodbye is none, and final.
 */
export class JsonSocket {
  private socket: WebSocket | null = null;
  private isOpen = false;
  private isFailing = false;
  private held: object[] = [];

  constructor(
    private readonly url: string,
    private readonly events: JsonSocketEvents,
  ) {}

  /** Opens a connection, or goes on with one that is already there and has brought some frames. */
  connect(socket = openSocket(this.url), frames: readonly string[] = []): void {
    if (!socket) {
      this.onFailure();
      return;
    }
    this.socket = socket;
    socket.onopen = () => this.onOpen();
    socket.onmessage = ({ data }) => this.onFrame(data);
    // A connection that the page's policy blocks tells nothing else.
    socket.onerror = () => this.onFailure();
    socket.onclose = ({ wasClean }) => (wasClean ? this.onEnd() : this.onFailure());
    if (socket.readyState === WebSocket.OPEN) {
      this.onOpen();
    }
    frames.forEach(frame => this.onFrame(frame));
  }

  /** Begins a new connection in place of the present one. Where there is none, the next one comes by itself, or never. */
  reconnect(): void {
    if (this.socket) {
      this.release();
      this.events.closed();
      this.connect();
    }
  }

  /** While no connection is open, the message waits for the next one. */
  send(message: object): void {
    if (this.isOpen) {
      this.socket?.send(JSON.stringify(message));
    } else {
      this.held.push(message);
    }
  }

  holds(message: object): boolean {
    return this.held.includes(message);
  }

  private onOpen(): void {
    this.isOpen = true;
    this.isFailing = false;
    this.events.opened();
    const held = this.held;
    this.held = [];
    held.forEach(message => this.send(message));
  }

  private onFrame(data: unknown): void {
    // One of the frames that were there already may have ended the connection.
    if (!this.isOpen) {
      return;
    }
    let frame: unknown;
    try {
      frame = JSON.parse(data as string);
    } catch {
      this.onFailure();
      return;
    }
    this.events.received(frame);
  }

  private onFailure(): void {
    this.release();
    if (!this.isFailing) {
      console.warn(`Websocket connection failed. Trying again every ${RECONNECT_DELAY_MS} ms.`);
    }
    this.isFailing = true;
    this.events.closed();
    setTimeout(() => this.connect(), RECONNECT_DELAY_MS);
  }

  private onEnd(): void {
    this.release();
    this.events.closed();
    this.events.ended();
  }

  private release(): void {
    this.isOpen = false;
    if (this.socket) {
      this.socket.onopen = this.socket.onmessage = this.socket.onerror = this.socket.onclose = null;
      this.socket.close();
      this.socket = null;
    }
  }
}
