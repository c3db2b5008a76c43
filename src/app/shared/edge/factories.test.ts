/*
 * Checks three lookups of factories against those of the fixture. Each row of the table holds a
 * finished result, of which only the ids and their order are compared.
 */
import { expect, test } from 'vitest';
import * as Factories from './factories';
import { NATURES } from './natures';
import { createConfig } from './site.fixture';

const { factories } = createConfig({});
/**
 * `Evcs.Cluster.PeakShaving` matches both patterns, so it is expected twice.
 */
const pattern = [/^Evcs\./, /Cluster/];

test.each([
  [
    'charging stations that are no meters',
    Factories.getFactoriesByNature(factories, NATURES.Evcs, NATURES.ElectricityMeter),
    ['Evcs.Old', 'Evcs.Cluster.PeakShaving'],
  ],
  [
    'known ids, in their order',
    Factories.getFactoriesByIds(factories, ['Ess.Rack', 'Unknown', 'Battery.Home']),
    ['Ess.Rack', 'Battery.Home'],
  ],
  [
    'one pattern after the other',
    Factories.getFactoriesByIdsPattern(factories, pattern),
    ['Evcs.Keba.KeContact', 'Evcs.Metered', 'Evcs.Old', 'Evcs.Cluster.PeakShaving', 'Ess.Cluster', 'Evcs.Cluster.PeakShaving'],
  ],
])('%s', (_, found, ids) => {
  expect(found.map(({ id }) => id)).toEqual(ids);
});
