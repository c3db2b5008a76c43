import { inject } from '@angular/core';
import { type CanActivateFn, type ResolveFn, Router } from '@angular/router';
import type { Edge } from '@shared/edge/edge';
import { filter, map } from 'rxjs';
import { Service } from '@shared/service/service';
import { Websocket } from '@shared/connection/websocket';
import { Role } from '@shared/type/role';
import { pause } from '@shared/utils/pause';

/** While the connection waits for credentials, every address leads to the login. */
export const isLoggedIn: CanActivateFn = () =>
  inject(Websocket).status === 'waiting for credentials' ? inject(Router).parseUrl('/login') : true;

/** So long the pages of the open site wait for its record, which is asked for anew after each reconnect. */
const PATIENCE_MS = 1000;

function getSite(service: Service, edgeId: string): Promise<Edge> {
  const [open, asked] = [service.currentEdge(), service.getEdge(edgeId)];
  return open?.id === edgeId ? Promise.race([asked, pause(PATIENCE_MS).then(() => open)]) : asked;
}

/** The screen is neither built nor does it ask anything before the user's role on the site is known and enough. */
export function hasEdgeRole(role: Role): CanActivateFn {
  return async (route, state) => {
    const [router, service] = [inject(Router), inject(Service)];
    const edgeId: string = route.params['edgeId'];
    try {
      const edge = await getSite(service, edgeId);
      if (edge.roleIsAtLeast(role)) {
        return true;
      }
    } catch (failure) {
      // Without the site there is nothing to open.
      service.handleError(failure);
      return router.parseUrl('/index');
    }
    // Without the query, which may hold the answer of an OAuth provider.
    console.warn(`Routing Failed. Reason: User not allowed to access [component:${state.url.split('?')[0]}]`);
    // Where there is a page to stay on, the user stays there.
    return router.navigated ? false : router.parseUrl(`/device/${edgeId}/live`);
  };
}

export const edgeOfRoute: ResolveFn<Edge> = route => getSite(inject(Service), route.params['edgeId']);

/** Waits for the login. The Backend checks every request all the same. */
export function hasGlobalRole(role: Role): CanActivateFn {
  return () => {
    const router = inject(Router);
    return inject(Service).metadata.pipe(
      filter(Boolean),
      map(({ user }) => Role.isAtLeast(user.globalRole, role) || router.parseUrl('/overview')),
    );
  };
}
