/*
 * Pins down what `headerRules` answers for an address. The table compares the whole result, the
 * later tests a single property each.
 */
import { expect, test } from 'vitest';
import { headerRules } from './header-rules';

const SITE = '/device/e1';

// For `/device/e1/live/evse/evcs0`, dropping the last segment leaves `/device/e1/live/evse`; as
// `evse` is no page, one more level goes and the arrow leads to `/device/e1/live`.
test.each([
  // address, arrow leads to, side menu, kind, header shown
  ['/overview', null, true, 'Other', true],
  ['/overview/installation', '/overview', true, 'Other', true],
  [`${SITE}/live`, null, true, 'IndexLive', true],
  [`${SITE}/live/evse/evcs0`, `${SITE}/live`, false, 'Other', true],
  [`${SITE}/live/io-heating-room/ctrl0`, `${SITE}/live`, false, 'Other', true],
  [`${SITE}/history`, null, true, 'IndexHistory', true],
  [`${SITE}/settings`, SITE, false, 'EdgeSettings', true],
  [`${SITE}/settings/profile/meter0`, `${SITE}/settings/profile`, false, 'EdgeSettings', true],
  [`${SITE}/settings/app`, `${SITE}/settings`, false, 'EdgeSettings', true],
  [`${SITE}/settings/app/install/App.Meter`, `${SITE}/settings/app`, false, 'EdgeSettings', true],
  [`${SITE}/settings/app/oauth?state=s1&code=c1`, `${SITE}/settings/app`, false, 'EdgeSettings', true],
  ['/user', `${SITE}/live`, false, 'Other', true],
  ['/changelog', `${SITE}/settings/profile`, false, 'Other', true],
] as const)('%s leads back to %s', (url, backUrl, enableSideMenu, currentPage, isAllowed) => {
  expect(headerRules(url, 'e1')).toEqual({ backUrl, enableSideMenu, currentPage, isAllowed });
});

// Without an id, `/changelog` falls through to the general rule: nothing is left after its last
// segment is dropped, and that becomes `/`.
test('without an open site, the user page leads back to the list and the changelog to the start', () => {
  expect(headerRules('/user', undefined).backUrl).toBe('/overview');
  expect(headerRules('/changelog', undefined).backUrl).toBe('/');
});

// The query is cut off before the comparison, so `/login?x=1` counts as `/login`. Pages below a
// history match `/history/`, while the history page itself has no slash behind it and keeps its
// header.
test.each(['/login', '/login?x=1', '/index', '/demo', `${SITE}/history/gridchart`, `${SITE}/history/meter0/heatpumpchart`])(
  '%s has a page without the header',
  url => expect(headerRules(url, 'e1').isAllowed).toBe(false),
);
