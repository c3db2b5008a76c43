/*
 * Listens to finished navigations and keeps two addresses, both undefined until the first has
 * ended.
 */
import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { BehaviorSubject, filter } from 'rxjs';

/** Knows the address that is shown, and the one before it. */
@Injectable({ providedIn: 'root' })
export class RouteService {
  readonly currentUrl = new BehaviorSubject<string | undefined>(undefined);
  private previousUrl: string | undefined;

  constructor() {
    inject(Router)
      .events.pipe(filter(event => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => {
        // Must be read before the next line replaces it: after '/a' and '/b' this holds '/a', and
        // subscribers to currentUrl already find it updated.
        this.previousUrl = this.currentUrl.value;
        this.currentUrl.next(urlAfterRedirects);
      });
  }

  getCurrentUrl(): string | undefined {
    return this.currentUrl.value;
  }

  getPreviousUrl(): string | undefined {
    return this.previousUrl;
  }
}
