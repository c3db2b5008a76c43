/*
 * Checks how single channel values become the figures of a summary, and how the storage ratio is
 * worked out on its own. The helper `sum` builds a CurrentData from a few values and hands back
 * its summary, so a table row can name just the channels that matter to it. Limits that a row
 * leaves out fall back to the defaults.
 */
import { describe, expect, test } from 'vitest';
import { CurrentData } from './current-data';

/**
 * The ids come without their prefix: `GridActivePower` is stored as `_sum/GridActivePower`, the
 * address under which getSummary looks for it.
 */
const sum = (values: Record<string, number | null | undefined>) =>
  new CurrentData(Object.fromEntries(Object.entries(values).map(([id, value]) => [`_sum/${id}`, value]))).summary;

describe('summary', () => {
  test('before the first value nothing flows, and nothing is made up', () => {
    const { grid, production, storage, consumption, system } = sum({});
    expect(grid).toMatchObject({ buyActivePower: 0, sellActivePower: 0, powerRatio: 0, maxBuyActivePower: 5000, maxSellActivePower: 5000 });
    expect(production).toMatchObject({ maxActivePower: 10000, powerRatio: 0 });
    expect(storage).toMatchObject({ maxApparentPower: 5000, effectivePower: null, effectiveChargePower: null, powerRatio: null });
    expect(consumption.powerRatio).toBe(0);
    expect(system).toMatchObject({ totalPower: 0, autarchy: null, selfConsumption: null });
  });

  // The ratio is measured against the limit of its own direction: -2000 W with a minimum of -10000
  // W gives -0.2. A limit of 0 counts as unknown, so -2000 W is then divided by 5000 W and gives
  // -0.4.
  test.each([
    { grid: 3000, limits: {}, buy: 3000, sell: 0, ratio: 0.6 },
    { grid: -2000, limits: { GridMinActivePower: -10000 }, buy: 0, sell: 2000, ratio: -0.2 },
    { grid: -2000, limits: { GridMinActivePower: 0 }, buy: 0, sell: 2000, ratio: -0.4 },
    { grid: 1000, limits: { GridMaxActivePower: 0 }, buy: 1000, sell: 0, ratio: 0.2 },
  ])('grid at $grid W with $limits: buys $buy, sells $sell', ({ grid, limits, buy, sell, ratio }) => {
    const result = sum({ GridActivePower: grid, ...limits }).grid;
    expect(result).toMatchObject({ buyActivePower: buy, sellActivePower: sell, powerRatio: ratio });
  });

  // The panels' power is subtracted first: -1000 W less 600 W is -1600 W, so 1600 W of charging.
  // At exactly 0 the charge is 0 and the discharge null.
  test.each([
    { ess: 0, dc: null, effective: 0, charge: 0, discharge: null },
    { ess: null, dc: 1200, effective: -1200, charge: 1200, discharge: null },
    { ess: -1000, dc: 600, effective: -1600, charge: 1600, discharge: null },
    { ess: 2000, dc: 500, effective: 1500, charge: null, discharge: 1500 },
  ])('storage at $ess W with $dc W from its own panels: $effective W', ({ ess, dc, effective, charge, discharge }) => {
    const { storage } = sum({ EssActivePower: ess, ProductionDcActualPower: dc });
    expect(storage).toMatchObject({ effectivePower: effective, effectiveChargePower: charge, effectiveDischargePower: discharge });
  });

  // The second row has no supply at all, but 100 W sold and 500 W consumed, so 600 W. In the
  // third, a consumption of -300 W counts as supply.
  test.each([
    { flows: { GridActivePower: -2000, ProductionActivePower: 5000, EssActivePower: -2000, ConsumptionActivePower: 1000 }, total: 5000 },
    { flows: { GridActivePower: -100, ProductionActivePower: 0, ConsumptionActivePower: 500 }, total: 600 },
    { flows: { ConsumptionActivePower: -300 }, total: 300 },
  ])('the total of $flows is the larger side', ({ flows, total }) => {
    expect(sum(flows).system.totalPower).toBe(total);
  });
});

// A missing or zero limit and a missing power give a ratio of 0, not null, Infinity or NaN.
test.each([
  [5000, -5000, -2500, -0.5],
  [5000, -5000, 2500, 0.5],
  [null, -5000, 100, 0],
  [5000, 0, -100, 0],
  [5000, -5000, null, 0],
])('storage that can do %s and %s W at %s W: ratio %s', (maximum, minimum, power, ratio) => {
  expect(CurrentData.getEssPowerRatio(maximum, minimum, power)).toBe(ratio);
});
