/* eslint-disable @typescript-eslint/no-namespace -- Each call of the app manager bears its own name. */
import type { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { isRecord, recordsIn, textsIn } from '@shared/utils/records';
import { toWebAddress } from '@shared/utils/web-address';
import { JsonrpcRequest, type JsonrpcResponseSuccess } from './base';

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
  /** The same, for a frame. Added here, and only to the address of a web page. */
  sanitizedWebsiteUrl?: SafeResourceUrl;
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

export namespace GetApps {
  export const METHOD = 'getApps';
  export type Response = JsonrpcResponseSuccess<{ apps: App[] }>;

  export class Request extends JsonrpcRequest<object, Response['result']> {
    constructor() {
      super(METHOD, {});
    }

    override readResult(result?: { apps: unknown }): { apps: App[] } {
      return { apps: recordsIn<App>(result?.apps).map(readApp) };
    }
  }
}

export namespace GetApp {
  export const METHOD = 'getApp';
  export type Response = JsonrpcResponseSuccess<{ app: App }>;

  export class Request extends JsonrpcRequest<{ appId: string }, Response['result']> {
    constructor(params: { appId: string }) {
      super(METHOD, params);
    }

    override readResult({ app }: { app: App }): { app: App } {
      return { app: readApp(app) };
    }
  }
}

export namespace GetAppDescriptor {
  export const METHOD = 'getAppDescriptor';
  export type Response = JsonrpcResponseSuccess<AppDescriptor>;

  export class Request extends JsonrpcRequest<{ appId: string }, Response['result']> {
    constructor(params: { appId: string }) {
      super(METHOD, params);
    }
  }

  export function postprocess(descriptor: AppDescriptor, sanitizer: DomSanitizer): AppDescriptor {
    const url = toWebAddress(descriptor.websiteUrl);
    return url ? Object.assign(descriptor, { sanitizedWebsiteUrl: sanitizer.bypassSecurityTrustResourceUrl(url.href) }) : descriptor;
  }
}

export namespace GetAppAssistant {
  export const METHOD = 'getAppAssistant';
  export type Response = JsonrpcResponseSuccess<AppAssistant>;

  export class Request extends JsonrpcRequest<{ appId: string }, Response['result']> {
    constructor(params: { appId: string }) {
      super(METHOD, params);
    }
  }
}

export namespace GetAppInstances {
  export const METHOD = 'getAppInstances';
  export type Response = JsonrpcResponseSuccess<{ instances: AppInstance[] }>;

  export class Request extends JsonrpcRequest<{ appId: string }, Response['result']> {
    constructor(params: { appId: string }) {
      super(METHOD, params);
    }

    override readResult(result?: { instances: unknown }): Response['result'] {
      return { instances: recordsIn(result?.instances) };
    }
  }
}

export namespace AddAppInstance {
  export const METHOD = 'addAppInstance';
  export type Response = JsonrpcResponseSuccess<StoredInstance>;

  export class Request extends JsonrpcRequest<{ appId: string } & AppSettings, Response['result']> {
    constructor(params: { appId: string } & AppSettings) {
      super(METHOD, params);
    }
  }
}

export namespace UpdateAppInstance {
  export const METHOD = 'updateAppInstance';
  export type Response = JsonrpcResponseSuccess<StoredInstance>;

  export class Request extends JsonrpcRequest<AppInstance, Response['result']> {
    constructor(params: AppInstance) {
      super(METHOD, params);
    }
  }
}

export namespace DeleteAppInstance {
  export const METHOD = 'deleteAppInstance';

  export class Request extends JsonrpcRequest<{ instanceId: string }> {
    constructor(params: { instanceId: string }) {
      super(METHOD, params);
    }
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
