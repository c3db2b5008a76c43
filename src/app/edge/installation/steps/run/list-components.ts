import type { Edge } from '@shared/edge/edge';
import type { Service } from '@shared/service/service';
import { AppCenterUtil } from '../../configuration/app-center-util';
import type { ComponentConfigurator } from '../../configuration/component-configurator';
import { findLeftovers } from '../../configuration/held-system';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { possibleComponents, readHeldSystem } from './site-systems';

/** What a run will write onto the site, and what has to go. One that begins now first removes the apps of other storage systems. */
export async function listComponents(
  ibn: StorageSystemIbn,
  held: Awaited<ReturnType<typeof readHeldSystem>>,
  edge: Edge,
  service: Service,
  isBeginning: boolean,
): Promise<ComponentConfigurator> {
  const { websocket } = service;
  const settings = ibn.getSiteSettings(ibn.answers);
  const appIds = new Set(held.apps.map(({ appId }) => appId));
  let { config, components } = held;
  // A site has one storage system. It refuses another one beside it.
  const others = [...appIds].filter(appId => !('appId' in settings && settings.appId === appId));
  if (isBeginning && others.length > 0) {
    for (const appId of others) {
      await AppCenterUtil.removeInstancesOfApp(edge, websocket, appId);
    }
    ({ config, components } = await readHeldSystem(edge, websocket, ibn));
  }
  const configurator = await ibn.getComponentConfigurator(edge, config, websocket, service);
  const wanted = configurator.getConfigurationObjectsToBeConfigured();
  configurator.addLeftovers(findLeftovers({ components, apps: held.apps }, wanted, possibleComponents(ibn.translate)));
  return configurator;
}
