import { environment } from '@environments/environment';
import { Role } from '@shared/type/role';
import type { User } from '@shared/type/user';
import type { Edge } from '@shared/edge/edge';

/** How the footer names the open site: for whoever has several, with the name that they know it by. */
export function getDisplayValues(user: Pick<User, 'globalRole' | 'hasMultipleEdges'>, edge: Pick<Edge, 'id' | 'comment'>): string[] {
  if (environment.backend === 'Ardenix Edge') {
    return [environment.edgeShortName];
  }
  const knowsName = user.hasMultipleEdges && Role.isAtLeast(user.globalRole, Role.OWNER);
  return knowsName && edge.comment ? [edge.comment, edge.id] : [edge.id];
}

/** For questions that are the same on every site. */
export function getSiteName({ id, comment }: Pick<Edge, 'id' | 'comment'>): string {
  return environment.backend === 'Ardenix Edge' ? environment.edgeShortName : [comment, id].filter(Boolean).join(' | ');
}

export function getWindowTitle(user: Pick<User, 'hasMultipleEdges'>, edge: Pick<Edge, 'id'>): string {
  return user.hasMultipleEdges ? `${environment.edgeShortName} | ${edge.id}` : environment.edgeShortName;
}
