import type { Edge } from '@shared/edge/edge';
import {
  AddAppInstanceRequest,
  APP_MANAGER,
  type AppInstance,
  type AppSettings,
  DeleteAppInstanceRequest,
  type EstimatedConfig,
  GetAppInstancesRequest,
  GetEstimatedConfigRequest,
  UpdateAppInstanceRequest,
} from '@shared/jsonrpc/app-manager';
import type { Websocket } from '@shared/connection/websocket';
import { BaseMode, ConfigurationMode, type ConfigurationObject, toProperties } from './configuration-object';

const APP_MANAGER_VERSION = '2021.19.1';

/** A storage system's app with the settings that follow from the installer's answers. */
export type SystemApp = { readonly appId: string } & AppSettings;

/** What the assistant asks of a site's app manager. */
export class AppCenterUtil {
  static isAppManagerAvailable(edge: Edge): boolean {
    return edge.isVersionAtLeast(APP_MANAGER_VERSION);
  }

  /** A site has a system's app at most once. */
  static async createOrUpdateApp(edge: Edge, websocket: Websocket, { appId, alias, properties }: SystemApp): Promise<AppInstance> {
    const { instances } = await edge.askComponent(websocket, APP_MANAGER, new GetAppInstancesRequest({ appId }));
    const request = instances?.length
      ? new UpdateAppInstanceRequest({ instanceId: instances[0].instanceId, alias, properties })
      : new AddAppInstanceRequest({ appId, alias, properties });
    return (await edge.askComponent(websocket, APP_MANAGER, request)).instance;
  }

  static async removeInstancesOfApp(edge: Edge, websocket: Websocket, appId: string): Promise<void> {
    const { instances } = await edge.askComponent(websocket, APP_MANAGER, new GetAppInstancesRequest({ appId }));
    for (const { instanceId } of instances ?? []) {
      await edge.askComponent(websocket, APP_MANAGER, new DeleteAppInstanceRequest({ instanceId }));
    }
  }

  static getEstimatedConfig(edge: Edge, websocket: Websocket, app: SystemApp): Promise<EstimatedConfig> {
    return edge.askComponent(websocket, APP_MANAGER, new GetEstimatedConfigRequest(app));
  }

  /** The components of an estimate. A site without an app manager gets them from the client. */
  static toConfigurationObjects(edge: Edge, { configurations }: EstimatedConfig): ConfigurationObject[] {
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
