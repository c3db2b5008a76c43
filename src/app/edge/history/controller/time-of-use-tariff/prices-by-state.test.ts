/*
 * Checks how prices and states become the bars of the tariff chart, and where its price axis
 * begins. The translation used here returns the last part of a key, so datasets are compared by
 * that short name.
 */
import { expect, test, vi } from 'vitest';
import { fillChart } from '@shared/components/chart/chart-definition';
import { getMinimumAxisValue, pricesByState } from './prices-by-state';

vi.stubGlobal('sessionStorage', { getItem: () => null });

// The states 0.5 and 2.5 lie on the borders and both count as balancing, while 0.4 and 2.6 fall
// outside. The fifth slot has a price but no state and the sixth a state but no price, so neither
// gets a bar.
test('a quarter of an hour has one bar at most, in the state that is nearest to its mean', () => {
  const definition = pricesByState('ctrl', null, { instant: key => String(key).split('.').at(-1)! });
  const series = {
    'ctrl/QuarterlyPrices': [123.45, 0, -50, 200, 200, null],
    'ctrl/StateMachine': [0.4, 0.5, 2.5, 2.6, null, 1],
    '_sum/EssSoc': [57, null],
    '_sum/GridActivePower': [-2500, 1500],
  };
  expect(Object.fromEntries(fillChart('bar', definition, series, []).map(({ name, data }) => [name, data]))).toEqual({
    BALANCING: [null, 0, -5, null, null, null],
    CHARGE_GRID: [null, null, null, 20, null, null],
    DELAY_DISCHARGE: [12.345, null, null, null, null, null],
    soc: [57, null],
    gridBuyAdvanced: [0, 1.5],
  });
});

// 8.7 is floored to 8, less a twentieth is 7.6, which gives 7. For -50 the same steps give -48, so
// the lower -50 stays.
test.each([
  [8.7, 7],
  [-3.2, -4],
  [-50, -50],
  [null, 0],
])('with a lowest price of %s the axis begins at %s', (price, minimum) => {
  // For a null price the second value is null too, so no number is left and the axis begins at 0.
  expect(getMinimumAxisValue([[null], [price, price && 30]])).toBe(minimum);
});
