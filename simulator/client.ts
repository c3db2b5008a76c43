import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';
import type { Controls } from './control.ts';

export interface Simulator {
  url: string;
  port: number;
  peer<M extends keyof Controls>(method: M, params?: Controls[M]['params']): Promise<Controls[M]['result']>;
  stop(): Promise<void>;
}

/** Starts a simulator in a process of its own, on a free port. */
export async function startSimulator(options: { scenario?: string; client?: string; at?: string } = {}): Promise<Simulator> {
  const main = fileURLToPath(new URL('./main.ts', import.meta.url));
  const args = Object.entries(options).flatMap(([name, value]) => (value === undefined ? [] : [`--${name}`, value]));
  const env = { NODE_COMPILE_CACHE: fileURLToPath(new URL('../node_modules/.cache/simulator', import.meta.url)), ...process.env };
  const child = spawn(process.execPath, [main, '--port', '0', ...args], { stdio: ['ignore', 'pipe', 'inherit'], env });
  const ended = new Promise<void>(resolve => child.once('exit', () => resolve()));
  const port = await new Promise<number>((resolve, reject) => {
    createInterface(child.stdout).once('line', line => resolve(JSON.parse(line).port));
    void ended.then(() => reject(new Error('The simulator ended before it was ready')));
  });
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
      child.kill();
      await ended;
    },
  };
}
