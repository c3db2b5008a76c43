import { entriesOf, isRecord, textsIn } from '@shared/utils/records';
import { JsonrpcRequest } from './base';

/** The component that stands for the computer on which an Edge runs. All requests here go to it. */
export const HOST = '_host';

/** Holds exactly one of its members. */
export interface SystemUpdateState {
  readonly unknown?: object;
  readonly running?: { readonly percentCompleted: number; readonly logs: readonly string[] };
  readonly updated?: { readonly version: string };
  readonly available?: { readonly currentVersion: string; readonly latestVersion: string };
}

export class GetSystemUpdateStateRequest extends JsonrpcRequest<object, SystemUpdateState> {
  static readonly METHOD = 'getSystemUpdateState';
  constructor() {
    super(GetSystemUpdateStateRequest.METHOD, {});
  }
}

/** Answered when the update is over, unless the Edge restarts before. */
export class ExecuteSystemUpdateRequest extends JsonrpcRequest<{ isDebug: boolean }, SystemUpdateState> {
  static readonly METHOD = 'executeSystemUpdate';
  constructor(params: { isDebug: boolean }) {
    super(ExecuteSystemUpdateRequest.METHOD, params);
  }
}

export interface SystemCommand {
  command: string;
  runInBackground: boolean;
  timeoutSeconds: number;
  username: string;
  password: string;
}

export class ExecuteSystemCommandRequest extends JsonrpcRequest<SystemCommand, { stdout: string[]; stderr: string[] }> {
  static readonly METHOD = 'executeSystemCommand';
  constructor(params: SystemCommand) {
    super(ExecuteSystemCommandRequest.METHOD, params);
  }

  override readResult(result?: { stdout: unknown; stderr: unknown }): { stdout: string[]; stderr: string[] } {
    return { stdout: textsIn(result?.stdout), stderr: textsIn(result?.stderr) };
  }
}

/** The Edge may restart before it answers. */
export class ExecuteSystemRestartRequest extends JsonrpcRequest<{ type: 'SOFT' | 'HARD' }> {
  static readonly METHOD = 'executeSystemRestart';
  constructor(params: { type: 'SOFT' | 'HARD' }) {
    super(ExecuteSystemRestartRequest.METHOD, params);
  }
}

export interface IpAddress {
  /** "static" marks the interface's main address. */
  label: string;
  address: string;
  subnetmask: string;
}

/** Older Edges keep their addresses as texts. What else an Edge tells about an interface goes back to it unchanged. */
export interface NetworkInterface<Address = IpAddress> {
  dhcp?: boolean;
  linkLocalAddressing?: boolean;
  gateway?: string | null;
  dns?: string | null;
  metric?: number | null;
  addresses?: Address[];
}

export interface NetworkConfig<Address = IpAddress> {
  interfaces: Record<string, NetworkInterface<Address>>;
}

function isAddress(entry: unknown): boolean {
  return typeof entry === 'string' || (isRecord(entry) && typeof entry['address'] === 'string' && typeof entry['subnetmask'] === 'string');
}

export class GetNetworkConfigRequest extends JsonrpcRequest<object, NetworkConfig> {
  static readonly METHOD = 'getNetworkConfig';
  constructor() {
    super(GetNetworkConfigRequest.METHOD, {});
  }

  override readResult(result?: { interfaces: unknown }): NetworkConfig {
    const interfaces: NetworkConfig['interfaces'] = entriesOf(result?.interfaces, isRecord);
    for (const given of Object.values(interfaces)) {
      given.addresses = Array.isArray(given.addresses) ? given.addresses.filter(isAddress) : [];
    }
    return { interfaces };
  }
}

/** Replaces all settings of the interfaces that it names. */
export class SetNetworkConfigRequest extends JsonrpcRequest<NetworkConfig<IpAddress | string>> {
  static readonly METHOD = 'setNetworkConfig';
  constructor(params: NetworkConfig<IpAddress | string>) {
    super(SetNetworkConfigRequest.METHOD, params);
  }
}
