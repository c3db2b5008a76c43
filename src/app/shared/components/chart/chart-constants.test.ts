/*
 * Checks helpers of the charts in one table: step sizes, the test for negative values, the order
 * of time units, and texts. The results are computed while the table is built, so a call that
 * throws stops the file and not just its row. The compiler is imported first for Angular code that
 * is compiled at run time.
 */
import '@angular/compiler';
import { expect, test } from 'vitest';
import { ChartConstants, ChronoUnit } from '@shared/libraries';

/**
 * Returns the last part of a key, so the expected texts need no language file.
 */
const translate = { instant: (key: string) => key.split('.').at(-1)! };
const { BAR_CHART_DATALABELS, ToolTips } = ChartConstants.Plugins;

test.each([
  ['the steps from 0 to 100', ChartConstants.calculateStepSize(0, 100), 20],
  ['the steps of an axis upside down', ChartConstants.calculateStepSize(10, 0), undefined],
  ['values with a gap', ChartConstants.isDataSeriesPositive([{ data: [0, null] }, { data: [5] }]), true],
  ['a value below 0', ChartConstants.isDataSeriesPositive([{ data: [0] }, { data: [5, -1] }]), false],
  ['days and hours', ChronoUnit.isAtLeast('Hours', 'Days'), false],
  ['days and days', ChronoUnit.isAtLeast('Days', 'Days'), true],
  [
    'the states of a heat pump',
    [-1, 1, 4, 5].map(state => ToolTips.HEAT_PUMP_SUFFIX(translate, state)),
    ['undefined', 'lock', 'switchOnCom', ''],
  ],
  ['the figure above a bar', BAR_CHART_DATALABELS('kWh').formatter(1234.5), '1.235\u00a0kWh'],
])('%s', (_, result, expected) => {
  expect(result).toEqual(expected);
});
