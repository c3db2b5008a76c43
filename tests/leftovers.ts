import type { Page } from '@playwright/test';
import { expect, type Site } from './site.ts';

/** Messages fade and requests are gathered within this time. What waits longer is something that a screen keeps going. */
const SHORT_MS = 10_000;
/** The frame around all screens asks the status service. */
const FRAME_TIMERS = ['every 300000 ms'];

interface Running {
  timers: string[];
  charts: number;
}

/** Runs in the page, before the client. */
function keepBooks(shortMs: number): void {
  const timers = new Map<unknown, string>();
  const canvases = new Set<HTMLCanvasElement & { chart?: { canvas: unknown } }>();
  const { setTimeout, setInterval, clearTimeout, clearInterval } = window;
  const { getContext } = HTMLCanvasElement.prototype;
  const running = (): Running => ({
    timers: [...timers.values()],
    // A destroyed chart lets go of its canvas.
    charts: [...canvases].filter(({ chart }) => chart?.canvas).length,
  });
  Object.assign(window, {
    running,
    setTimeout(run: (...values: unknown[]) => void, ms = 0, ...values: unknown[]) {
      const id = setTimeout(() => (timers.delete(id), run(...values)), ms);
      return ms > shortMs ? (timers.set(id, `after ${ms} ms`), id) : id;
    },
    setInterval(run: () => void, ms: number, ...values: unknown[]) {
      const id = setInterval(run, ms, ...values);
      return (timers.set(id, `every ${ms} ms`), id);
    },
    clearTimeout: (id: number) => (timers.delete(id), clearTimeout(id)),
    clearInterval: (id: number) => (timers.delete(id), clearInterval(id)),
  });
  Object.assign(HTMLCanvasElement.prototype, {
    getContext(this: HTMLCanvasElement, ...values: unknown[]) {
      canvases.add(this);
      return Reflect.apply(getContext, this, values);
    },
  });
}

/** Tells what goes on in the page and at the sites, whichever screen has begun it. */
export class Leftovers {
  private readonly page: Page;
  private readonly site: Site;

  constructor(page: Page, site: Site) {
    this.page = page;
    this.site = site;
  }

  /** Before the client is opened, and after the browser's clock is set. */
  async watch(): Promise<void> {
    await this.page.addInitScript(keepBooks, SHORT_MS);
  }

  /**
   * For a screen that needs nothing itself, except that the list of sites is asked again from time to time. The open site tells its state
   * to the header; a page that is kept for a return keeps the picture of its charts.
   */
  async expectNone({ openSite, isList, keptCharts = 0 }: { openSite?: string; isList?: boolean; keptCharts?: number } = {}): Promise<void> {
    await expect
      .poll(async () => ({
        subscriptions: (await this.site.peer('get')).subscriptions,
        ...(await this.page.evaluate<Running>('running()')),
      }))
      .toEqual({
        subscriptions: [{ channels: openSite ? { [openSite]: ['_sum/State'] } : {}, logs: [] }],
        timers: isList ? [...FRAME_TIMERS, 'every 300000 ms'] : FRAME_TIMERS,
        charts: keptCharts,
      });

    // A poll may also be a chain of short waits.
    const { last } = await this.site.peer('log', {});
    await this.page.clock.fastForward('02:00');
    // All that comes within this time: what the open site is asked may come first.
    const asked = await this.site.log({ dir: 'in', after: last, count: 99, waitMs: 300 });
    // To the page, the open site has said nothing for two minutes.
    expect(asked.map(({ method }) => method).filter(method => !/^subscribe(Edges|Channels)$/.test(method!))).toEqual([]);
  }
}
