// Checks everything: form and types of the sources, the texts, the rules, and what users do in a browser with the production builds.
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findChromium } from './chromium.ts';
import { TEST_BUILDS } from './client-build.ts';
import { run } from './tools.ts';

const results = mkdtempSync(join(tmpdir(), 'client-test-'));
let passed = 0;
let failed = 0;

async function check(name: string, isGood: Promise<boolean>): Promise<boolean> {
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
async function count(name: string, ended: Promise<boolean>, file: string, read: (report: never) => [number, number]): Promise<void> {
  const isGood = await ended;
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

const sources = Promise.all([
  check('format', run('prettier', ['--check', '--log-level', 'warn', '.'])),
  check('lint', run('eslint', ['.', '--max-warnings', '0'])),
  // The second run leaves the tests out: what only they call is not used either.
  check(
    'nothing unused',
    run('knip', ['--no-progress']).then(async isGood => (await run('knip', ['--no-progress', '--production'])) && isGood),
  ),
  check('types of the client', run('tsc', ['--noEmit', '-p', 'tsconfig.json'])),
  check('types of the simulator, scripts and browser tests', run('tsc', ['--noEmit', '-p', 'tsconfig.tools.json'])),
  check('texts', run('node', ['scripts/check-texts.ts'])),
]);
const browser = findChromium().catch((failure: Error) => {
  console.error(failure.message);
  return null;
});
let areBuilt = true;
for (const [client, build] of Object.entries(TEST_BUILDS)) {
  areBuilt &&= await check(`${client} build`, build());
}
await sources;

const unitReport = join(results, 'unit.json');
await count(
  'rules',
  run('vitest', ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${unitReport}`]),
  unitReport,
  ({ numPassedTests, numFailedTests }: { numPassedTests: number; numFailedTests: number }) => [numPassedTests, numFailedTests],
);

const chromium = await browser;
if (!chromium) {
  failed++;
} else if (areBuilt) {
  const roadReport = join(results, 'roads.json');
  await count(
    'browser',
    run('playwright', ['test', '--reporter=line,json', ...process.argv.slice(2)], {
      env: { ...process.env, CHROME_PATH: chromium, PLAYWRIGHT_JSON_OUTPUT_FILE: roadReport },
    }),
    roadReport,
    ({ stats }: { stats: { expected: number; flaky: number; unexpected: number } }) => [stats.expected + stats.flaky, stats.unexpected],
  );
}

console.log(`${passed} passed, ${failed} failed`);
process.exitCode = failed > 0 ? 1 : 0;
