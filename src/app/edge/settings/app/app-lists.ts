import type { App, AppCategory } from '@shared/jsonrpc/app-manager';

export interface AppList {
  /** The key of its heading. */
  readonly name: string;
  readonly appCategories: { readonly category: AppCategory; readonly apps: App[] }[];
}

export const isInstalled = (app: App) => app.instanceIds.length > 0;
const isIncompatible = (app: App) => app.status.name === 'INCOMPATIBLE';
const hasRoom = (app: App) => !isInstalled(app) || app.cardinality === 'MULTIPLE';

export const isInstallable = (app: App) => app.status.name === 'INSTALLABLE' && hasRoom(app);
export const isUnavailable = (app: App) => !isInstalled(app) && !isInstallable(app);

/** The lists that have something in them. What doesn't fit the site is for administrators to see. */
export function sortIntoLists(apps: readonly App[], showsIncompatible: boolean): AppList[] {
  return [
    listOf('Edge.Config.App.installed', apps.filter(isInstalled)),
    listOf(
      'Edge.Config.App.available',
      apps.filter(app => hasRoom(app) && !isIncompatible(app)),
    ),
    listOf(
      'Edge.Config.App.incompatible',
      apps.filter(app => showsIncompatible && !isInstalled(app) && isIncompatible(app)),
    ),
  ].filter(({ appCategories }) => appCategories.length > 0);
}

/** Each app under each of its categories, all in the site's order. */
function listOf(name: string, apps: App[]): AppList {
  const categories = apps.flatMap(app => app.categorys);
  return {
    name,
    appCategories: categories
      .filter((category, index) => categories.findIndex(other => other.name === category.name) === index)
      .map(category => ({ category, apps: apps.filter(app => app.categorys.some(own => own.name === category.name)) })),
  };
}
