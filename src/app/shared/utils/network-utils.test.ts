/*
 * Checks both directions between prefix and mask on the same pairs.
 */
import { expect, test } from 'vitest';
import { NetworkUtils } from './network-utils';

// For 20 the third part has 4 ones left: 256 - 2 ** 4 = 240.
test.each([
  [0, '0.0.0.0'],
  [20, '255.255.240.0'],
  [24, '255.255.255.0'],
  [30, '255.255.255.252'],
  [32, '255.255.255.255'],
])('a prefix of %i is the mask %s', (cidr, mask) => {
  expect(NetworkUtils.getSubnetmaskAsString(cidr)).toBe(mask);
  expect(NetworkUtils.getCidrFromSubnetmask(mask)).toBe(cidr);
});

// "x" is not a number and counts as 0, which leaves 8 + 8 ones.
test.each(['255.0.255.0', '255.x.255'])('the odd mask %s counts its ones', mask => {
  expect(NetworkUtils.getCidrFromSubnetmask(mask)).toBe(16);
});
