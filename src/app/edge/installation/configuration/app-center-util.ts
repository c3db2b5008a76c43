import type { Edge } from '@shared/edge/edge';

const APP_MANAGER_VERSION = '2021.19.1';

/** What the assistant asks of a site's app manager. */
export class AppCenterUtil {
  static isAppManagerAvailable(edge: Edge): boolean {
    return edge.isVersionAtLeast(APP_MANAGER_VERSION);
  }
}
