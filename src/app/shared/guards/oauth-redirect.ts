import { inject } from '@angular/core';
import { type RedirectFunction, Router } from '@angular/router';

export const OAUTH_COOKIE = 'oauthredirectstate';

/** What the client remembers while the user is at an OAuth provider. */
export interface OAuthRedirectState {
  readonly state: string;
  /** The page to return to. */
  readonly href: string;
  readonly oauthprovider: string;
}

/** The answer itself is a secret, and is kept nowhere. */
const WAITING = 'OAUTH_WAITING';
const LOST_ANSWER = '/?state=lost';

let isAnswerTaken = false;

function readOAuthAnswer(): string | null {
  const { pathname, search, searchParams } = new URL(performance.getEntriesByType('navigation')[0]?.name ?? location.href);
  return !isAnswerTaken && pathname === '/' && searchParams.has('state') ? pathname + search : null;
}

/** The user has to log in first. If the page is loaded anew until then, the answer is lost. */
export function noteOAuthAnswerWaits(): void {
  if (readOAuthAnswer()) {
    sessionStorage.setItem(WAITING, 'true');
  }
}

/**
 * The address with an OAuth provider's answer, if the client was opened with one. It is good for one use, be it after a login. In place of a
 * lost one comes an answer that fits nothing: the page that had asked for it says so.
 */
export function takeOAuthAnswer(): string | null {
  const answer = readOAuthAnswer() ?? (sessionStorage.getItem(WAITING) ? LOST_ANSWER : null);
  sessionStorage.removeItem(WAITING);
  isAnswerTaken = true;
  return answer;
}

/** Leads whoever returns from an OAuth provider to the page that had sent them there, and everybody else to the default route. */
export function oauthRedirectFunction(defaultRoute: string): RedirectFunction {
  return ({ queryParams }) => {
    const href = queryParams['state'] && readOAuthCookie().href;
    // Only an address inside the client counts: one slash, then a name.
    if (typeof href !== 'string' || !/^\/[\w-]/.test(href)) {
      return defaultRoute;
    }
    const address = inject(Router).parseUrl(href);
    address.queryParams = queryParams;
    return address;
  };
}

export function readOAuthCookie(): Partial<OAuthRedirectState> {
  const cookie = document.cookie.split('; ').find(entry => entry.startsWith(`${OAUTH_COOKIE}=`));
  try {
    return { ...JSON.parse(decodeURIComponent(cookie!.slice(OAUTH_COOKIE.length + 1))) };
  } catch {
    return {};
  }
}
