// What is checked without a browser, in its parts: `npm run check` runs them alone, `npm test` before the browser tests.
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { run } from './tools.ts';

const results = mkdtempSync(join(tmpdir(), 'client-test-'));
let passed = 0;
let failed = 0;

export async function check(name: string, isGood: Promise<boolean>): Promise<boolean> {
  const started = Date.now();
  const good = await isGood;
  console.log(`${good ? 'ok    ' : 'FAILED'} ${name} (${Math.round((Date.now() - started) / 1000)} s)`);
  if (good) {
    passed++;
  } else {
    failed++;
  }
  return good;
}

/** Runs a test runner that writes its counts to a file. Without the file it has not even started. */
export async function count(
  name: string,
  start: (file: string) => Promise<boolean>,
  read: (report: never) => [number, number],
): Promise<void> {
  const file = join(results, `${name}.json`);
  const isGood = await start(file);
  try {
    const [good, bad] = read(JSON.parse(readFileSync(file, 'utf8')) as never);
    passed += good;
    failed += isGood ? bad : Math.max(bad, 1);
    console.log(`${name}: ${good} passed, ${bad} failed`);
  } catch {
    failed++;
    console.log(`FAILED ${name} didn't run`);
  }
}

export function checkSources(): Promise<unknown> {
  return Promise.all([
    check('format', run('prettier', ['--check', '--log-level', 'warn', '.'])),
    check('lint', run('eslint', ['.', '--max-warnings', '0'])),
    // The second run leaves the tests out: what only they call is not used either.
    check(
      'nothing unused',
      run('knip', ['--no-progress']).then(async isGood => (await run('knip', ['--no-progress', '--production'])) && isGood),
    ),
    check('types of the client and its templates', run('ngc', ['--noEmit', '-p', 'tsconfig.json'])),
    check('types of the simulator, scripts and browser tests', run('tsc', ['--noEmit', '-p', 'tsconfig.tools.json'])),
    check('texts', run('node', ['scripts/check-texts.ts'])),
  ]);
}

export function runUnitTests(): Promise<void> {
  return count(
    'rules',
    file => run('vitest', ['run', '--reporter=minimal', '--silent=passed-only', '--reporter=json', `--outputFile.json=${file}`]),
    ({ numPassedTests, numFailedTests }: { numPassedTests: number; numFailedTests: number }) => [numPassedTests, numFailedTests],
  );
}

/** Ends the run with the sum of everything above. */
export function tellResult(): void {
  console.log(`${passed} passed, ${failed} failed`);
  process.exitCode = failed > 0 ? 1 : 0;
}
