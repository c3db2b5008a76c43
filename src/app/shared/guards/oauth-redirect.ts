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

let isAnswerTaken = false;

/** The address with an OAuth provider's answer, if the client was opened with one. It is good for one use, be it after a login. */
export function takeOAuthAnswer(): string | null {
  const { pathname, search, searchParams } = new URL(performance.getEntriesByType('navigation')[0]?.name ?? location.href);
  const answer = !isAnswerTaken && pathname === '/' && searchParams.has('state') ? pathname + search : null;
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
