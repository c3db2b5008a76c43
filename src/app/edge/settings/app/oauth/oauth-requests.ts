/*
 * Defines the requests by which a site is connected to an outside service, and the shapes of their
 * answers. A connection takes two of them with a visit to the provider in between: the first
 * yields what the provider's address is built from, the second hands over the code that the user
 * brings back. The others list the providers, ask for a connection's state and end a connection.
 */
import { JsonrpcRequest } from '@shared/jsonrpc/base';

/** The component that keeps an Edge's connections to outside services. All requests here go to it. */
export const OAUTH_CORE_COMPONENT_ID = '_oauth2';

interface Provider {
  readonly identifier: string;
}

/** What the Edge has prepared for the user's visit to the provider. */
export interface Authorization {
  readonly url: string;
  readonly clientId: string;
  readonly scopes: readonly string[];
  /**
   * Comes back with the user. The page keeps a copy in a cookie and sends the code on only if the
   * two are equal.
   */
  readonly state: string;
  readonly redirectUri: string;
  /**
   * Goes into the address only together with `codeChallengeMethod`; if one of them is absent, both
   * are left out.
   */
  readonly codeChallenge?: string;
  readonly codeChallengeMethod?: string;
}

export class GetAllOAuthProviderRequest extends JsonrpcRequest<object, { metaInfos: Provider[] }> {
  static readonly METHOD = 'getAllOAuthProvider';
  constructor() {
    super(GetAllOAuthProviderRequest.METHOD, {});
  }
}

export class GetOAuthConnectionStateRequest extends JsonrpcRequest<Provider, { connectionState: string }> {
  static readonly METHOD = 'getOAuthConnectionState';
  constructor(params: Provider) {
    super(GetOAuthConnectionStateRequest.METHOD, params);
  }
}

export class InitiateConnectRequest extends JsonrpcRequest<Provider, Authorization> {
  static readonly METHOD = 'initiateConnect';
  constructor(params: Provider) {
    super(InitiateConnectRequest.METHOD, params);
  }
}

/**
 * `state` is the one from the Authorization, sent back to the Edge along with the provider's code.
 */
export class ConnectRequest extends JsonrpcRequest<Provider & { code: string; state: string }> {
  static readonly METHOD = 'connect';
  constructor(params: Provider & { code: string; state: string }) {
    super(ConnectRequest.METHOD, params);
  }
}

export class DisconnectOAuthConnectionRequest extends JsonrpcRequest<Provider> {
  static readonly METHOD = 'disconnectOAuthConnection';
  constructor(params: Provider) {
    super(DisconnectOAuthConnectionRequest.METHOD, params);
  }
}
