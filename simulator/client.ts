import { once } from 'node:events';
import { MessageChannel, Worker } from 'node:worker_threads';
import type { Controls } from './control.ts';

export interface Simulator {
  url: string;
  port: number;
  peer<M extends keyof Controls>(method: M, params?: Controls[M]['params']): Promise<Controls[M]['result']>;
  stop(): Promise<void>;
}

// One for all: a process for each test would cost a sixth of the tests' time. In the caller's own thread, a year of history would hold it up.
let thread: Worker | undefined;

/** Starts a simulator on a free port. */
export async function startSimulator({ at, ...options }: { scenario?: string; client?: string; at?: string } = {}): Promise<Simulator> {
  thread ??= new Worker(new URL('./thread.ts', import.meta.url), { execArgv: [] });
  thread.unref();
  const { port1, port2: line } = new MessageChannel();
  thread.postMessage({ options: { ...options, port: 0, at: at === undefined ? undefined : Date.parse(at) }, line }, [line]);
  const [port] = (await once(port1, 'message')) as [number];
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
      port1.postMessage('stop');
      await once(port1, 'message');
      port1.close();
    },
  };
}
