/*
 * Passes its arguments on to the simulator and turns the outcome into an exit code.
 */
import { run } from './tools.ts';

process.exitCode = (await run('node', ['simulator/main.ts', ...process.argv.slice(2)])) ? 0 : 1;
