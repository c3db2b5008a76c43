/*
 * Checks the feed-in power factor options by their number and by the first and last entry of each
 * sign.
 */
import { expect, test } from 'vitest';
import { FEED_IN_POWER_FACTOR_OPTIONS } from './tables';

test('the power factors go from 0.80 up to 1, and from -0.80 down', () => {
  const options = FEED_IN_POWER_FACTOR_OPTIONS();
  expect(options).toHaveLength(41);
  // Indices 0 to 20 are leading, 21 to 40 lagging without a 1.
  expect([0, 20, 21, 40].map(index => options[index])).toEqual([
    { label: '0.80', value: 'LEADING_0_80' },
    { label: '1', value: 'LEADING_1' },
    { label: '-0.80', value: 'LAGGING_0_80' },
    { label: '-0.99', value: 'LAGGING_0_99' },
  ]);
});
