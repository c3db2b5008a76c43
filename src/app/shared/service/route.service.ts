import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { BehaviorSubject, filter } from 'rxjs';

/** Knows the address that is shown. */
@Injectable({ providedIn: 'root' })
export class RouteService {
  readonly currentUrl = new BehaviorSubject<string | undefined>(undefined);

  constructor() {
    inject(Router)
      .events.pipe(filter(event => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => this.currentUrl.next(urlAfterRedirects));
  }

  getCurrentUrl(): string | undefined {
    return this.currentUrl.value;
  }
}
