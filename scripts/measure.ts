// Tells how long people wait: for the list of sites, for the first live value, and for each new value. `--rounds 5` decides how often it looks.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { type Browser, type BrowserContext, type CDPSession, chromium } from '@playwright/test';
import { startSimulator } from '../simulator/client.ts';
import { findChromium } from './chromium.ts';
import { buildClient } from './client-build.ts';
import { startSlowRelay } from './slow-relay.ts';
import { ROOT } from './tools.ts';

const OUTPUT = 'dist/measure';
// A phone on the road: a slow processor, 10 Mbit/s, 40 ms to the server.
const SLOW_DOWN = 4;
const LATENCY_MS = 40;
const NETWORK = { offline: false, latency: LATENCY_MS, downloadThroughput: 10e6 / 8, uploadThroughput: 5e6 / 8 };
const VIEWPORT = { width: 412, height: 915 };

interface Page {
  readonly name: string;
  readonly path: string;
  readonly scenario: string;
  readonly user: string;
  /** The first of these that shows a figure ends the wait. */
  readonly selector: string;
}

const PAGES: Page[] = [
  { name: 'list of sites', path: '/overview', scenario: 'demo', user: 'installer@example.com', selector: 'ax-overview a' },
  { name: 'live', path: '/device/edge0/live', scenario: 'demo', user: 'owner@example.com', selector: 'ax-live .value, ax-live b' },
  { name: '500 cards', path: '/device/edge0/live', scenario: 'cards-500', user: 'owner@example.com', selector: 'ax-live .value' },
];

type Figures = Record<string, number>;

/** Runs in the page: notes when the first figure is painted, and how long each later message takes to the screen. */
function watch(selector: string): void {
  const seen = { first: 0, lags: [] as number[], arrived: 0 };
  Object.assign(globalThis, { seen });
  const afterPaint = (done: () => void) =>
    requestAnimationFrame(() => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = done;
      port2.postMessage(0);
    });
  const look = () => {
    const isShown = [...document.querySelectorAll(selector)].some(
      element => /[1-9]/.test(element.textContent ?? '') && element.getClientRects().length,
    );
    afterPaint(isShown ? () => (seen.first = performance.now()) : look);
  };
  requestAnimationFrame(look);
  new MutationObserver(() => {
    const { arrived } = seen;
    if (arrived) {
      seen.arrived = 0;
      afterPaint(() => seen.lags.push(performance.now() - arrived));
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
  const Original = WebSocket;
  globalThis.WebSocket = class extends Original {
    constructor(url: string | URL) {
      super(url);
      this.addEventListener('message', () => (seen.arrived = seen.first && performance.now()));
    }
  };
}

declare const seen: { first: number; lags: number[] };

async function visit(context: BrowserContext, url: string, page: Page, stayMs: number): Promise<Figures> {
  const tab = await context.newPage();
  const cdp = await context.newCDPSession(tab);
  let bytes = 0;
  cdp.on('Network.loadingFinished', event => (bytes += event.encodedDataLength));
  await cdp.send('Network.enable');
  await cdp.send('Performance.enable', { timeDomain: 'threadTicks' });
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOW_DOWN });
  await cdp.send('Network.emulateNetworkConditions', NETWORK);
  await tab.addInitScript(watch, page.selector);
  await tab.goto(url + page.path, { waitUntil: 'commit' });
  await tab.waitForFunction(() => seen.first > 0, undefined, { timeout: 60_000, polling: 100 });
  const figures: Figures = { 'ms to the first figure': await tab.evaluate(() => seen.first), 'kB until then': bytes / 1000 };
  if (stayMs > 0) {
    await tab.waitForTimeout(3000);
    const before = await busyMs(cdp);
    await tab.waitForTimeout(stayMs);
    figures['ms of main thread per second'] = ((await busyMs(cdp)) - before) / (stayMs / 1000);
    figures['ms from a message to the screen'] = median(await tab.evaluate(() => seen.lags));
  }
  await tab.close();
  return figures;
}

async function busyMs(cdp: CDPSession): Promise<number> {
  const { metrics } = await cdp.send('Performance.getMetrics');
  return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0) * 1000;
}

async function measure(browser: Browser, url: string, page: Page, rounds: number): Promise<void> {
  const all: Record<string, number[]> = {};
  const note = (prefix: string, figures: Figures) =>
    Object.entries(figures).forEach(([name, value]) => (all[prefix + name] ??= []).push(value));
  for (let round = 0; round <= rounds; round++) {
    const context = await browser.newContext({ viewport: VIEWPORT, locale: 'de' });
    await context.addCookies([{ name: 'token', value: 'measured', url }]);
    const cold = await visit(context, url, page, 0);
    const warm = await visit(context, url, page, page.path.endsWith('live') ? 5000 : 0);
    await context.close();
    // The first round warms up the machine.
    if (round > 0) {
      note('cold: ', cold);
      note('warm: ', warm);
    }
  }
  console.log(`\n${page.name}`);
  Object.entries(all).forEach(([name, values]) => console.log(`  ${median(values).toFixed(0).padStart(6)}  ${name}`));
}

function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[values.length >> 1] ?? NaN;
}

/** What the first load and the larger chunks are made of. */
function printChunks(): void {
  const { outputs } = JSON.parse(readFileSync(join(ROOT, OUTPUT, 'browser-stats.json'), 'utf8')) as {
    outputs: Record<string, { bytes: number; entryPoint?: string; inputs: Record<string, { bytesInOutput: number }> }>;
  };
  console.log('\nkB in each file, before compression');
  for (const [file, { bytes, entryPoint, inputs }] of Object.entries(outputs).sort(([, a], [, b]) => b.bytes - a.bytes)) {
    if (bytes < 20_000 || !file.endsWith('.js')) {
      continue;
    }
    const parts: Record<string, number> = {};
    for (const [path, { bytesInOutput }] of Object.entries(inputs)) {
      const name = /node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(path)?.[1] ?? path.split('/').slice(0, 4).join('/');
      parts[name] = (parts[name] ?? 0) + bytesInOutput;
    }
    const largest = Object.entries(parts).sort(([, a], [, b]) => b - a);
    const list = largest.slice(0, 6).map(([name, size]) => `${name} ${Math.round(size / 1000)}`);
    console.log(`  ${String(Math.round(bytes / 1000)).padStart(5)}  ${entryPoint ?? file}: ${list.join(', ')}`);
  }
}

const { values } = parseArgs({ options: { rounds: { type: 'string', default: '5' } } });
if (!(await buildClient({ edition: 'tirvane', peer: 'backend', output: OUTPUT }))) {
  process.exit(1);
}
printChunks();
for (const page of PAGES) {
  const simulator = await startSimulator({ scenario: page.scenario, client: `${OUTPUT}/browser` });
  await simulator.peer('set', { tokens: { measured: page.user } });
  const relay = await startSlowRelay(simulator.port, LATENCY_MS);
  const browser = await chromium.launch({ executablePath: await findChromium() });
  await measure(browser, `http://127.0.0.1:${relay}`, page, Number(values.rounds));
  await browser.close();
  await simulator.stop();
}
