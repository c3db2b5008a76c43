import type { Page } from '@playwright/test';
import type { Screen } from './screen.ts';

const DRAWN = '[aria-busy=false] .legend button';

const page = (name: string, path: string, more?: Partial<Screen>): Screen => ({ name, path: `/device/${path}`, shows: DRAWN, ...more });

const point = async (page: Page) => {
  await page.locator(DRAWN).first().waitFor();
  await page.locator('canvas').first().hover();
};

export default [
  page('energy', 'edge0/history', { steps: point }),
  page('storage', 'edge1/history/storagechart'),
  page('storage options', 'edge0/history/storagechart', { steps: [DRAWN, 'ax-chart-options button'], shows: 'ion-toggle' }),
  page('current and voltage', 'edge0/history/gridchart/meter0/currentVoltage'),
] satisfies Screen[];
