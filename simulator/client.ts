import { type ChildProcess, fork } from 'node:child_process';
import type { Controls } from './control.ts';
import type { Order } from './host.ts';

export interface Simulator {
  url: string;
  port: number;
  peer<M extends keyof Controls>(method: M, params?: Controls[M]['params']): Promise<Controls[M]['result']>;
  stop(): Promise<void>;
}

// One for all: a process for each test would cost a sixth of the tests' time. Now and then, Node can't end a thread that has served sockets.
let host: ChildProcess | undefined;
let lastId = 0;
const waiting = new Map<number, (answer: { port: number }) => void>();

/** The host lets this process end, unless an answer is awaited. */
function order(message: Order): Promise<{ port: number }> {
  host ??= startHost();
  host.channel!.ref();
  host.send(message);
  return new Promise(resolve => waiting.set(message.id, resolve));
}

function startHost(): ChildProcess {
  const started = fork(new URL('./host.ts', import.meta.url), { execArgv: [] });
  started.unref();
  started.on('message', (answer: { id: number; port: number }) => {
    waiting.get(answer.id)?.(answer);
    waiting.delete(answer.id);
    if (waiting.size === 0) {
      started.channel?.unref();
    }
  });
  return started;
}

/** Starts a simulator on a free port. */
export async function startSimulator({ at, ...options }: { scenario?: string; client?: string; at?: string } = {}): Promise<Simulator> {
  const id = ++lastId;
  const { port } = await order({ id, start: { ...options, port: 0, at: at === undefined ? undefined : Date.parse(at) } });
  const url = `http://127.0.0.1:${port}`;
  return {
    url,
    port,
    async peer(method, params) {
      const response = await fetch(`${url}/__peer`, { method: 'POST', body: JSON.stringify({ method, params }) });
      const { result, error } = (await response.json()) as { result: never; error?: string };
      if (error !== undefined) {
        throw new Error(error);
      }
      return result;
    },
    async stop() {
      await order({ id });
    },
  };
}
