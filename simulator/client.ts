import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';
import type { JsonObject } from './json.ts';
import type { Drop, Fault } from './protocol/faults.ts';
import type { LogEntry, LogQuery } from './protocol/log.ts';
import type { EdgeConfig, EdgeRecord } from './world/edge.ts';
import type { Account } from './world/world.ts';

export interface SimulatedWorld {
  users: Record<string, Account>;
  tokens: Record<string, string>;
  status: number;
  edges: Record<string, { record: EdgeRecord; config: EdgeConfig; values: Record<string, number | string | null>; everyMs: number }>;
}

/** The control interface: what each method takes and gives. */
export interface Controls {
  reset: { params: { scenario?: string }; result: { version: 1 } };
  get: { params: Record<string, never>; result: SimulatedWorld };
  set: { params: { users?: JsonObject; tokens?: JsonObject; status?: number; edges?: JsonObject }; result: object };
  fault: { params: Fault | { id: string; times: 0 }; result: object };
  release: { params: { id: string; reverse?: boolean }; result: { released: number } };
  connection: { params: { accept?: boolean | 'hang'; drop?: Drop; mute?: boolean }; result: object };
  push: { params: { text: string } | { message: unknown } | { edgeId: string; method: string; params: JsonObject }; result: object };
  log: { params: LogQuery; result: { entries: LogEntry[]; last: number } };
}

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
  const child = spawn(process.execPath, [main, '--port', '0', ...args], { stdio: ['ignore', 'pipe', 'inherit'] });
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
