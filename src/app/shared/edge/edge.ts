import { computed, signal } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { type EdgeRecord, GetEdgeRequest, SubscribeEdgesRequest } from '@shared/jsonrpc/backend';
import {
  ComponentJsonApiRequest,
  type EdgeAnswer,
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
  type Property,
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
import { ChannelSubscriptions } from './channel-subscriptions';
import { CurrentData } from './current-data';
import { EdgeConfig, type EdgeConfigSource, type EdgeFactory, type FactoryProperty } from './edge-config';
import { Presence } from './presence';
import { PresentConfig } from './present-config';

// From this version on an Edge's configuration holds neither channels nor factories that nobody uses. They are asked for one by one.
const REDUCED_CONFIG_VERSION = '2024.6.1';

// So long a question waits for the site's record, by which it is asked in one way or the other.
const RECORD_PATIENCE_MS = 3000;

/** One site, for as long as the login lasts: who it is, what the user may do there, its configuration and its current values. */
export class Edge {
  private readonly presentConfig = new PresentConfig(this);
  readonly config = this.presentConfig.config;
  readonly sentConfigs = this.presentConfig.sent;
  readonly configFailures = this.presentConfig.failures;
  /** Announces every set, also with equal content. */
  readonly currentData = new BehaviorSubject(new CurrentData());
  readonly systemLog = new Subject<SystemLogLine>();
  /** It may have restarted, which takes open questions along. Behind a Backend this shows only as a configuration that nobody asked for. */
  readonly possibleRestarts = new Subject<void>();

  private readonly subscriptions = new ChannelSubscriptions(
    (websocket, request) => this.sendRequest(websocket, request),
    websocket => this.open(websocket).catch(failure => console.warn('The site was not opened anew', redact(failure))),
  );
  readonly valuesAt = this.subscriptions.valuesAt.asReadonly();
  private isClosed = false;
  private isLogRead = false;
  /** When the question was asked that the record has answered. */
  private recordAsOf = -Infinity;
  private refresh?: Promise<void>;
  /** The site's last notification since the Backend gave its record. */
  private heardAt: Date | null = null;

  readonly id: string;
  private readonly record;
  private readonly presence;
  private readonly ownRole = computed(() => Role.getRole(this.record().role));
  private readonly ownVersion = computed(() => this.record().version ?? '0.0.0');

  constructor(record: EdgeRecord) {
    this.id = record.id;
    this.record = signal(record);
    this.presence = new Presence(record.isOnline);
  }

  /** Takes over what the Backend says, which was asked then. Listeners and subscriptions stay. */
  update(record: EdgeRecord, askedAt = performance.now()): void {
    // First, as a missing record ends here. The one that is known stays.
    this.setOnline(record.isOnline, askedAt);
    if (askedAt >= this.recordAsOf) {
      this.recordAsOf = askedAt;
      this.record.set(record);
      this.heardAt = null;
    }
  }

  /** It may have started anew unheard: then it has another version, and doesn't know any more that somebody reads its log. */
  refreshAfterRestart(websocket: Websocket): void {
    const askedAt = performance.now();
    this.refresh = websocket
      .sendRequest(new GetEdgeRequest({ edgeId: this.id }))
      .then(({ result }) => this.update(result.edge, askedAt))
      .catch(failure => console.warn('Unable to refresh the record of the site', redact(failure)));
    if (this.isLogRead) {
      this.subscribeSystemLog(websocket).catch(failure => console.warn('The system log was not switched', redact(failure)));
    }
  }

  get comment(): string {
    return this.record().comment;
  }

  get producttype(): string {
    return this.record().producttype;
  }

  get version(): string {
    return this.ownVersion();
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

  /** What its record, its notifications and refused questions tell. Any other answer may come from the Backend itself. */
  get isOnline(): boolean {
    return this.presence.get();
  }

  setOnline(isOnline: boolean, askedAt?: number): void {
    this.presence.notice(isOnline, askedAt);
  }

  /** Hears of everything that the site tells by itself. */
  noticeLife(websocket: Websocket): void {
    this.presence.notice(true, undefined, () => {
      // It has refused whatever was subscribed or released while it was away.
      this.subscribeChannelsOnReconnect(websocket);
      this.refreshAfterRestart(websocket);
      this.possibleRestarts.next();
    });
  }

  get subscribeChannelsSuccessful(): boolean {
    return this.subscriptions.areAccepted();
  }

  set subscribeChannelsSuccessful(isSuccessful: boolean) {
    this.subscriptions.areAccepted.set(isSuccessful);
  }

  /** It was asked for its configuration in vain, and none is known. It is being asked again. */
  get isConfigMissing(): boolean {
    return this.presentConfig.isMissing();
  }

  /** Whether somebody has it open, and it is there to answer. */
  get isAwaited(): boolean {
    return this.isOnline && !this.subscriptions.isPaused;
  }

  isVersionAtLeast(version: string): boolean {
    return isVersionAtLeast(this.version, version);
  }

  /** A build on the way to a release. */
  isSnapshot(): boolean {
    return this.version.includes('-');
  }

  roleIsAtLeast(role: Role | string): boolean {
    return Role.isAtLeast(this.role, role);
  }

  getRoleString(): string {
    return Role[this.role].toLowerCase();
  }

  doubtConfig(): void {
    this.presentConfig.doubt();
  }

  hasPresentConfig(): boolean {
    return this.presentConfig.isPresent();
  }

  getConfig(websocket: Websocket): BehaviorSubject<EdgeConfig | null> {
    this.presentConfig.ask(websocket);
    return this.config;
  }

  markAsCurrentEdge(websocket: Websocket): void {
    this.getConfig(websocket);
  }

  getFirstValidConfig(websocket: Websocket): Promise<EdgeConfig> {
    return this.presentConfig.firstValid(websocket);
  }

  refreshConfig(websocket: Websocket): void {
    this.presentConfig.refresh(websocket);
  }

  /** Its user's login has ended. Whoever still holds it asks nothing in the name of the next user. */
  close(): void {
    this.isClosed = true;
    this.presence.close();
    this.subscriptions.close();
    this.presentConfig.close();
  }

  async getChannel(websocket: Websocket, address: ChannelAddress): Promise<ChannelRecord> {
    if (await this.hasReducedConfig()) {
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
    if (await this.hasReducedConfig()) {
      const payload = new ComponentJsonApiRequest({
        componentId: COMPONENT_MANAGER,
        payload: new GetChannelsOfComponentRequest({ componentId }),
      });
      // A component is asked only once, so a break of the connection must not pass for its answer.
      return readAnswer(payload, await websocket.sendSafeRequest(this.wrap(payload))).result.channels;
    }
    const component = (await this.getFirstValidConfig(websocket)).getComponent(componentId);
    if (!component) {
      throw new Error('Component not found');
    }
    return Object.entries(component.channels ?? {}).map(([id, channel]) => ({ ...channel, id }));
  }

  async getFactoryProperties(websocket: Websocket, factoryId: string): Promise<[EdgeFactory, FactoryProperty[]]> {
    if (await this.hasReducedConfig()) {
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

  /** From then on the Backend forwards what the site tells. */
  open(websocket: Websocket): Promise<unknown> {
    return websocket.sendRequest(new SubscribeEdgesRequest({ edges: [this.id] }));
  }

  subscribeChannels(websocket: Websocket, subscriptionId: string, channels: readonly ChannelAddress[]): void {
    this.subscriptions.set(websocket, subscriptionId, channels);
  }

  subscribeChannelsOnReconnect(websocket: Websocket): void {
    this.subscriptions.tellAnew(websocket);
  }

  /** Tells the site once more what all screens together want to hear. */
  sendSubscribeChannels(websocket: Websocket): void {
    this.subscriptions.tellSoon(websocket);
  }

  unsubscribeChannels(websocket: Websocket, subscriptionId: string): void {
    this.subscriptions.release(websocket, subscriptionId);
  }

  /** Owners who share a channel with others release by their id instead. */
  unsubscribeFromChannels(websocket: Websocket, channels: readonly ChannelAddress[]): void {
    this.subscriptions.releaseEqual(websocket, channels);
  }

  unsubscribeAllChannels(websocket: Websocket): void {
    this.subscriptions.releaseAll(websocket);
  }

  /** While the site isn't open, the peer sends nothing. The screens that are kept for a return keep their place in the list. */
  pauseChannels(websocket: Websocket): void {
    this.subscriptions.pause(websocket);
  }

  resumeChannels(websocket: Websocket): void {
    this.subscriptions.resume(websocket);
  }

  subscribeSystemLog(websocket: Websocket): Promise<unknown> {
    this.isLogRead = true;
    return this.sendRequest(websocket, new SubscribeSystemLogRequest({ subscribe: true }));
  }

  unsubscribeSystemLog(websocket: Websocket): Promise<unknown> {
    this.isLogRead = false;
    return this.sendRequest(websocket, new SubscribeSystemLogRequest({ subscribe: false }));
  }

  handleEdgeConfigNotification({ params }: { params: EdgeConfigSource }): void {
    this.presentConfig.take(params);
  }

  handleCurrentDataNotification({ params }: { params: ChannelValues }): void {
    this.heardAt = new Date();
    this.subscriptions.valuesAt.set(this.heardAt);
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

  deleteComponentConfig(websocket: Websocket, componentId: string): Promise<unknown> {
    return this.sendRequest(websocket, new DeleteComponentConfigRequest({ componentId }));
  }

  /* The same for what a user does on a screen: once accepted it stands in the configuration, although the site may take seconds to send it. */

  async addComponent(websocket: Websocket, factory: EdgeFactory, properties: Property[]): Promise<void> {
    await this.createComponentConfig(websocket, factory.id, properties);
    this.presentConfig.takeCreated(factory, properties);
  }

  async removeComponent(websocket: Websocket, componentId: string): Promise<void> {
    await this.deleteComponentConfig(websocket, componentId);
    this.presentConfig.takeDeleted(componentId);
  }

  changeProperties(websocket: Websocket, componentId: string, changes: Property[]): Promise<void> {
    const answer = this.updateComponentConfig(websocket, componentId, changes);
    return this.presentConfig.expectChanges(websocket, componentId, changes, answer);
  }

  async sendRequest<R>(websocket: Websocket, request: JsonrpcRequest<object, R>): Promise<JsonrpcResponseSuccess<R>> {
    return readAnswer(request, await websocket.sendRequest(this.wrap(request)));
  }

  /** The result of a request to one component, such as `_host` or a controller. */
  async askComponent<R>(websocket: Websocket, componentId: string, payload: JsonrpcRequest<object, R>): Promise<R> {
    return (await this.sendRequest(websocket, new ComponentJsonApiRequest({ componentId, payload }))).result;
  }

  private async hasReducedConfig(): Promise<boolean> {
    await Promise.race([this.refresh, new Promise(resolve => setTimeout(resolve, RECORD_PATIENCE_MS))]);
    return this.isVersionAtLeast(REDUCED_CONFIG_VERSION);
  }

  private wrap<R>(request: JsonrpcRequest<object, R>): EdgeRpcRequest<R> {
    if (this.isClosed) {
      throw new LoginEndedError(request.id);
    }
    return new EdgeRpcRequest<R>({ edgeId: this.id, payload: request });
  }
}

/** The Backend may answer without a word of the site. */
function readAnswer<R>(request: JsonrpcRequest<object, R>, answer: JsonrpcResponseSuccess<EdgeAnswer<R>>): JsonrpcResponseSuccess<R> {
  const payload = (answer.result as Partial<EdgeAnswer<R>> | null)?.payload;
  const result = request.readResult(payload?.result);
  if (!payload || result === undefined) {
    throw new Error('The site has sent no answer.');
  }
  return { ...payload, result };
}
