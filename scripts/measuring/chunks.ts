/*
 * Prints, from the build's statistics, the scripts of 20 kB or more, largest first, each with the
 * six packages or folders that fill most of it.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What the first load and the larger chunks are made of. */
export function printChunks(folder: string): void {
  const { outputs } = JSON.parse(readFileSync(join(folder, 'browser-stats.json'), 'utf8')) as {
    outputs: Record<string, { bytes: number; entryPoint?: string; inputs: Record<string, { bytesInOutput: number }> }>;
  };
  console.log('\nkB in each file, before compression');
  for (const [file, { bytes, entryPoint, inputs }] of Object.entries(outputs).sort(([, a], [, b]) => b.bytes - a.bytes)) {
    if (bytes < 20_000 || !file.endsWith('.js')) {
      continue;
    }
    const parts: Record<string, number> = {};
    for (const [path, { bytesInOutput }] of Object.entries(inputs)) {
      // Groups by package, with its scope if it has one, or else by the first four parts of the
      // path: `src/app/edge/live/live.ts` counts for `src/app/edge/live`.
      const name = /node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(path)?.[1] ?? path.split('/').slice(0, 4).join('/');
      parts[name] = (parts[name] ?? 0) + bytesInOutput;
    }
    const largest = Object.entries(parts).sort(([, a], [, b]) => b - a);
    const list = largest.slice(0, 6).map(([name, size]) => `${name} ${Math.round(size / 1000)}`);
    console.log(`  ${String(Math.round(bytes / 1000)).padStart(5)}  ${entryPoint ?? file}: ${list.join(', ')}`);
  }
}
