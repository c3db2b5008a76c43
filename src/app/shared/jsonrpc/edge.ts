import type { ChannelAddress } from '@shared/type/channel-address';
import type { EdgeConfigSource } from '@shared/edge/edge-config';
import { JsonrpcRequest } from './base';
import { channelsToStringArray } from './jsonrpc-utils';

export class GetEdgeConfigRequest extends JsonrpcRequest<object, EdgeConfigSource> {
  static readonly METHOD = 'getEdgeConfig';
  constructor() {
    super(GetEdgeConfigRequest.METHOD, {});
  }
}

/** Replaces all that was subscribed on the Edge before. */
export class SubscribeChannelsRequest extends JsonrpcRequest<{ count: number; channels: string[] }> {
  static readonly METHOD = 'subscribeChannels';
  /** Shared by all Edges. The peer tells the latest subscription from earlier ones by it. */
  private static lastCount = 0;

  constructor(channels: readonly ChannelAddress[]) {
    super(SubscribeChannelsRequest.METHOD, { count: SubscribeChannelsRequest.lastCount++, channels: channelsToStringArray(channels) });
  }

  /** The page has sent the first subscription before the framework started. */
  static skipCount(): void {
    SubscribeChannelsRequest.lastCount++;
  }
}

export class SubscribeSystemLogRequest extends JsonrpcRequest<{ subscribe: boolean }> {
  static readonly METHOD = 'subscribeSystemLog';
  constructor(params: { subscribe: boolean }) {
    super(SubscribeSystemLogRequest.METHOD, params);
  }
}

export interface Property {
  readonly name: string;
  readonly value: unknown;
}

export class CreateComponentConfigRequest extends JsonrpcRequest<{ factoryPid: string; properties: Property[] }> {
  static readonly METHOD = 'createComponentConfig';
  constructor(params: { factoryPid: string; properties: Property[] }) {
    super(CreateComponentConfigRequest.METHOD, params);
  }
}

export class UpdateComponentConfigRequest extends JsonrpcRequest<{ componentId: string; properties: Property[] }> {
  static readonly METHOD = 'updateComponentConfig';
  constructor(params: { componentId: string; properties: Property[] }) {
    super(UpdateComponentConfigRequest.METHOD, params);
  }
}

export class DeleteComponentConfigRequest extends JsonrpcRequest<{ componentId: string }> {
  static readonly METHOD = 'deleteComponentConfig';
  constructor(params: { componentId: string }) {
    super(DeleteComponentConfigRequest.METHOD, params);
  }
}

/** Without a value the channel is no longer written to. */
export class SetChannelValueRequest extends JsonrpcRequest<{ componentId: string; channelId: string; value?: unknown }> {
  static readonly METHOD = 'setChannelValue';
  constructor(params: { componentId: string; channelId: string; value?: unknown }) {
    super(SetChannelValueRequest.METHOD, params);
  }
}

export interface SystemLogLine {
  readonly time: string;
  readonly level: string;
  readonly source: string;
  readonly message: string;
}

export const EdgeConfigNotification = { METHOD: 'edgeConfig' } as const;
export const CurrentDataNotification = { METHOD: 'currentData' } as const;
export const SystemLogNotification = { METHOD: 'systemLog' } as const;
