import { inject } from '@angular/core';
import { type RedirectFunction, Router } from '@angular/router';

const COOKIE = 'oauthredirectstate';

/** Leads whoever returns from an OAuth provider to the page that had sent them there, and everybody else to the default route. */
export function oauthRedirectFunction(defaultRoute: string): RedirectFunction {
  return ({ queryParams }) => {
    const href = queryParams['state'] && getReturnAddress(document.cookie);
    if (!href) {
      return defaultRoute;
    }
    const address = inject(Router).parseUrl(href);
    address.queryParams = queryParams;
    return address;
  };
}

/** Only an address inside the client counts: one slash, then a name. */
export function getReturnAddress(cookies: string): string | null {
  const cookie = cookies.split('; ').find(entry => entry.startsWith(`${COOKIE}=`));
  try {
    const { href } = JSON.parse(decodeURIComponent(cookie!.slice(COOKIE.length + 1)));
    return /^\/[\w-]/.test(href) ? href : null;
  } catch {
    return null;
  }
}
