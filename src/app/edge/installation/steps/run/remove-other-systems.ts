import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import { AppCenterUtil } from '../../configuration/app-center-util';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { readHeldSystem, type SiteState } from './site-systems';

/** A site has one storage system, and refuses another one beside it. Gives what is there once the apps of all others are gone. */
export async function removeOtherSystems(ibn: StorageSystemIbn, held: SiteState, edge: Edge, websocket: Websocket): Promise<SiteState> {
  const settings = ibn.getSiteSettings(ibn.answers);
  const appIds = new Set(held.apps.map(({ appId }) => appId));
  const others = [...appIds].filter(appId => !('appId' in settings && settings.appId === appId));
  for (const appId of others) {
    await AppCenterUtil.removeInstancesOfApp(edge, websocket, appId);
  }
  // They have taken their components along: none of those that are left is theirs.
  return others.length > 0 ? { ...(await readHeldSystem(edge, websocket, ibn)), apps: held.apps } : held;
}
