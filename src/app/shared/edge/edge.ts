import { computed, signal } from '@angular/core';
import { BehaviorSubject, filter, firstValueFrom, Subject } from 'rxjs';
import type { EdgeRecord } from '@shared/jsonrpc/backend';
import {
  ComponentJsonApiRequest,
  EdgeRpcRequest,
  type JsonrpcRequest,
  type JsonrpcResponseSuccess,
  LoginEndedError,
} from '@shared/jsonrpc/base';
import {
  type ChannelRecord,
  COMPONENT_MANAGER,
  GetChannelRequest,
  GetChannelsOfComponentRequest,
  GetPropertiesOfFactoryRequest,
} from '@shared/jsonrpc/component';
import {
  CreateComponentConfigRequest,
  DeleteComponentConfigRequest,
  GetEdgeConfigRequest,
  type Property,
  SubscribeChannelsRequest,
  SubscribeSystemLogRequest,
  type SystemLogLine,
  UpdateComponentConfigRequest,
} from '@shared/jsonrpc/edge';
import { redact } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import type { ChannelAddress } from '@shared/type/channel-address';
import type { ChannelValues } from '@shared/type/channel-value';
import { Role } from '@shared/type/role';
import { isVersionAtLeast } from '@shared/utils/version';
import { CurrentData } from './current-data';
import { EdgeConfig, type EdgeConfigSource, type EdgeFactory, type FactoryProperty } from './edge-config';

// Cards appear one after another. Waiting a moment turns their dozen subscriptions into one request.
const SUBSCRIBE_DELAY_MS = 100;
const REFRESH_CONFIG_PAUSE_MS = 1000;

// From this version on an Edge's configuration holds neither channels nor factories that nobody uses. They are asked for one by one.
const REDUCED_CONFIG_VERSION = '2024.6.1';

/** One site, for as long as the login lasts: who it is, what the user may do there, its configuration and its current values. */
export class Edge {
  /** The configuration and the values announce every set, also with equal content. */
  readonly config = new BehaviorSubject<EdgeConfig | null>(null);
  readonly currentData = new BehaviorSubject(new CurrentData());
  /** Why the configuration didn't come, each time it was asked for in vain. */
  readonly configFailures = new Subject<unknown>();
  readonly systemLog = new Subject<SystemLogLine>();

  /** What each owner wants to hear, in the order in which the owners came. */
  private readonly subscribedChannels = new Map<string, readonly ChannelAddress[]>();
  private subscribeChannelsTimeout: ReturnType<typeof setTimeout> | null = null;
  private isRefreshConfigBlocked = false;
  /** A refresh was wanted during the pause. */
  private isRefreshConfigDue = false;
  private openConfigRequests = 0;
  private isConfigInDoubt = false;
  private isPaused = false;
  private isClosed = false;
  /** The site's last notification since the Backend gave its record. */
  private heardAt: Date | null = null;

  private readonly record;
  private readonly online;
  private readonly subscribed = signal(false);
  private readonly ownRole = computed(() => Role.getRole(this.record().role));

  constructor(record: EdgeRecord) {
    this.record = signal(record);
    this.online = signal(record.isOnline);
  }

  /** Takes over what the Backend says now. Listeners and subscriptions stay. */
  update(record: EdgeRecord): void {
    this.record.set(record);
    this.online.set(record.isOnline);
    this.heardAt = null;
  }

  get id(): string {
    return this.record().id;
  }

  get comment(): string {
    return this.record().comment;
  }

  get producttype(): string {
    return this.record().producttype;
  }

  get version(): string {
    return this.record().version ?? '0.0.0';
  }

  get role(): Role {
    return this.ownRole();
  }

  get lastmessage(): string {
    const { lastmessage } = this.record();
    return this.heardAt?.toISOString() ?? lastmessage;
  }

  get sumState(): string {
    return this.record().sumState;
  }

  /** Day of commissioning. There is no history before it. */
  get firstSetupProtocol(): Date | null {
    const date = new Date(this.record().firstSetupProtocol ?? NaN);
    return Number.isNaN(date.getTime()) ? null : date;
  }

  get isOnline(): boolean {
    return this.online();
  }

  setOnline(isOnline: boolean): void {
    this.online.set(isOnline);
  }

  get subscribeChannelsSuccessful(): boolean {
    return this.subscribed();
  }

  set subscribeChannelsSuccessful(isSuccessful: boolean) {
    this.subscribed.set(isSuccessful);
  }

  isVersionAtLeast(version: string): boolean {
    return isVersionAtLeast(this.version, version);
  }

  roleIsAtLeast(role: Role | string): boolean {
    return Role.isAtLeast(this.role, role);
  }

  getRoleString(): string {
    return Role[this.role].toLowerCase();
  }

  /** The site may have changed unheard. Until it has told its configuration anew, the known one is only good for a first picture. */
  doubtConfig(): void {
    this.isConfigInDoubt = true;
  }

  hasPresentConfig(): boolean {
    return !this.isConfigInDoubt && (this.config.value?.isValid() ?? false);
  }

  getConfig(websocket: Websocket): BehaviorSubject<EdgeConfig | null> {
    if (!this.hasPresentConfig()) {
      this.refreshConfig(websocket);
    }
    return this.config;
  }

  /** Waits as long as it takes. */
  getFirstValidConfig(websocket: Websocket): Promise<EdgeConfig> {
    return firstValueFrom(this.getConfig(websocket).pipe(filter((_config): _config is EdgeConfig => this.hasPresentConfig())));
  }

  /** At most once a second. Who asks during the pause is served at its end, if the configuration is still missing then. */
  refreshConfig(websocket: Websocket): void {
    this.isRefreshConfigDue = this.isRefreshConfigBlocked;
    if (this.isRefreshConfigBlocked) {
      return;
    }
    this.isRefreshConfigBlocked = true;
    setTimeout(() => {
      this.isRefreshConfigBlocked = false;
      if (this.isRefreshConfigDue && this.openConfigRequests === 0) {
        this.getConfig(websocket);
      }
    }, REFRESH_CONFIG_PAUSE_MS);
    void this.requestConfig(websocket);
  }

  /** Its user's login has ended. Whoever still holds it asks nothing in the name of the next user. */
  close(): void {
    this.isClosed = true;
  }

  async getChannel(websocket: Websocket, address: ChannelAddress): Promise<ChannelRecord> {
    if (this.isVersionAtLeast(REDUCED_CONFIG_VERSION)) {
      const { componentId, channelId } = address;
      return (await this.askComponent(websocket, COMPONENT_MANAGER, new GetChannelRequest({ componentId, channelId }))).channel;
    }
    const channel = (await this.getFirstValidConfig(websocket)).getChannel(address);
    if (!channel) {
      throw new Error(`Channel not found: ${address}`);
    }
    return { ...channel, id: address.channelId };
  }

  async getChannels(websocket: Websocket, componentId: string): Promise<ChannelRecord[]> {
    if (this.isVersionAtLeast(REDUCED_CONFIG_VERSION)) {
      const payload = new ComponentJsonApiRequest({
        componentId: COMPONENT_MANAGER,
        payload: new GetChannelsOfComponentRequest({ componentId }),
      });
      // A component is asked only once, so a break of the connection must not pass for its answer.
      const answer = await websocket.sendSafeRequest(this.wrap(payload));
      return payload.readResult(answer.result.payload.result).channels;
    }
    const component = (await this.getFirstValidConfig(websocket)).getComponent(componentId);
    if (!component) {
      throw new Error('Component not found');
    }
    return Object.entries(component.channels ?? {}).map(([id, channel]) => ({ ...channel, id }));
  }

  async getFactoryProperties(websocket: Websocket, factoryId: string): Promise<[EdgeFactory, FactoryProperty[]]> {
    if (this.isVersionAtLeast(REDUCED_CONFIG_VERSION)) {
      const { factory, properties } = await this.askComponent(
        websocket,
        COMPONENT_MANAGER,
        new GetPropertiesOfFactoryRequest({ factoryId }),
      );
      return [factory, properties];
    }
    const factory = (await this.getFirstValidConfig(websocket)).factories[factoryId];
    if (!factory) {
      throw new Error(`Factory not found: ${factoryId}`);
    }
    return [factory, factory.properties];
  }

  /** Puts the owner's former list out of force. */
  subscribeChannels(websocket: Websocket, subscriptionId: string, channels: readonly ChannelAddress[]): void {
    this.subscribedChannels.set(subscriptionId, channels);
    this.sendSubscribeChannels(websocket);
  }

  /** Whatever the peer was told before, it has forgotten, or never heard. */
  subscribeChannelsOnReconnect(websocket: Websocket): void {
    if (this.subscribedChannels.size > 0) {
      this.scheduleSubscription(websocket);
    }
  }

  unsubscribeChannels(websocket: Websocket, subscriptionId: string): void {
    this.subscribedChannels.delete(subscriptionId);
    this.sendSubscribeChannels(websocket);
  }

  /** While the site isn't open, the peer sends nothing. The screens that are kept for a return keep their place in the list. */
  pauseChannels(websocket: Websocket): void {
    if (!this.isPaused) {
      this.isPaused = true;
      this.scheduleSubscription(websocket);
    }
  }

  resumeChannels(websocket: Websocket): void {
    if (this.isPaused) {
      this.isPaused = false;
      this.subscribeChannelsOnReconnect(websocket);
    }
  }

  /** Releases every owner with exactly this list. Owners who share a channel with others release by their id instead. */
  unsubscribeFromChannels(websocket: Websocket, channels: readonly ChannelAddress[]): void {
    const released = channels.join();
    for (const [subscriptionId, subscribed] of this.subscribedChannels) {
      if (subscribed.length === channels.length && subscribed.join() === released) {
        this.subscribedChannels.delete(subscriptionId);
      }
    }
    this.sendSubscribeChannels(websocket);
  }

  subscribeSystemLog(websocket: Websocket): Promise<unknown> {
    return this.sendRequest(websocket, new SubscribeSystemLogRequest({ subscribe: true }));
  }

  unsubscribeSystemLog(websocket: Websocket): Promise<unknown> {
    return this.sendRequest(websocket, new SubscribeSystemLogRequest({ subscribe: false }));
  }

  handleEdgeConfigNotification({ params }: { params: EdgeConfigSource }): void {
    this.takeConfig(params);
  }

  handleCurrentDataNotification({ params }: { params: ChannelValues }): void {
    this.heardAt = new Date();
    this.currentData.next(new CurrentData(params));
  }

  handleSystemLogNotification({ params }: { params: { line: SystemLogLine } }): void {
    this.systemLog.next(params.line);
  }

  createComponentConfig(websocket: Websocket, factoryPid: string, properties: Property[]): Promise<unknown> {
    return this.sendRequest(websocket, new CreateComponentConfigRequest({ factoryPid, properties }));
  }

  updateComponentConfig(websocket: Websocket, componentId: string, properties: Property[]): Promise<unknown> {
    return this.sendRequest(websocket, new UpdateComponentConfigRequest({ componentId, properties }));
  }

  /** The same for settings on a screen: once accepted they stand in the configuration, although the site may take seconds to send it. */
  async changeProperties(websocket: Websocket, componentId: string, changes: Property[]): Promise<void> {
    const before = this.config.value?.getComponentProperties(componentId) ?? {};
    await this.updateComponentConfig(websocket, componentId, changes);
    const config = this.config.value;
    const component = config?.getComponent(componentId);
    // What the site has sent meanwhile is its last word.
    const untold = changes.filter(({ name, value }) => component?.properties[name] === before[name] && value !== before[name]);
    if (config && component && untold.length > 0) {
      const properties = { ...component.properties, ...Object.fromEntries(untold.map(({ name, value }) => [name, value])) };
      const components = { ...config.components, [componentId]: { ...component, properties } };
      this.config.next(new EdgeConfig(this, { components, factories: config.factories }));
    }
  }

  deleteComponentConfig(websocket: Websocket, componentId: string): Promise<unknown> {
    return this.sendRequest(websocket, new DeleteComponentConfigRequest({ componentId }));
  }

  async sendRequest<R>(websocket: Websocket, request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    const { payload } = (await websocket.sendRequest(this.wrap(request))).result;
    return { ...payload, result: request.readResult(payload.result) };
  }

  /** The result of a request to one component, such as `_host` or a controller. */
  async askComponent<R>(websocket: Websocket, componentId: string, payload: JsonrpcRequest<object, R>): Promise<R> {
    return (await this.sendRequest(websocket, new ComponentJsonApiRequest({ componentId, payload }))).result;
  }

  private wrap<R>(request: JsonrpcRequest<object, R>): EdgeRpcRequest<R> {
    if (this.isClosed) {
      throw new LoginEndedError(request.id);
    }
    return new EdgeRpcRequest<R>({ edgeId: this.id, payload: request });
  }

  private takeConfig(source: EdgeConfigSource): void {
    const config = new EdgeConfig(this, source);
    this.isConfigInDoubt = false;
    this.config.next(config);
  }

  private async requestConfig(websocket: Websocket): Promise<void> {
    this.openConfigRequests++;
    try {
      const { result } = await this.sendRequest(websocket, new GetEdgeConfigRequest());
      this.takeConfig(result);
    } catch (reason) {
      console.warn('Unable to refresh config', redact(reason));
      // The Edge may have sent a good one by itself meanwhile.
      if (!this.config.value?.isValid()) {
        this.config.next(new EdgeConfig(this));
      }
      this.configFailures.next(reason);
    } finally {
      this.openConfigRequests--;
    }
  }

  private sendSubscribeChannels(websocket: Websocket): void {
    if (!this.isPaused) {
      this.scheduleSubscription(websocket);
    }
  }

  private scheduleSubscription(websocket: Websocket): void {
    this.subscribeChannelsTimeout ??= setTimeout(() => {
      this.subscribeChannelsTimeout = null;
      if (!this.isClosed) {
        void this.requestChannels(websocket);
      }
    }, SUBSCRIBE_DELAY_MS);
  }

  private async requestChannels(websocket: Websocket): Promise<void> {
    const channels = this.isPaused ? [] : [...this.subscribedChannels.values()].flat();
    try {
      await this.sendRequest(websocket, new SubscribeChannelsRequest(channels));
      this.subscribeChannelsSuccessful = true;
    } catch (reason) {
      this.subscribeChannelsSuccessful = false;
      console.warn('Subscribing the channels failed', redact(reason));
    }
  }
}
