/*
 * Checks which names the footer gives a site, depending on the user's role, the number of sites
 * and the backend.
 */
import { afterEach, expect, test } from 'vitest';
import { environment } from '@environments/environment';
import { getDisplayValues } from './display-values';

const edge = { id: 'edge7', comment: 'Garage' };
const { backend } = environment;

// The environment is one object shared by all tests, so the backend that the last test sets must
// be put back.
afterEach(() => Object.assign(environment, { backend }));

test.each([
  { globalRole: 'owner', hasMultipleEdges: true, names: ['Garage', 'edge7'] },
  { globalRole: 'guest', hasMultipleEdges: true, names: ['edge7'] },
  { globalRole: 'owner', hasMultipleEdges: false, names: ['edge7'] },
] as const)('an $globalRole (several sites: $hasMultipleEdges) sees the site as $names', ({ names, ...user }) => {
  expect(getDisplayValues(user, edge)).toEqual(names);
});

test('the client that an Edge serves about itself names the product', () => {
  // This user would otherwise see both 'Garage' and 'edge7': the backend is decisive before role
  // and sites are looked at.
  Object.assign(environment, { backend: 'Ardenix Edge' });
  expect(getDisplayValues({ globalRole: 'admin', hasMultipleEdges: true }, edge)).toEqual([environment.edgeShortName]);
});
