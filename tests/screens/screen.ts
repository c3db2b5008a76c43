import type { Page } from '@playwright/test';
import type { Site } from '../site.ts';

/** One row of the road that checks the look. It is walked in German and in English: find things by tag or alias, not by text. */
export interface Screen {
  readonly name: string;
  readonly path: string;
  /** The administrator by itself; null for a stranger. */
  readonly user?: string | null;
  /** Changes the simulated world before the address is opened. */
  readonly before?: (site: Site) => Promise<unknown>;
  /** What is tapped, one after the other, to get there: selectors, or a function for more than taps. */
  readonly steps?: readonly string[] | ((page: Page, site: Site) => Promise<unknown>);
  /** The selector of something that is there only when the screen is complete. */
  readonly shows: string;
}
