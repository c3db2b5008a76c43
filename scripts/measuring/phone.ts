import { type BrowserContext, type CDPSession, expect, type Page } from '@playwright/test';
import { median } from './measurement.ts';
import { probe } from './probe.ts';

// A phone on the road: a slow processor, 10 Mbit/s, 40 ms to the server.
const SLOW_DOWN = 4;
export const LATENCY_MS = 40;
const NETWORK = { offline: false, latency: LATENCY_MS, downloadThroughput: 10e6 / 8, uploadThroughput: 5e6 / 8 };
const PATIENCE_MS = 60_000;

/** Beside the client's files while it is measured: a number, and nothing else. */
export const BARE_PAGE = '/bare.html';

/** Not by `waitForFunction`: that loads the test tool's own script into the page, which takes 90 ms of the time that is being measured. */
async function untilSeen(page: Page): Promise<void> {
  await expect.poll(() => page.evaluate(() => seen.shownAt), { intervals: [100], timeout: PATIENCE_MS }).toBeGreaterThan(0);
}

/** Somebody's browser. Its tabs share the cache: the second one is a second visit. */
export class Phone {
  private readonly context: BrowserContext;
  private readonly url: string;

  constructor(context: BrowserContext, url: string) {
    this.context = context;
    this.url = url;
  }

  /** Opens an address in a new tab, and waits until something that matches `shows` is painted with a text that matches `text`. */
  async open(path: string, shows: string, { text = /(?:)/, slowDown = SLOW_DOWN } = {}): Promise<Tab> {
    const page = await this.context.newPage();
    page.setDefaultTimeout(PATIENCE_MS);
    const cdp = await this.context.newCDPSession(page);
    const tab = new Tab(page, cdp);
    await cdp.send('Network.enable');
    // The processor's time: what other programs take of the machine is left out.
    await cdp.send('Performance.enable', { timeDomain: 'threadTicks' });
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: slowDown });
    await cdp.send('Network.emulateNetworkConditions', NETWORK);
    await page.addInitScript(probe, { shows, text: text.source });
    await page.goto(this.url + path, { waitUntil: 'commit' });
    await untilSeen(page);
    tab.start = {
      ...(await page.evaluate(() => ({
        ms: seen.shownAt,
        firstPaintMs: performance.getEntriesByName('first-contentful-paint')[0]?.startTime ?? NaN,
      }))),
      kB: tab.kB,
    };
    return tab;
  }
}

/** What something has cost the page. */
export interface Cost {
  readonly ms: number;
  /** Fetched files, as they went over the wire. */
  readonly kB: number;
  readonly mainThreadMs: number;
  /** 0 if none took more than 50 ms. */
  readonly longestTaskMs: number;
  readonly layouts: number;
  /** How many messages have changed the page, and how long the middle one took from its arrival to the screen. */
  readonly updates: number;
  readonly messageToScreenMs: number;
}

export class Tab {
  readonly page: Page;
  /** From the call of the address until what `open` waited for. */
  start = { ms: NaN, firstPaintMs: NaN, kB: NaN };
  /** All that it has fetched so far. */
  kB = 0;
  private readonly cdp: CDPSession;

  constructor(page: Page, cdp: CDPSession) {
    this.page = page;
    this.cdp = cdp;
    cdp.on('Network.loadingFinished', ({ encodedDataLength }) => (this.kB += encodedDataLength / 1000));
  }

  /** The cost of all that happens until `action` is done. */
  async during(action: () => Promise<unknown>): Promise<Cost> {
    const from = await this.page.evaluate(() => ((seen.lags = []), performance.now()));
    const [kB, before] = [this.kB, await this.metrics()];
    await action();
    const after = await this.metrics();
    const { to, lags, tasks } = await this.page.evaluate(() => ({ to: performance.now(), lags: seen.lags, tasks: seen.tasks }));
    return {
      ms: to - from,
      kB: this.kB - kB,
      mainThreadMs: (after['TaskDuration'] - before['TaskDuration']) * 1000,
      longestTaskMs: Math.max(0, ...tasks.filter(({ at }) => at >= from).map(({ ms }) => ms)),
      layouts: after['LayoutCount'] - before['LayoutCount'],
      updates: lags.length,
      messageToScreenMs: median(lags),
    };
  }

  /** The cost of a tap or a key in `action`. Its `ms` are the page's own: from that input until `shows` is painted. */
  async untilShown(action: () => Promise<unknown>, shows: string, text = /(?:)/): Promise<Cost> {
    const cost = await this.during(async () => {
      await this.page.evaluate(wanted => seen.watchFor(wanted), { shows, text: text.source });
      await action();
      await untilSeen(this.page);
    });
    return { ...cost, ms: await this.page.evaluate(() => seen.shownAt - seen.askedAt) };
  }

  /** The emulated line hands a long message to the page in thousands of pieces, and the page's main thread pays for each. */
  async liftNetworkLimit(): Promise<void> {
    await this.cdp.send('Network.disable');
  }

  /** What the page holds on to, without its garbage. */
  async heapMB(): Promise<number> {
    await this.cdp.send('HeapProfiler.collectGarbage');
    await this.cdp.send('HeapProfiler.collectGarbage');
    return (await this.cdp.send('Runtime.getHeapUsage')).usedSize / 1e6;
  }

  private async metrics(): Promise<Record<string, number>> {
    const { metrics } = await this.cdp.send('Performance.getMetrics');
    return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
  }
}
