/*
 * Runs the simulator behind one HTTP server on the loopback address. Plain requests are told apart
 * by their URL: control calls, a status answer, outside pages, and for the rest the built client.
 * WebSocket upgrades pass the door first and then reach the peer. The control interface is given
 * the same Peer and Door, so it acts on the world that the connected clients see.
 */
import { existsSync, readFileSync } from 'node:fs';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { fileURLToPath } from 'node:url';
import { WebSocketServer } from 'ws';
import { Clock } from './clock.ts';
import { type Controls, createControl } from './control.ts';
import { Door } from './door.ts';
import { OUTSIDE, serveOutsidePage } from './outside-pages.ts';
import { Peer } from './protocol/peer.ts';
import { serveClient } from './static-files.ts';
import { buildWorld } from './world/scenarios/build.ts';

export interface SimulatorOptions {
  port?: number;
  scenario?: string;
  /** The folder of the built client. */
  client?: string;
  /** The clock starts at this moment instead of now. */
  at?: number;
}

const CLIENT = fileURLToPath(new URL('../dist/client/browser', import.meta.url));

/** Serves the client, its WebSocket and the control interface on one port of this machine. */
export async function startServer(options: SimulatorOptions = {}): Promise<{ port: number; stop(): Promise<void> }> {
  const { port = 4200, scenario = 'demo', client = CLIENT, at } = options;
  const clock = new Clock(at);
  const peer = new Peer(buildWorld(scenario, clock));
  const door = new Door();
  const control = createControl(peer, door, scenario);
  // The build writes them beside its files.
  const headersFile = join(client, '../headers.json');
  // Read once at the start, so changed headers need a restart. Without the file there are no extra
  // headers.
  const headers = existsSync(headersFile) ? JSON.parse(readFileSync(headersFile, 'utf8')) : {};

  const server = createServer((request, response) => {
    if (request.url === '/__peer') {
      void answerControl(control, request, response);
    } else if (request.url === '/api/v1/components/3') {
      json(response, 200, { data: { status: peer.world.status } });
    } else if (request.url?.startsWith(OUTSIDE)) {
      serveOutsidePage(peer.world, request, response);
    } else {
      serveClient(client, headers, request, response);
    }
  });

  // With noServer the library doesn't listen by itself. The handshake is handed to the door as a
  // callback and takes place only if the door calls it.
  const sockets = new WebSocketServer({ noServer: true });
  server.on('upgrade', (request, socket, head) => {
    door.meet(socket, () => sockets.handleUpgrade(request, socket, head, webSocket => peer.connect(webSocket, request)));
  });

  // A port that is in use is reported as an error event, which becomes a rejection here.
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  const stop = () =>
    new Promise<void>(resolve => {
      // close() calls back once the last connection has ended, so open ones must be cut as well.
      // closeAllConnections() leaves out upgraded sockets, which is why the door has its own call.
      server.close(() => resolve());
      server.closeAllConnections();
      door.sendAway();
      peer.stop();
    });
  // Read back from the server, because port 0 lets the system choose a free one.
  return { port: (server.address() as { port: number }).port, stop };
}

async function answerControl(control: ReturnType<typeof createControl>, request: IncomingMessage, response: ServerResponse): Promise<void> {
  try {
    // Pages of other sites may reach this port through the browser, but they have no business here.
    const { origin, host } = request.headers;
    if (request.method !== 'POST' || (origin && origin !== `http://${host}`)) {
      throw new Error('Only this machine may POST here');
    }
    const { method, params = {} } = JSON.parse(await text(request));
    if (!isControl(control, method)) {
      throw new Error(`Unknown method "${method}". There are: ${Object.keys(control).join(', ')}`);
    }
    // Awaited so that a method may hold its answer back, and so that a rejection ends in the 400
    // below.
    json(response, 200, { result: await (control[method] as (params: object) => unknown)(params) });
  } catch (failure) {
    json(response, 400, { error: failure instanceof Error ? failure.message : String(failure) });
  }
}

function json(response: ServerResponse, status: number, body: unknown): void {
  response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' }).end(JSON.stringify(body));
}

function isControl(control: object, method: unknown): method is keyof Controls {
  // Own names alone count, otherwise "toString" would pass as a method.
  return typeof method === 'string' && Object.hasOwn(control, method);
}
