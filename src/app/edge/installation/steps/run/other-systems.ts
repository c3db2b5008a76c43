import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import { AppCenterUtil } from '../../configuration/app-center-util';
import { BRANAS } from '../../systems/brana/branas';
import { MAXIL_92_APP } from '../../systems/maxil/maxil-92';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';

const SYSTEM_APPS = new Set([...Object.values(BRANAS).map(({ appId }) => appId), MAXIL_92_APP]);

/** The apps on a site that belong to other storage systems than this one, from an earlier commissioning for example. */
export async function findOtherSystems(edge: Edge, websocket: Websocket, ibn: StorageSystemIbn): Promise<string[]> {
  const settings = ibn.getSiteSettings(ibn.answers);
  const others = [...SYSTEM_APPS].filter(appId => !('appId' in settings && settings.appId === appId));
  // An older site refuses to speak of an app that it doesn't know.
  const answers = await Promise.allSettled(others.map(appId => AppCenterUtil.getAppInstances(edge, websocket, appId)));
  return others.filter((_, index) => {
    const answer = answers[index];
    return answer.status === 'fulfilled' && answer.value.length > 0;
  });
}
