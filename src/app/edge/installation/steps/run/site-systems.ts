import type { Websocket } from '@shared/connection/websocket';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { isUndecided } from '@shared/jsonrpc/base';
import { GetEdgeConfigRequest } from '@shared/jsonrpc/edge';
import { inTime } from '@shared/connection/in-time';
import { GridMeter } from '@shared/type/meter';
import type { Translate } from '@shared/type/translate';
import { pause } from '@shared/utils/pause';
import type { Answers } from '../../answers';
import { AppCenterUtil } from '../../configuration/app-center-util';
import type { ConfigurationObject } from '../../configuration/configuration-object';
import { type HeldSystem, holdsFigures, holdsSystem, type SiteSettings } from '../../configuration/held-system';
import { Coupler } from '../../coupler';
import { FeedInType, ModbusBridgeType, SystemId } from '../../enums';
import { store } from '../../store';
import { System } from '../../system';
import { StorageSystemIbn } from '../../systems/storage-system-ibn';

const MAX_ATTEMPTS = 3;
const BUSY_MS = 2000;

export interface SiteState extends HeldSystem {
  readonly config: EdgeConfig;
}

/** Asks the site what it holds of storage systems at this moment. */
export async function readHeldSystem(edge: Edge, websocket: Websocket, ibn: StorageSystemIbn): Promise<SiteState> {
  // What the client knows may be from before a lost connection.
  const { result } = await inTime(edge.sendRequest(websocket, new GetEdgeConfigRequest()));
  edge.handleEdgeConfigNotification({ params: result });
  const appIdOf = (settings: SiteSettings) => ('appId' in settings ? [settings.appId] : []);
  const [ownId] = appIdOf(ibn.getSiteSettings(ibn.answers));
  const appIds = new Set(allSettings(ibn.translate).flatMap(appIdOf));
  const apps = await Promise.all([...appIds].map(appId => getInstances(edge, websocket, appId, appId === ownId)));
  const config = edge.config.value!;
  return { config, components: config.components, apps: apps.flat() };
}

async function getInstances(edge: Edge, websocket: Websocket, appId: string, isOwn: boolean): Promise<HeldSystem['apps']> {
  try {
    const instances = await insist(() => AppCenterUtil.getAppInstances(edge, websocket, appId));
    return instances.map(({ properties }) => ({ appId, properties }));
  } catch (failure) {
    // An older site refuses to speak of an app that it doesn't know.
    if (isOwn || isUndecided(failure)) {
      throw failure;
    }
    return [];
  }
}

/** While it is busy, an app manager refuses to speak of any app. */
async function insist<T>(ask: () => Promise<T>): Promise<T> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await ask();
    } catch (failure) {
      if (isUndecided(failure) || attempt === MAX_ATTEMPTS) {
        throw failure;
      }
      await pause(BUSY_MS);
    }
  }
}

/** The protocol would tell of something else than the site holds, or a reload has cut off the run that was to see to it. */
export async function isConfigurationDue(ibn: StorageSystemIbn, edge: Edge, websocket: Websocket, known?: HeldSystem): Promise<boolean> {
  const held = known ?? (await readHeldSystem(edge, websocket, ibn));
  const settings = ibn.getSiteSettings(ibn.answers);
  if (store.read('configuring') !== null || !holdsSystem(held, settings, possibleComponents(ibn.translate))) {
    return true;
  }
  // How an app sets up its components, the site alone can say.
  const components =
    'appId' in settings
      ? AppCenterUtil.toConfigurationObjects(edge, await insist(() => AppCenterUtil.getEstimatedConfig(edge, websocket, settings)))
      : settings;
  return !holdsFigures(held, components);
}

/** All that any storage system could have brought onto a site, except what comes and goes with an app. */
export function possibleComponents(translate: Translate): ConfigurationObject[] {
  return allSettings(translate).flatMap(settings => ('appId' in settings ? [] : settings));
}

function allSettings(translate: Translate): SiteSettings[] {
  return Object.values(SystemId)
    .map(systemId => System.getSystemObjectFromSystemId(systemId as SystemId, translate))
    .filter(ibn => ibn instanceof StorageSystemIbn)
    .flatMap(ibn => allChoices(ibn.answers).map(answers => ibn.getSiteSettings(answers)));
}

/** Between them, these answers ask for everything that a system can have. */
function allChoices(answers: Answers): Answers[] {
  const isMember = <T>(member: T | string): member is T => typeof member === 'number';
  return Object.values(ModbusBridgeType)
    .filter(isMember)
    .flatMap(modbusBridgeType =>
      Object.values(Coupler)
        .filter(isMember)
        .flatMap(coupler =>
          Object.values(GridMeter).map(meterType => ({
            ...answers,
            modbusBridgeType,
            emergencyReserve: { ...answers.emergencyReserve, isEnabled: true, coupler },
            lineSideMeterFuse: { ...answers.lineSideMeterFuse, meterType },
            feedInLimitation: { feedInType: FeedInType.DYNAMIC_LIMITATION },
          })),
        ),
    );
}
