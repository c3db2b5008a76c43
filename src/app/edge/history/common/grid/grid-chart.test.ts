import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { contextOf, draw, valuesByName } from '../../chart.fixture';
import { gridChart } from './grid-chart';

const config = createConfig({ ctrlEssLimiter14a0: ['Controller.Ess.Limiter14a'] });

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

test('bars keep the sold energy and the seconds as they come; a site without a limiter has no seconds', () => {
  const known = { '_sum/GridSellActiveEnergy': [2500, null], '_sum/GridModeOffGridTime': [1800, null] };
  const bars = (site = config) => valuesByName(draw(gridChart(contextOf(site, 'bar')), 'bar', known));
  expect(bars()).toEqual({ gridSellAdvanced: [2.5, null], OFF_GRID: [1800, 0] });
  expect(bars(createConfig({}))).toEqual({ gridSellAdvanced: [2.5, null] });
});
