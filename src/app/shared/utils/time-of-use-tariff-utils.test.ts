import { expect, test } from 'vitest';
import { formatPrice } from './time-of-use-tariff-utils';

test('prices for a kilowatt hour have four decimals', () => {
  expect([253.456, 123.45678, 0, -50, null, NaN].map(formatPrice)).toEqual([25.3456, 12.3457, 0, -5, null, null]);
});
