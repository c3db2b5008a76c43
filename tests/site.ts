import { test as base, expect, type Page } from '@playwright/test';
import type { LogEntry, LogQuery } from '../simulator/protocol/log.ts';
import { type Simulator, startSimulator } from '../simulator/client.ts';

export { expect };

/** The simulated sites of one test, and what a test does with them again and again. */
export class Site {
  readonly peer: Simulator['peer'];
  readonly url: string;
  private readonly page: Page;
  private readonly simulator: Simulator;
  private readonly at: string | undefined;

  constructor(page: Page, simulator: Simulator, at?: string) {
    this.at = at;
    this.page = page;
    this.simulator = simulator;
    this.peer = simulator.peer;
    this.url = simulator.url;
  }

  /** Opens an address as somebody who has logged in on this device before. */
  async open(path: string, username = 'owner@example.com'): Promise<void> {
    const token = `token of ${username}`;
    await this.peer('set', { tokens: { [token]: username } });
    await this.page.context().addCookies([{ name: 'token', value: encodeURIComponent(token), url: this.simulator.url }]);
    await this.page.goto(this.simulator.url + path);
  }

  /** The same sites in the browser of somebody else. */
  besides(page: Page): Site {
    return new Site(page, this.simulator, this.at);
  }

  /** Sets the browser's clock to that of the sites. It runs on from there, and the test can move it. */
  async keepTime(): Promise<void> {
    await this.page.clock.install({ time: this.at });
  }

  /** Opens an address as a stranger. */
  async visit(path = '/'): Promise<void> {
    await this.page.goto(this.simulator.url + path);
  }

  /** The cards of controllers come after the others. For sites with a cluster of charging stations: waits until they have asked too. */
  async controllersSubscribed(): Promise<void> {
    await expect
      .poll(async () => (await this.log({ dir: 'in', method: 'subscribeChannels' })).at(-1)?.text)
      .toContain('evcsCluster0/State');
  }

  /** What has gone over the wire. With `waitMs` it waits until `count` entries match. */
  async log(query: LogQuery): Promise<LogEntry[]> {
    return (await this.peer('log', query)).entries;
  }
}

interface Fixtures {
  site: Site;
  /** The simulator's scenario, and the build of the client that it serves: for a Backend, or for an Edge. */
  scenario: string;
  client: 'backend' | 'edge' | 'development';
  /** The time from which the sites' day goes on, as an ISO text. By itself it is that of this machine. */
  at: string | undefined;
  /** Each test ends with a look at the page's errors. */
  noErrors: void;
}

export const test = base.extend<Fixtures>({
  scenario: ['demo', { option: true }],
  client: ['backend', { option: true }],
  at: [undefined, { option: true }],
  site: async ({ page, scenario, client, at }, use) => {
    const simulator = await startSimulator({ scenario, client: `dist/test/${client}/browser`, at });
    await use(new Site(page, simulator, at));
    await simulator.stop();
  },
  noErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      page.on('pageerror', error => errors.push(String(error)));
      page.on('console', message => {
        if (/Content Security Policy|ERROR|NG0|Cannot (read|set)|is not a function/.test(message.text())) {
          errors.push(message.text());
        }
      });
      await use();
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
});
