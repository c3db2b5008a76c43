/*
 * Translates the assistant's wishes into requests to a site's app manager and keeps no state of
 * its own: edge and websocket come with each call that sends something. Changes that start from an
 * app id first list its instances, because updates and deletions go by instance id. Storing an app
 * also copes with a connection that is lost before the answer arrives. The components of an
 * estimate become the objects that the component configurator works through.
 */
import type { Edge } from '@shared/edge/edge';
import {
  AddAppInstance,
  type AppInstance,
  type AppProperties,
  type AppSettings,
  DeleteAppInstance,
  type EstimatedConfig,
  GetAppInstances,
  GetEstimatedConfigRequest,
  type StoredInstance,
  UpdateAppInstance,
} from '@shared/jsonrpc/app-manager';
import { ConnectionLostError } from '@shared/jsonrpc/base';
import { LONGEST_ANSWER_MS } from '@shared/connection/in-time';
import type { Websocket } from '@shared/connection/websocket';
import { askAppManager as ask, findOutEnd } from '@shared/edge/ask-app-manager';
import { BaseMode, ConfigurationMode, type ConfigurationObject, toProperties } from './configuration-object';
import { differingSettings } from './held-system';

const APP_MANAGER_VERSION = '2021.19.1';

/** A storage system's app with the settings that follow from the installer's answers. */
export type SystemApp = { readonly appId: string } & AppSettings;

/** What the assistant asks of a site's app manager. */
export class AppCenterUtil {
  /**
   * The version itself counts as having one, while 2021.19.0 does not. The component configurator
   * relies on this too: without an app manager it schedules each required controller itself.
   */
  static isAppManagerAvailable(edge: Edge): boolean {
    return edge.isVersionAtLeast(APP_MANAGER_VERSION);
  }

  static async getAppInstances(edge: Edge, websocket: Websocket, appId: string): Promise<readonly AppInstance[]> {
    return (await ask(edge, websocket, new GetAppInstances.Request({ appId }))).instances;
  }

  static async getAppInstance(edge: Edge, websocket: Websocket, appId: string, instanceId: string): Promise<AppInstance> {
    // The request knows only the app's id, so the instance is picked from the whole list. An id
    // that belongs to another app ends in the error below.
    const instance = (await AppCenterUtil.getAppInstances(edge, websocket, appId)).find(instance => instance.instanceId === instanceId);
    if (!instance) {
      throw new Error('Instance not found!');
    }
    return instance;
  }

  static createAppInstance(
    edge: Edge,
    websocket: Websocket,
    appId: string,
    alias: string,
    properties: AppProperties,
  ): Promise<StoredInstance> {
    return ask(edge, websocket, new AddAppInstance.Request({ appId, alias, properties }));
  }

  static updateApp(
    edge: Edge,
    websocket: Websocket,
    instanceId: string,
    alias: string,
    properties: AppProperties,
  ): Promise<StoredInstance> {
    return ask(edge, websocket, new UpdateAppInstance.Request({ instanceId, alias, properties }));
  }

  /** A site has a system's app at most once. */
  static async createOrUpdateApp(
    edge: Edge,
    websocket: Websocket,
    appId: string,
    alias: string,
    properties: AppProperties,
  ): Promise<AppInstance> {
    // Where a site lists several, the first one is updated and the others stay as they are. An
    // empty list leaves this undefined, which leads to a new instance.
    const [present] = await AppCenterUtil.getAppInstances(edge, websocket, appId);
    // Taken before the change is sent, so the limit doesn't move with the moment at which the
    // connection breaks.
    const latestEnd = Date.now() + LONGEST_ANSWER_MS;
    const stored = present
      ? AppCenterUtil.updateApp(edge, websocket, present.instanceId, alias, properties)
      : AppCenterUtil.createAppInstance(edge, websocket, appId, alias, properties);
    try {
      return (await stored).instance;
    } catch (failure) {
      // A refusal is final. Only a lost connection leaves open whether the site has stored the
      // app, so only then is it worth looking.
      if (!(failure instanceof ConnectionLostError)) {
        throw failure;
      }
      // Goes by the properties alone: the id of a new instance would have come with the lost
      // answer. An instance that differs only in its alias therefore counts as stored.
      const isStored = (instance: AppInstance) => differingSettings(instance.properties, properties).length === 0;
      const instances = await findOutEnd(edge, websocket, { appId, latestEnd }, instances => instances.some(isStored));
      const found = instances?.find(isStored);
      if (!found) {
        // The caller gets the original connection error, not one about the search.
        throw failure;
      }
      return found;
    }
  }

  /** All at once. Fails with the first refusal, which holds none of the others up. */
  static removeInstances(edge: Edge, websocket: Websocket, instanceIds: readonly string[]): Promise<unknown[]> {
    return Promise.all(instanceIds.map(instanceId => ask(edge, websocket, new DeleteAppInstance.Request({ instanceId }))));
  }

  static async removeInstancesOfApp(edge: Edge, websocket: Websocket, appId: string): Promise<unknown[]> {
    // An app without instances leads to no deletion and an empty result.
    const instances = await AppCenterUtil.getAppInstances(edge, websocket, appId);
    return AppCenterUtil.removeInstances(
      edge,
      websocket,
      instances.map(({ instanceId }) => instanceId),
    );
  }

  static getEstimatedConfig(edge: Edge, websocket: Websocket, app: SystemApp): Promise<EstimatedConfig> {
    return ask(edge, websocket, new GetEstimatedConfigRequest(app));
  }

  /** The components of an estimate. A site without an app manager gets them from the client. */
  static toConfigurationObjects(edge: Edge, { configurations }: EstimatedConfig): ConfigurationObject[] {
    // Only entries of type 'Component' count, and one entry may hold several components or none.
    // With the base mode AppManager the configurator tracks an object but neither deletes nor
    // creates it, whatever its mode says; with UI it does both itself.
    return configurations
      .filter(({ type }) => type === 'Component')
      .flatMap(({ configuration }) => configuration.components ?? [])
      .map(({ id, alias, factoryId, properties }) => ({
        factoryId,
        componentId: id,
        alias,
        properties: properties && toProperties(properties),
        mode: ConfigurationMode.RemoveAndConfigure,
        baseMode: AppCenterUtil.isAppManagerAvailable(edge) ? BaseMode.AppManager : BaseMode.UI,
      }));
  }
}
