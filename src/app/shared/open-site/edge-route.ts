import { inject, Injectable } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type Event,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  ResolveEnd,
  Router,
} from '@angular/router';
import { pageOf } from '@shared/connection/first-questions';
import { ASSISTANT } from '@shared/service/assistant';
import { Service } from '@shared/service/service';
import { FirstValues } from './first-values';

/** Has the site opened whose address is shown, and left when the address is. */
@Injectable({ providedIn: 'root' })
export class EdgeRoute {
  private readonly service = inject(Service);
  private readonly router = inject(Router);
  private readonly firstValues = new FirstValues(this.service);

  constructor() {
    this.router.events.subscribe(event => this.follow(event));
  }

  private follow(event: Event): void {
    const { openSite } = this.service;
    if (event instanceof ResolveEnd) {
      // Before the new page is built, whose code may come late: it asks for the open site at once, and must not get the former one.
      const edgeId = this.siteOf(event.state.root, event.urlAfterRedirects);
      void this.firstValues.expect(pageOf(event.urlAfterRedirects.split(/[?#]/)[0]) === 'live' ? edgeId : undefined);
      if (edgeId) {
        void openSite.open(edgeId);
      } else {
        openSite.rest();
      }
    } else if (event instanceof NavigationEnd || event instanceof NavigationCancel || event instanceof NavigationError) {
      // The header first takes the way back from the site that is being left. By then the way to the next site may have begun.
      setTimeout(() => !this.router.currentNavigation() && this.stay());
    }
  }

  /** The page in sight decides, which is still the former one if the next couldn't be opened. */
  private stay(): void {
    const edgeId = this.siteOf(this.router.routerState.snapshot.root, this.router.url);
    if (edgeId) {
      void this.service.openSite.open(edgeId);
    } else {
      this.service.openSite.leave();
    }
  }

  /** The assistant's address names no site: there, the one that it has opened stays so. */
  private siteOf(route: ActivatedRouteSnapshot, url: string): string | undefined {
    return edgeIdOf(route) ?? (url.startsWith(ASSISTANT) ? this.service.openSite.edgeId : undefined);
  }
}

function edgeIdOf(route: ActivatedRouteSnapshot): string | undefined {
  return route.params['edgeId'] ?? (route.firstChild ? edgeIdOf(route.firstChild) : undefined);
}
