import { isRecord, recordsIn, textsIn } from '@shared/utils/records';
import { JsonrpcRequest } from './base';

/** The component that installs apps on an Edge. All requests here go to it. */
export const APP_MANAGER = '_appManager';

export interface AppCategory {
  readonly name: string;
  readonly readableName: string;
}

export interface AppStatus {
  /** "INSTALLABLE", "INCOMPATIBLE", or anything else for an app that fits but can't be installed now. */
  readonly name: string;
  /** Short texts with markup. */
  readonly errorCompatibleMessages: readonly string[];
  readonly errorInstallableMessages: readonly string[];
}

export interface App {
  readonly appId: string;
  readonly name: string;
  readonly shortName?: string;
  readonly categorys: readonly AppCategory[];
  /** Only "MULTIPLE" allows more than one instance. */
  readonly cardinality: string;
  readonly status: AppStatus;
  /** A picture as a data URL. */
  readonly image?: string;
  readonly instanceIds: readonly string[];
}

export type AppProperties = Record<string, unknown>;

export interface AppSettings {
  readonly alias: string;
  readonly properties: AppProperties;
}

export interface AppInstance extends AppSettings {
  readonly instanceId: string;
}

/** The form in which a user sets an app up. Its fields are the site's words: nothing draws them before they are prepared. */
export interface AppAssistant {
  readonly name: string;
  /** Proposed for a new instance. */
  readonly alias: string;
  readonly fields: readonly unknown[];
}

export interface AppDescriptor {
  readonly websiteUrl?: string;
}

/** An instance as the site has stored it. */
export interface StoredInstance {
  readonly instance: AppInstance;
  readonly warnings?: readonly string[];
}

function readApp(app: App): App {
  const { name = '', errorCompatibleMessages, errorInstallableMessages } = isRecord(app.status) ? app.status : ({} as Partial<AppStatus>);
  return {
    ...app,
    name: app.name ?? app.appId,
    categorys: recordsIn(app.categorys),
    status: {
      name,
      errorCompatibleMessages: textsIn(errorCompatibleMessages),
      errorInstallableMessages: textsIn(errorInstallableMessages),
    },
    instanceIds: textsIn(app.instanceIds),
  };
}

export class GetAppsRequest extends JsonrpcRequest<object, { apps: App[] }> {
  static readonly METHOD = 'getApps';
  constructor() {
    super(GetAppsRequest.METHOD, {});
  }

  override readResult(result?: { apps: unknown }): { apps: App[] } {
    return { apps: recordsIn<App>(result?.apps).map(readApp) };
  }
}

export class GetAppRequest extends JsonrpcRequest<{ appId: string }, { app: App }> {
  static readonly METHOD = 'getApp';
  constructor(params: { appId: string }) {
    super(GetAppRequest.METHOD, params);
  }

  override readResult({ app }: { app: App }): { app: App } {
    return { app: readApp(app) };
  }
}

export class GetAppDescriptorRequest extends JsonrpcRequest<{ appId: string }, AppDescriptor> {
  static readonly METHOD = 'getAppDescriptor';
  constructor(params: { appId: string }) {
    super(GetAppDescriptorRequest.METHOD, params);
  }
}

export class GetAppAssistantRequest extends JsonrpcRequest<{ appId: string }, AppAssistant> {
  static readonly METHOD = 'getAppAssistant';
  constructor(params: { appId: string }) {
    super(GetAppAssistantRequest.METHOD, params);
  }
}

export class GetAppInstancesRequest extends JsonrpcRequest<{ appId: string }, { instances: AppInstance[] }> {
  static readonly METHOD = 'getAppInstances';
  constructor(params: { appId: string }) {
    super(GetAppInstancesRequest.METHOD, params);
  }
}

export class AddAppInstanceRequest extends JsonrpcRequest<{ appId: string } & AppSettings, StoredInstance> {
  static readonly METHOD = 'addAppInstance';
  constructor(params: { appId: string } & AppSettings) {
    super(AddAppInstanceRequest.METHOD, params);
  }
}

export class UpdateAppInstanceRequest extends JsonrpcRequest<AppInstance, StoredInstance> {
  static readonly METHOD = 'updateAppInstance';
  constructor(params: AppInstance) {
    super(UpdateAppInstanceRequest.METHOD, params);
  }
}

export class DeleteAppInstanceRequest extends JsonrpcRequest<{ instanceId: string }> {
  static readonly METHOD = 'deleteAppInstance';
  constructor(params: { instanceId: string }) {
    super(DeleteAppInstanceRequest.METHOD, params);
  }
}

export interface EstimatedComponent {
  readonly id: string;
  readonly alias: string;
  readonly factoryId: string;
  readonly properties?: Record<string, unknown>;
}

/** What an app would set up. Only entries of the type "Component" have components. */
export interface EstimatedConfig {
  readonly configurations: readonly {
    readonly type: string;
    readonly configuration: { readonly components?: readonly EstimatedComponent[] };
  }[];
}

export class GetEstimatedConfigRequest extends JsonrpcRequest<{ appId: string } & AppSettings, EstimatedConfig> {
  static readonly METHOD = 'getEstimatedConfiguration';
  constructor(params: { appId: string } & AppSettings) {
    super(GetEstimatedConfigRequest.METHOD, params);
  }
}
