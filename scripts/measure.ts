// Tells how long people wait, each figure beside its aim. Each file in `figures` holds the measurements of one area.
// `npm run measure -- history` takes one area only, `-g year` the measurements with that word; `--rounds 5` decides how often it looks.
import { globSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { parseArgs } from 'node:util';
import { type Browser, chromium } from '@playwright/test';
import { startSimulator } from '../simulator/client.ts';
import { findChromium } from './chromium.ts';
import { buildClient } from './client-build.ts';
import { printChunks } from './measuring/chunks.ts';
import { type Figure, type Measurement, median } from './measuring/measurement.ts';
import { BARE_PAGE, LATENCY_MS, Phone } from './measuring/phone.ts';
import { shiftDate } from './measuring/probe.ts';
import { startSlowRelay } from './measuring/slow-relay.ts';
import { ROOT } from './tools.ts';

const OUTPUT = 'dist/measure';

/**
 * Every round has its own simulator and browser context, so neither cache nor site state passes
 * from one to the next.
 */
async function measure(browser: Browser, measurement: Measurement, rounds: number): Promise<Figure[][]> {
  const { scenario = 'demo', user = 'admin@example.com', at } = measurement;
  const all: Figure[][] = [];
  // One round more than asked for: with 5 it runs six times, and the first is dropped at the end.
  for (let round = 0; round <= rounds; round++) {
    const simulator = await startSimulator({ scenario, at, client: `${OUTPUT}/browser` });
    try {
      // The cookie below carries this same token, which is how the page is logged in as `user`.
      await simulator.peer('set', { tokens: { measured: user } });
      const url = `http://127.0.0.1:${await startSlowRelay(simulator.port, LATENCY_MS)}`;
      const context = await browser.newContext({ viewport: measurement.viewport ?? { width: 412, height: 915 }, locale: 'de' });
      await context.addCookies([{ name: 'token', value: 'measured', url }]);
      if (at) {
        // A shift and not a fixed time, so the page's clock starts near `at` and runs on. It is
        // worked out anew in each round, as real time has moved.
        await context.addInitScript(shiftDate, Date.parse(at) - Date.now());
      }
      all.push(await measurement.take(new Phone(context, url), simulator.peer));
      await context.close();
    } finally {
      await simulator.stop();
    }
  }
  // The first round warms up the machine.
  return all.slice(1);
}

function print(rounds: Figure[][]): void {
  // Figures are matched by their place in the list, with name and unit from the first round, so
  // every round must give them in the same order.
  rounds[0].forEach(({ name, unit }, index) => {
    const value = median(rounds.map(figures => figures[index].value));
    const aim = median(rounds.map(figures => figures[index].aim ?? NaN));
    // Compares the values before rounding: 100.4 against an aim of 100 prints as 100 and is still
    // missed. A figure without an aim has NaN here and gets no verdict.
    const verdict = Number.isNaN(aim) ? '' : `aim ${Math.round(aim)}${value <= aim ? '' : ', MISSED'}`;
    console.log(`  ${value.toFixed(value < 10 ? 1 : 0).padStart(7)} ${unit.padEnd(5)} ${verdict.padEnd(18)} ${name}`);
  });
}

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { rounds: { type: 'string', default: '5' }, grep: { type: 'string', short: 'g', default: '' } },
});
/**
 * The file names are the areas, so a new file in that folder can be measured without being listed
 * anywhere.
 */
const known = globSync('*.ts', { cwd: join(ROOT, 'scripts/figures') })
  .map(file => basename(file, '.ts'))
  .sort();
// Written with "not" so that a text which is no number is refused too: NaN is neither below 1 nor
// at least 1.
if (positionals.some(area => !known.includes(area)) || !(Number(values.rounds) >= 1)) {
  console.error(`npm run measure -- [${known.join(' | ')}] [-g word] [--rounds 1 or more]`);
  process.exit(1);
}
if (!(await buildClient({ edition: 'tirvane', peer: 'backend', output: OUTPUT }))) {
  process.exit(1);
}
// Comes after the build, into the folder that the simulator is given as its client.
writeFileSync(join(ROOT, OUTPUT, 'browser', BARE_PAGE), '<!doctype html><title>1</title><b>1</b>');
if (positionals.length === 0) {
  printChunks(join(ROOT, OUTPUT));
}
const browser = await chromium.launch({ executablePath: await findChromium() });
for (const area of positionals.length > 0 ? positionals : known) {
  const measurements: Measurement[] = (await import(`./figures/${area}.ts`)).default;
  // Upper and lower case count. Without `-g` the word is empty, which every name includes.
  for (const measurement of measurements.filter(({ name }) => name.includes(values.grep))) {
    console.log(`\n${area}: ${measurement.name}`);
    print(await measure(browser, measurement, Number(values.rounds)));
  }
}
await browser.close();
