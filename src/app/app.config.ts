/*
 * Wires up the application: error handling, routing, texts and the services that must run from the
 * start. Router and LayeredHistory work on one instance, because the location strategy is an alias
 * made with useExisting; useClass would create a second one with a history of its own.
 */
import { LocationStrategy } from '@angular/common';
import { type ApplicationConfig, ErrorHandler, inject, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, RouteReuseStrategy, withRouterConfig } from '@angular/router';
import { IonicRouteStrategy } from 'ionic-common/utils/routing';
import { routes } from './app.routes';
import { EdgeRoute } from '@shared/open-site/edge-route';
import { provideKit } from './kit';
import { AppStateTracker } from '@shared/connection/app-state-tracker';
import { MyErrorHandler } from '@shared/service/error-handler';
import { GlobalRouteChangeHandler } from '@shared/service/global-route-change-handler';
import { LayeredHistory } from '@shared/service/layered-history';
import { provideTexts } from '@shared/service/texts';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: MyErrorHandler },
    provideRouter(routes, withRouterConfig({ paramsInheritanceStrategy: 'always' })),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: LocationStrategy, useExisting: LayeredHistory },
    provideKit(),
    provideTexts(),
    // They follow the connection and the addresses from the very first one on.
    provideAppInitializer(() => {
      // These calls are made for their effect: injecting creates the service. Without them, each
      // would start only when something else first asks for it.
      inject(AppStateTracker);
      inject(GlobalRouteChangeHandler);
      inject(EdgeRoute);
    }),
  ],
};
