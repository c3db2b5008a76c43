/*
 * Checks the production chart and its details against a site with a grid meter, an enabled and a
 * disabled producer, and a DC charger. The values are given in watts and expected in kilowatts.
 */
import { expect, test } from 'vitest';
import { createConfig } from '@shared/edge/site.fixture';
import { contextOf, draw, translate, valuesByName } from '../../chart.fixture';
import { detailChart } from '../../phase-accurate';
import { getProductionDetails, productionChart } from './production-chart';

const config = createConfig({
  _sum: [''],
  meter0: ['Meter.Socomec.Threephase', { type: 'GRID' }],
  meter1: ['Tirvane.Brosk.PvMeter'],
  meter2: ['Tirvane.Brosk.PvMeter', { enabled: false }],
  charger0: ['Kostal.Piko.Charger'],
});
const detailsOf = (id: string) => getProductionDetails(config, config.getComponent(id)!, translate);

/**
 * The enabled meter1 has no values here, so it is absent from the expected series.
 */
const KNOWN = {
  '_sum/ProductionActivePower': [6000, 1400, null],
  '_sum/ProductionAcActivePowerL1': [1000, 1000, null],
  '_sum/ProductionDcActualPower': [3000, null, null],
  'meter2/ActivePower': [400, 0, null],
  'charger0/ActualPower': [3000, null, null],
};

// At the first step the phase has 1000 of its own and 3000 / 3 from the DC side, together 2. At
// the second the DC side is null and the phase's own 1 remains; with both null the result is null.
test('each phase gets a third of the DC side, and a disabled producer keeps its past', () => {
  expect(valuesByName(draw(productionChart(contextOf(config), { showTotal: true, showPhases: true }), 'line', KNOWN))).toEqual({
    TOTAL: [6, 1.4, null],
    'Phase L1': [2, 1, null],
    'My meter2': [0.4, 0, null],
    'My charger0': [3, null, null],
  });
  expect(valuesByName(draw(detailChart(detailsOf('_sum')!.chart)(contextOf(config)), 'line', KNOWN))).toEqual({
    TOTAL: [6, 1.4, null],
    'Phase L1': [2, 1, null],
  });
  // Without the total the phases are ignored, even though they are switched on.
  const whole = draw(productionChart(contextOf(config), { showTotal: false, showPhases: true }), 'line', KNOWN);
  expect(valuesByName(whole)).toEqual({ production: [6, 1.4, null] });
});

test('only the sum and the enabled producers have details', () => {
  // A null result is falsy and filters the id out: meter0 measures the grid, and meter2 is
  // disabled.
  expect(Object.keys(config.components).filter(detailsOf)).toEqual(['_sum', 'meter1', 'charger0']);
});
