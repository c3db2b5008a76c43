export type PageKind = 'IndexLive' | 'IndexHistory' | 'EdgeSettings' | 'Other';

export interface HeaderRules {
  /** Where the arrow leads; no arrow without it. */
  readonly backUrl: string | null;
  readonly enableSideMenu: boolean;
  readonly currentPage: PageKind;
  readonly isAllowed: boolean;
}

const WITHOUT_HEADER = ['/login', '/index', '/demo'];
const WITHOUT_BACK = ['/login', '/overview', '/index'];
const WITHOUT_SIDE_MENU = ['user', 'settings', 'changelog', 'login', 'index'];

/** What the header offers at an address. A query counts as a part of the address' last segment, except for the header being there at all. */
export function headerRules(url: string, edgeId: string | undefined): HeaderRules {
  const segments = url.split('/');
  const file = segments.pop()!;
  return {
    backUrl: getBackUrl(url, segments, file, edgeId),
    enableSideMenu: !WITHOUT_SIDE_MENU.includes(file) && segments.length <= 3,
    currentPage: getPageKind(segments, file),
    isAllowed: !url.includes('/history/') && !WITHOUT_HEADER.includes(url.split('?')[0]),
  };
}

function getBackUrl(url: string, parents: readonly string[], file: string, edgeId: string | undefined): string | null {
  if (WITHOUT_BACK.includes(url) || isStartOfSite(parents, file)) {
    return null;
  }
  if (url === '/user') {
    return edgeId ? `/device/${edgeId}/live` : '/overview';
  }
  if (url === '/changelog' && edgeId) {
    return `/device/${edgeId}/settings/profile`;
  }
  const backUrl = parents
    .join('/')
    // These levels are no pages: "settings/app/install/<app>" lies right below the App Center, "live/evse/<component>" below the live screen.
    // And without its price, an analysis would lead straight back to the page that asks for it.
    .replace(/(\/settings\/app|\/settings\/movara|\/live)\/[^/]+$/, '$1');
  return backUrl === '/device' ? '/' : backUrl || '/';
}

function getPageKind(parents: readonly string[], file: string): PageKind {
  // All pages below the settings belong to them.
  const page = parents[3] ?? file;
  if (isStartOfSite(parents, file)) {
    return page === 'live' ? 'IndexLive' : 'IndexHistory';
  }
  return page === 'settings' && parents.length > 1 ? 'EdgeSettings' : 'Other';
}

function isStartOfSite(parents: readonly string[], file: string): boolean {
  return parents.length === 3 && (file === 'live' || file === 'history');
}
