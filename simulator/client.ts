import type { Controls } from './control.ts';
import { startServer } from './server.ts';

export interface Simulator {
  url: string;
  port: number;
  peer<M extends keyof Controls>(method: M, params?: Controls[M]['params']): Promise<Controls[M]['result']>;
  stop(): Promise<void>;
}

/** Starts a simulator on a free port, in this process: one of its own for each test would cost a sixth of the tests' time. */
export async function startSimulator({ at, ...options }: { scenario?: string; client?: string; at?: string } = {}): Promise<Simulator> {
  const { port, stop } = await startServer({ ...options, port: 0, at: at === undefined ? undefined : Date.parse(at) });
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
    stop,
  };
}
