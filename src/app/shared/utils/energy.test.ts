/*
 * Checks the two percentages and the consumption that remains once known consumers are subtracted,
 * for a whole period and for each moment of a chart. Missing input gives null instead of a number.
 */
import { expect, test } from 'vitest';
import { calculateAutarchy, calculateOtherConsumption, calculateOtherConsumptionTotal, calculateSelfConsumption } from './energy';

// 1 - 250 / 1000 gives 75 %. Selling 500 would give 150 % and buying 1500 would give -50 %, so
// both are clamped. Zero consumption is answered before the division.
test.each([
  { buy: 250, consumption: 1000, percent: 75 },
  { buy: -500, consumption: 1000, percent: 100 }, // selling
  { buy: 1500, consumption: 1000, percent: 0 }, // charging the storage from the grid
  { buy: 200, consumption: 0, percent: 100 },
  { buy: null, consumption: 1000, percent: null },
])('buying $buy W of $consumption W is $percent % autarchy', ({ buy, consumption, percent }) => {
  expect(calculateAutarchy(buy, consumption)).toBe(percent);
});

// Without production the share is 0, whereas autarchy without consumption is 100.
test.each([
  { sell: 200, production: 1000, percent: 80 },
  { sell: 1500, production: 1000, percent: 0 }, // the storage sells too
  { sell: -100, production: 1000, percent: 100 },
  { sell: 0, production: 0, percent: 0 },
  { sell: 200, production: undefined, percent: null },
])('selling $sell W of $production W is $percent % self-consumption', ({ sell, production, percent }) => {
  expect(calculateSelfConsumption(sell, production)).toBe(percent);
});

const stations = [{ id: 'evcs0' }];
const meters = [{ id: 'meter3' }];

// A missing station counts as nothing, but a missing total leaves no result. 4999.7 - 5000 is
// -0.3, which is reported as 0.
test.each([
  { total: 10_000, station: 3000, meter: 2000, other: 5000 },
  { total: 10_000, station: null, meter: 2000, other: 8000 },
  { total: 4999.7, station: 3000, meter: 2000, other: 0 },
  { total: null, station: 3000, meter: 2000, other: null },
])('$total Wh, of them $station and $meter Wh known, leave $other Wh', ({ total, station, meter, other }) => {
  const data = {
    '_sum/ConsumptionActiveEnergy': total,
    'evcs0/ActiveConsumptionEnergy': station,
    'meter3/ActiveProductionEnergy': meter,
  };
  expect(calculateOtherConsumptionTotal({ result: { data } }, stations, meters)).toBe(other);
});

test('other consumption in a chart has gaps only where the total has them', () => {
  const series = {
    ConsumptionActivePower: [1000, null, 500],
    'evcs0/ChargePower': [200, 100, null],
    'meter3/ActivePower': [null, null, 600],
  };
  // The second moment is null despite the station's 100, because its total is missing. 500 - 600
  // stays -100: only slight negatives become 0.
  expect(calculateOtherConsumption(series, stations, meters)).toEqual([800, null, -100]);
  // With no series for the total there is no list at all, rather than a list of gaps.
  expect(calculateOtherConsumption({ 'evcs0/ChargePower': [200] }, stations, meters)).toBeNull();
});
