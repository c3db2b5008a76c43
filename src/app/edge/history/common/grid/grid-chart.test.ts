/*
 * Checks the grid chart by drawing its definition from known channel values and comparing the
 * resulting series and boxes. The cases cover runs of unusual states, the split of signed power
 * into sold and bought, and the difference between lines and bars.
 */
import { expect, test } from 'vitest';
import type { ChartType } from '@shared/components/chart/plot';
import { createConfig } from '@shared/edge/site.fixture';
import { contextOf, draw, valuesByName } from '../../chart.fixture';
import { gridChart } from './grid-chart';

const config = createConfig({ ctrlEssLimiter14a0: ['Controller.Ess.Limiter14a'] });

// An outage needs a mean above 1, so 1.5 and 2 form the run 1-2, while 0 and null do not count.
// For the restriction anything above 0 counts: null ends the run at step 1, and 0.2 starts one
// that lasts until step 5.
test('each run of an outage or a restriction is a box: a gap splits it, and the end of the period closes it', () => {
  const datasets = draw(gridChart(contextOf(config)), 'line', {
    '_sum/GridMode': [1, 1.5, 2, 1, 0, null],
    'ctrlEssLimiter14a0/RestrictionMode': [0, 1, null, 0.2, 1, 1],
  });
  expect(datasets.map(({ name, boxes }) => `${name} ${boxes!.map(({ from, to }) => `${from}-${to}`)}`)).toEqual([
    'OFF_GRID 1-2',
    'RESTRICTION 1-1,3-5',
  ]);
});

test('a phase sells and buys on one line, whatever the others do; it has no bars', () => {
  // The phase keeps its sign, -1000 becoming -1, whereas the site's -500 turns into 0.5 sold and 0
  // bought.
  const known = { '_sum/GridActivePower': [-500, 200], '_sum/GridActivePowerL1': [-1000, null], '_sum/GridSellActiveEnergy': [2500, 0] };
  const shown = (chartType: ChartType) => valuesByName(draw(gridChart(contextOf(createConfig({}), chartType), true), chartType, known));
  expect(shown('line')).toEqual({ gridSellAdvanced: [0.5, 0], gridBuyAdvanced: [0, 0.2], 'Phase L1': [-1, null] });
  expect(shown('bar')).toEqual({ gridSellAdvanced: [2.5, 0] });
});

test('bars keep the sold energy and the seconds as they come; a site without a limiter has no seconds', () => {
  const known = { '_sum/GridSellActiveEnergy': [2500, null], '_sum/GridModeOffGridTime': [1800, null] };
  const bars = (site = config) => valuesByName(draw(gridChart(contextOf(site, 'bar')), 'bar', known));
  // A missing duration counts as 0 seconds, but missing energy stays null. The restriction has no
  // known values here and therefore does not show up.
  expect(bars()).toEqual({ gridSellAdvanced: [2.5, null], OFF_GRID: [1800, 0] });
  expect(bars(createConfig({}))).toEqual({ gridSellAdvanced: [2.5, null] });
});
