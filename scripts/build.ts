/*
 * Turns the command line into one call of buildClient, and its result into the exit code.
 */
import { parseArgs } from 'node:util';
import { buildClient, type ClientBuild } from './client-build.ts';

function readOptions(): ClientBuild {
  // parseArgs throws on an unknown option or a missing value. The message alone is printed,
  // without a stack.
  try {
    return parseArgs({
      options: {
        edition: { type: 'string', default: 'tirvane' },
        peer: { type: 'string', default: 'backend' },
        settings: { type: 'string' },
        output: { type: 'string', default: 'dist/client' },
      },
    }).values;
  } catch (failure) {
    console.error((failure as Error).message);
    process.exit(1);
  }
}

process.exitCode = (await buildClient(readOptions())) ? 0 : 1;
