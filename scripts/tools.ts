/*
 * Starts other programs from the project's root and makes sure that none outlives this process.
 * One function gives the running child, the other waits for its end and reduces it to true or
 * false.
 */
import { type ChildProcess, spawn, type SpawnOptions } from 'node:child_process';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = join(dirname(fileURLToPath(import.meta.url)), '..');

/** Starts a program of the project. It ends together with this one. */
export function start(command: string, args: readonly string[], options: SpawnOptions = {}): ChildProcess {
  const child = spawn(command, args, { cwd: ROOT, stdio: 'inherit', ...options });
  child.on('error', ({ message }) => {
    console.error(`"${command}" can't be started: ${message}`);
    process.exit(1);
  });
  // Runs on every `process.exit`, so callers may simply exit and leave no child behind.
  process.on('exit', () => child.kill());
  return child;
}

/** True when the program ended well. */
export function run(command: string, args: readonly string[], options: SpawnOptions = {}): Promise<boolean> {
  return new Promise(resolve => {
    const child = start(command, args, options);
    child.on('close', code => resolve(code === 0));
  });
}

// By default a signal ends Node without an `exit` event, and the children would not be killed.
// Exiting explicitly triggers it.
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => process.exit(1));
}
