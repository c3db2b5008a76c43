/*
 * Once constructed, it hands the data of the innermost recognized route to the client-wide title.
 * The event comes before guards and resolvers run, so the title can change before the page is
 * entered.
 */
import { ErrorHandler, inject, Injectable } from '@angular/core';
import { type ActivatedRouteSnapshot, Router, RoutesRecognized } from '@angular/router';
import { filter } from 'rxjs';
import { Service } from './service';

/** Sets the page title from the data of the route that is being entered. */
@Injectable({ providedIn: 'root' })
export class GlobalRouteChangeHandler {
  private readonly service = inject(Service);
  private readonly errorHandler = inject(ErrorHandler);

  constructor() {
    inject(Router)
      .events.pipe(filter(event => event instanceof RoutesRecognized))
      .subscribe(({ state }) => this.setTitle(deepest(state.root).data));
  }

  private setTitle({ navbarTitle, navbarTitleToBeTranslated }: ActivatedRouteSnapshot['data']): void {
    // Reported, not thrown: the navigation goes on and the title stays as it was.
    if (navbarTitle && navbarTitleToBeTranslated) {
      this.errorHandler.handleError(new Error('Either use navbarTitle or navbarTitleToBeTranslated'));
      return;
    }
    // A key 'A.b' becomes { languageKey: 'A.b' }, which follows the language; with neither entry
    // the earlier title stays.
    const title = navbarTitle ?? (navbarTitleToBeTranslated && { languageKey: navbarTitleToBeTranslated });
    if (title) {
      this.service.pageTitle.set(title);
    }
  }
}

function deepest(route: ActivatedRouteSnapshot): ActivatedRouteSnapshot {
  return route.firstChild ? deepest(route.firstChild) : route;
}
