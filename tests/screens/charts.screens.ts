/*
 * Visits the history charts, by default on edge10, and calls a screen complete once a finished
 * chart has its legend. `screen` fills in these defaults, `choose` switches the period and `fault`
 * replaces the answer to the data request. `choose` counts from 0 but nth-child from 1, so
 * choose(2) taps the third button, the month.
 */
import type { Page } from '@playwright/test';
import type { Site } from '../site.ts';
import type { Screen } from './screen.ts';

/**
 * The legend must sit inside an element that is not busy; buttons of a chart still loading do not
 * match.
 */
const DRAWN = '[aria-busy=false] .legend button';
const BACK = 'ax-pickdate > button:first-child';
/**
 * Sent by the peer as an error message and not used as a selector, so it can be German although
 * the screens are walked in both languages.
 */
const TOO_LONG = 'Die Anzeige und der Export von Daten über einen längeren Zeitraum ist derzeit leider nicht möglich';
/**
 * 36 characters five times over, which makes an alias of 180 characters.
 */
const LONG_NAME = 'Dach der Scheune am Weg zum Weiher, '.repeat(5);

/**
 * `more` is spread last, so a row can replace any default: 'offline' swaps the whole path to reach
 * edge3.
 */
const screen = (name: string, path: string, more?: Partial<Screen>): Screen => ({
  name,
  path: `/device/edge10/history${path}`,
  shows: DRAWN,
  ...more,
});

/** Day, week, month, year, total. */
const choose = (kind: number) => ['ax-pickdate .period', `ax-pickdate-popover > button:nth-child(${kind + 1})`];

/**
 * The answer is merged into the fault, so one helper covers a withheld answer, an error and an
 * empty result.
 */
const fault = (answer: object) => (site: Site) =>
  site.peer('fault', { id: 'data', on: { method: 'queryHistoricTimeseriesData' }, ...answer });

/**
 * A function and not a list of selectors, because hovering is not a tap.
 */
async function point(page: Page): Promise<void> {
  // Without this wait the pointer could reach the canvas before the data is drawn.
  await page.locator(DRAWN).first().waitFor();
  await page.locator('canvas').first().hover();
}

export default [
  screen('day', '', { steps: point }),
  screen('month', '', { steps: choose(2) }),
  screen('loading', '', { before: fault({ answer: false }), shows: 'ax-chart-view .spinner' }),
  screen('too long', '', { before: fault({ error: { code: 1, message: TOO_LONG } }), shows: '.banner' }),
  screen('no data', '/gridchart', { before: fault({ result: { timestamps: [], data: {} } }), shows: '.nothing' }),
  screen('offline', '', { path: '/device/edge3/history/gridchart', shows: 'ax-offline' }),
  screen('unknown component', '/productionchart/meter9', { shows: 'ax-chart .state' }),
  screen('autarchy', '/autarchychart', { steps: choose(2) }),
  screen('self-consumption', '/selfconsumptionchart'),
  screen('production', '/productionchart', { steps: choose(3) }),
  screen('producer', '/productionchart/meter1'),
  screen('consumption', '/consumptionchart', { steps: [BACK] }),
  screen('consumer', '/consumptionchart/meter2', { steps: choose(2) }),
  screen('further pages', '/productionchart', {
    before: site => site.peer('set', { edges: { edge10: { config: { components: { meter1: { alias: LONG_NAME } } } } } }),
    steps: ['ax-footer-subnavigation [aria-haspopup]'],
    shows: 'ion-popover .option',
  }),
  screen('grid meter', '/gridchart/meter0'),
  screen('grid week', '/gridchart', { steps: [...choose(1), BACK] }),
  screen('grid month', '/gridchart', { steps: choose(2) }),
  screen('storage', '/storagechart'),
  screen('storage options', '/storagechart', { steps: ['ax-chart-options button'], shows: 'ion-toggle' }),
  screen('current and voltage', '/gridchart/meter0/currentVoltage'),
] satisfies Screen[];
