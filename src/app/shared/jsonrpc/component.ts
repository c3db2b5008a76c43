import { type ComponentChannel, type EdgeFactory, type FactoryProperty, readFactories } from '@shared/edge/edge-config';
import { recordsIn } from '@shared/utils/records';
import { JsonrpcRequest, type JsonrpcResponseSuccess } from './base';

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

  override readResult(result?: { channels: unknown }): { channels: ChannelRecord[] } {
    return { channels: recordsIn(result?.channels) };
  }
}

interface ComponentChannels {
  componentId: string;
  channels: ChannelRecord[];
}

export type GetDigitalInputChannelsOfComponentsResponse = JsonrpcResponseSuccess<{ channelsPerComponent: ComponentChannels[] }>;

export class GetDigitalInputChannelsOfComponentsRequest extends JsonrpcRequest<
  { componentIds: string[] },
  { channelsPerComponent: ComponentChannels[] }
> {
  static readonly METHOD = 'getDigitalInputChannelsOfComponents';
  constructor(params: { componentIds: string[] }) {
    super(GetDigitalInputChannelsOfComponentsRequest.METHOD, params);
  }

  override readResult(result?: { channelsPerComponent: unknown }): { channelsPerComponent: ComponentChannels[] } {
    const components = recordsIn<ComponentChannels>(result?.channelsPerComponent);
    return { channelsPerComponent: components.map(component => ({ ...component, channels: recordsIn(component.channels) })) };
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

  override readResult(result?: { channels: unknown }): { channels: StateChannel[] } {
    return { channels: recordsIn(result?.channels) };
  }
}

export const COMPONENT_MANAGER = '_componentManager';

export class GetAllComponentFactoriesRequest extends JsonrpcRequest<object, { factories: Record<string, EdgeFactory> }> {
  static readonly METHOD = 'getAllComponentFactories';
  constructor() {
    super(GetAllComponentFactoriesRequest.METHOD, {});
  }

  override readResult(result?: { factories: unknown }): { factories: Record<string, EdgeFactory> } {
    return { factories: readFactories(result?.factories) };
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

  override readResult(result?: { factory: unknown; properties: unknown }): { factory: EdgeFactory; properties: FactoryProperty[] } {
    const { factoryId } = this.params;
    return { factory: readFactories({ [factoryId]: result?.factory ?? {} })[factoryId], properties: recordsIn(result?.properties) };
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

  override readResult(result?: { schedule: unknown }): { schedule: Entry[] } {
    return { schedule: recordsIn(result?.schedule) as Entry[] };
  }
}

export class GetModbusProtocolExportXlsxRequest extends JsonrpcRequest<object, { payload: string }> {
  static readonly METHOD = 'getModbusProtocolExportXlsx';
  constructor() {
    super(GetModbusProtocolExportXlsxRequest.METHOD, {});
  }
}
