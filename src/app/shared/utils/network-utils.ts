/** The two ways to say how large a network is: 24 and 255.255.255.0. */
export const NetworkUtils = {
  getSubnetmaskAsString(cidr: number): string {
    return [0, 8, 16, 24].map(before => 256 - 2 ** (8 - Math.max(0, Math.min(8, cidr - before)))).join('.');
  },

  /** Counts the ones, wherever they stand. */
  getCidrFromSubnetmask(subnetmask: string): number {
    const bits = subnetmask.split('.').map(part => (Number(part) >>> 0).toString(2));
    return bits.join('').replaceAll('0', '').length;
  },
};
