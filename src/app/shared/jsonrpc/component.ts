import type { ComponentChannel, EdgeFactory, FactoryProperty } from '@shared/edge/edge-config';
import { JsonrpcRequest } from './base';

/** Requests that travel to one component of an Edge, inside a `ComponentJsonApiRequest`. */

export type ChannelRecord = ComponentChannel & { id: string };

export class GetChannelRequest extends JsonrpcRequest<{ componentId: string; channelId: string }, { channel: ChannelRecord }> {
  static readonly METHOD = 'getChannel';
  constructor(params: { componentId: string; channelId: string }) {
    super(GetChannelRequest.METHOD, params);
  }
}

export class GetChannelsOfComponentRequest extends JsonrpcRequest<{ componentId: string }, { channels: ChannelRecord[] }> {
  static readonly METHOD = 'getChannelsOfComponent';
  constructor(params: { componentId: string }) {
    super(GetChannelsOfComponentRequest.METHOD, params);
  }
}

export class GetDigitalInputChannelsOfComponentsRequest extends JsonrpcRequest<
  { componentIds: string[] },
  { channelsPerComponent?: { componentId: string; channels: ChannelRecord[] }[] }
> {
  static readonly METHOD = 'getDigitalInputChannelsOfComponents';
  constructor(params: { componentIds: string[] }) {
    super(GetDigitalInputChannelsOfComponentsRequest.METHOD, params);
  }
}

export interface StateChannel {
  readonly id: string;
  readonly text: string;
  readonly level: string;
}

export class GetStateChannelsOfComponentRequest extends JsonrpcRequest<{ componentId: string }, { channels: StateChannel[] }> {
  static readonly METHOD = 'getStateChannelsOfComponent';
  constructor(params: { componentId: string }) {
    super(GetStateChannelsOfComponentRequest.METHOD, params);
  }
}

export const COMPONENT_MANAGER = '_componentManager';

/** The records come without their ids. */
export class GetAllComponentFactoriesRequest extends JsonrpcRequest<object, { factories: Record<string, EdgeFactory> }> {
  static readonly METHOD = 'getAllComponentFactories';
  constructor() {
    super(GetAllComponentFactoriesRequest.METHOD, {});
  }
}

/** The answer's `payload` is a spreadsheet as Base64 text. */
export class ChannelExportXlsxRequest extends JsonrpcRequest<{ componentId: string }, { payload: string }> {
  static readonly METHOD = 'channelExportXlsx';
  constructor(params: { componentId: string }) {
    super(ChannelExportXlsxRequest.METHOD, params);
  }
}

export class GetPropertiesOfFactoryRequest extends JsonrpcRequest<
  { factoryId: string },
  { factory: EdgeFactory; properties: FactoryProperty[] }
> {
  static readonly METHOD = 'getPropertiesOfFactory';
  constructor(params: { factoryId: string }) {
    super(GetPropertiesOfFactoryRequest.METHOD, params);
  }
}

/** One period of a tariff controller's plan. Powers in W: buying and discharging are positive. */
export interface ScheduleEntry {
  readonly timestamp: string;
  readonly price: number | null;
  readonly state: number | null;
  readonly grid: number | null;
  readonly production: number | null;
  readonly consumption: number | null;
  readonly ess: number | null;
  readonly soc: number | null;
}

export class GetScheduleRequest<Entry = ScheduleEntry> extends JsonrpcRequest<object, { schedule: Entry[] }> {
  static readonly METHOD = 'getSchedule';
  constructor() {
    super(GetScheduleRequest.METHOD, {});
  }
}

export class GetModbusProtocolExportXlsxRequest extends JsonrpcRequest<object, { payload: string }> {
  static readonly METHOD = 'getModbusProtocolExportXlsx';
  constructor() {
    super(GetModbusProtocolExportXlsxRequest.METHOD, {});
  }
}
