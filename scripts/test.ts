// Checks everything: the sources, the rules, and what users do in a browser with the production builds.
import { check, checkSources, count, runUnitTests, tellResult } from './checks.ts';
import { findChromium } from './chromium.ts';
import { TEST_BUILDS } from './client-build.ts';
import { run } from './tools.ts';

/**
 * Not awaited yet: the sources are checked while the builds below run.
 */
const sources = checkSources();
/**
 * The failure is caught here and not at the await further down, because a rejection during the
 * builds would have no handler and end the process. Null then fails the check for Chromium.
 */
const browser = findChromium().catch((failure: Error) => {
  console.error(failure.message);
  return null;
});
let areBuilt = true;
for (const [client, build] of Object.entries(TEST_BUILDS)) {
  // After a failed build the right side is no longer evaluated, so the remaining builds are not
  // even started.
  areBuilt &&= await check(`${client} build`, build());
}
await sources;
await runUnitTests();

const chromium = await browser;
await check('Chromium is there', Promise.resolve(chromium !== null));
if (chromium && areBuilt) {
  await count(
    'browser',
    file =>
      run('playwright', ['test', '--reporter=line,json', ...process.argv.slice(2)], {
        env: { ...process.env, CHROME_PATH: chromium, PLAYWRIGHT_JSON_OUTPUT_FILE: file },
      }),
    ({ stats }: { stats: { expected: number; flaky: number; unexpected: number } }) => [stats.expected + stats.flaky, stats.unexpected],
  );
}
tellResult();
