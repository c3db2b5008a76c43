/*
 * Checks the permission rules against sites built by `createEdge` and against plain user objects.
 * The first test sets the clock, because the rule for an extension counts back from the current
 * time. The other tests turn on role, product, version, a given list of periods or whether a first
 * setup protocol exists.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEdge } from '@shared/edge/site.fixture';
import { EdgePermission, UserPermission } from './permissions';
import { PeriodString } from './period';

beforeEach(() => void vi.useFakeTimers());
// Gives the real clock back, so that the date set in 2028 doesn't reach the next test.
afterEach(() => void vi.useRealTimers());

// A year and a day before 10:00 on 29 February 2028 is 10:00 on 27 February 2027.
test.each([
  { producttype: 'brana', firstSetupProtocol: new Date(2027, 1, 27, 9, 59, 59, 999), isAllowed: true },
  { producttype: 'brana', firstSetupProtocol: new Date(2027, 1, 27, 10), isAllowed: false },
  { producttype: 'brana', firstSetupProtocol: undefined, isAllowed: false },
  { producttype: 'brana-10', firstSetupProtocol: new Date(2020, 0, 1), isAllowed: false },
])('a $producttype set up at $firstSetupProtocol may be extended: $isAllowed', ({ producttype, firstSetupProtocol, isAllowed }) => {
  // Months count from 0, so 1 is February. The limit itself is refused because the comparison is
  // strict: 9:59:59.999 passes, 10:00 doesn't.
  vi.setSystemTime(new Date(2028, 1, 29, 10));
  const edge = createEdge({ producttype, firstSetupProtocol: firstSetupProtocol?.toISOString() });
  expect(EdgePermission.isMovaraAllowed(edge)).toBe(isAllowed);
  expect(EdgePermission.getAllowedMovaraWidgets(edge, { instant: key => key })).toHaveLength(isAllowed ? 1 : 0);
});

test('"total" needs to know when the site began', () => {
  const withoutTotal = ['day', 'week', 'month', 'year', 'custom'];
  const { DAY, TOTAL } = PeriodString;
  // An empty list counts like no list, so the defaults apply, in the order of the enumeration.
  expect(EdgePermission.getAllowedHistoryPeriods(createEdge(), [])).toEqual(withoutTotal);
  expect(EdgePermission.getAllowedHistoryPeriods(createEdge({ firstSetupProtocol: '2024-01-01' }))).toContain(TOTAL);
  expect(EdgePermission.getAllowedHistoryPeriods(null)).toContain(TOTAL);
  // A given list comes back unfiltered, even with "total" at a site that has no first setup
  // protocol.
  expect(EdgePermission.getAllowedHistoryPeriods(createEdge(), [DAY, TOTAL])).toEqual([DAY, TOTAL]);
});

test.each([
  { globalRole: 'admin', producttype: 'brana-20', sees: ['Overview', 'BranaAssistant'] },
  { globalRole: 'admin', producttype: 'Maxil 50-Serie', sees: ['Overview', 'MaxilServiceAssistant'] },
  { globalRole: 'admin', producttype: 'Gravor L', sees: ['Overview', 'GravorAssistant'] },
  { globalRole: 'admin', producttype: 'maxil-92', sees: ['Overview'] },
  { globalRole: 'installer', producttype: 'brana-20', sees: ['Overview'] },
  { globalRole: 'owner', producttype: 'brana-20', sees: [] },
  { globalRole: 'guest', producttype: 'brana-20', hasMultipleEdges: true, sees: ['Overview'] },
] as const)('$globalRole at a $producttype sees $sees', ({ globalRole, producttype, sees, ...rest }) => {
  // `rest` comes last, so that a row with `hasMultipleEdges` overrides the default of false.
  const user = { globalRole, hasMultipleEdges: false, ...rest };
  const edge = createEdge({ producttype });
  const answers = {
    Overview: UserPermission.isUserAllowedToSeeOverview(user),
    BranaAssistant: UserPermission.isUserAllowedToSeeBranaAssistant(user, edge),
    MaxilServiceAssistant: UserPermission.isUserAllowedToSeeMaxilServiceAssistant(user, edge),
    GravorAssistant: UserPermission.isUserAllowedToSeeGravorAssistant(user, edge),
  };
  // Keeps the names answered with true, in the order of `answers`; `sees` has to follow that
  // order.
  expect(Object.entries(answers).flatMap(([name, isIt]) => (isIt ? name : []))).toEqual(sees);
});

test.each([
  ['owner', '2024.2.2', true],
  ['guest', '2024.2.2', false],
  ['admin', '2024.2.1', false],
] as const)('%s restarts a site of version %s: %s', (globalRole, version, isAllowed) => {
  const user = { globalRole, hasMultipleEdges: false };
  expect(UserPermission.isAllowedToSeeSystemRestart(user, createEdge({ version }))).toBe(isAllowed);
  // Without a site the version check yields undefined, which `toBe(false)` would not accept unless
  // the rule turned it into a boolean.
  expect(UserPermission.isAllowedToSeeSystemRestart(user, null)).toBe(false);
});
