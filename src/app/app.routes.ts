import type { Routes } from '@angular/router';
import { environment } from '../environments/environment';
import { isLoggedIn } from './shared/guards/guards';

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'index' },
  { path: 'index', loadComponent: async () => (await import('./index/loading-screen')).LoadingScreenComponent },
  {
    path: 'login',
    loadComponent: async () => (await import('./index/login/login')).LoginComponent,
    data: { navbarTitle: environment.uiTitle },
  },
  {
    path: 'overview',
    canActivate: [isLoggedIn],
    loadComponent: async () => (await import('./index/overview/overview')).OverViewComponent,
  },
  {
    path: 'device/:edgeId',
    canActivate: [isLoggedIn],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'live' },
      {
        path: 'live',
        loadComponent: async () => (await import('./edge/live/live')).LiveComponent,
        data: { navbarTitle: environment.uiTitle },
      },
    ],
  },
  { path: '**', redirectTo: 'index' },
];
