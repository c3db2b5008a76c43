import { computed, signal } from '@angular/core';
import type { Subscription } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import type { Property } from '@shared/jsonrpc/edge';
import type { Websocket } from '@shared/connection/websocket';
import { ChannelAddress } from '@shared/type/channel-address';
import { type Answers, SchedulerIdBehaviour } from '../answers';
import { store } from '../store';
import { AppCenterUtil } from './app-center-util';
import {
  BaseMode,
  ConfigurationMode,
  type ConfigurationObject,
  ConfigurationState,
  FunctionState,
  isCoreComponent,
  toProperties,
  type TrackedObject,
} from './configuration-object';
import { pause } from '@shared/utils/pause';

// A site needs these moments to stop a component, and to start one that the next one depends on.
const DELAY_CLEAR = 5000;
const DELAY_CONFIG = 15_000;
const RECONNECT_CHECK_MS = 500;

const SUBSCRIPTION_ID = 'component-configurator';
const SCHEDULER = { id: 'scheduler0', factoryId: 'Scheduler.AllAlphabetically', property: 'controllers.ids' };

/** By the value of a component's channel "State". */
const FUNCTION_STATES = new Map<unknown, FunctionState>([
  [0, FunctionState.Ok],
  [1, FunctionState.Ok],
  [2, FunctionState.Warning],
  [3, FunctionState.Fault],
]);

/** Brings the components of a storage system onto a site, one after the other, and then watches whether they work. */
export class ComponentConfigurator {
  static readonly DELAY_FUNCTION_TEST = 120_000;

  private readonly tracked = signal<readonly TrackedObject[]>([]);
  private readonly hasAppFailed = signal(false);
  /** What the app should have created isn't there when the site has refused the app. */
  private readonly objects = computed(() =>
    this.tracked().map(object =>
      this.hasAppFailed() && object.baseMode === BaseMode.AppManager ? { ...object, configState: ConfigurationState.Error } : object,
    ),
  );
  private readonly installAppCallbacks: (() => Promise<unknown>)[] = [];
  private branches: Promise<unknown>[] = [];
  private functionTest: Subscription | null = null;

  /** `config` is the site as it was found: what exists is always looked up there. */
  constructor(
    private readonly edge: Edge,
    private readonly config: EdgeConfig,
    private readonly websocket: Websocket,
  ) {}

  /** Components are created in the order in which they are added. With an index, one gets its place between those that are there. */
  add(object: ConfigurationObject, index = 0): void {
    this.insert(object, index > 0 ? index : this.tracked().length);
  }

  /** Takes those of an earlier configuration off the site that this one doesn't have, each in its turn between the others. */
  removeLeftovers(former: readonly ConfigurationObject[]): void {
    const placeOf = (componentId: string | undefined) => this.tracked().findIndex(other => other.componentId === componentId);
    former.forEach((object, index) => {
      if (placeOf(object.componentId) < 0) {
        this.insert({ ...object, mode: ConfigurationMode.RemoveOnly }, placeOf(former[index - 1]?.componentId) + 1);
      }
    });
  }

  addInstallAppCallback(callback: () => Promise<unknown>): void {
    this.installAppCallbacks.push(callback);
  }

  /** Fails with the first error, while the other of its two branches, app and components, runs on. */
  async start(): Promise<void> {
    await this.updateScheduler();
    this.hasAppFailed.set(false);
    this.refreshAllConfigurationStates();
    this.branches = [this.installApps(), this.clear().then(() => this.configureAll())];
    await Promise.all(this.branches);
  }

  /** Completes when nothing more will be sent, however it went. */
  async whenEnded(): Promise<void> {
    await Promise.allSettled(this.branches);
  }

  getConfigurationObjectsToBeConfigured(): TrackedObject[] {
    return this.objects().filter(({ mode }) => mode !== ConfigurationMode.RemoveOnly);
  }

  allHaveConfigurationState(state: ConfigurationState): boolean {
    return this.objects().every(({ configState }) => configState === state);
  }

  anyHasConfigurationState(state: ConfigurationState): boolean {
    return this.objects().some(({ componentId, configState }) => configState === state && !isCoreComponent(componentId));
  }

  allHaveFunctionState(state: FunctionState): boolean {
    return this.objects().every(({ functionState }) => functionState === state || functionState === FunctionState.Undefined);
  }

  /** Completes when the test has begun. From then on the states follow the site until it is stopped. */
  async startFunctionTest(wait = ComponentConfigurator.DELAY_FUNCTION_TEST): Promise<void> {
    await pause(wait);
    const isTested = ({ mode }: ConfigurationObject) => mode === ConfigurationMode.RemoveAndConfigure;
    const stateOf = ({ componentId }: ConfigurationObject) => new ChannelAddress(componentId, 'State');
    this.edge.subscribeChannels(this.websocket, SUBSCRIPTION_ID, this.tracked().filter(isTested).map(stateOf));
    this.functionTest?.unsubscribe();
    this.functionTest = this.edge.currentData.subscribe(({ channel }) =>
      this.tracked.update(tracked =>
        tracked.map(object =>
          isTested(object)
            ? { ...object, functionState: FUNCTION_STATES.get(channel[stateOf(object).toString()]) ?? FunctionState.Undefined }
            : object,
        ),
      ),
    );
  }

  stopFunctionTests(): void {
    if (this.functionTest) {
      this.functionTest.unsubscribe();
      this.functionTest = null;
      this.edge.unsubscribeChannels(this.websocket, SUBSCRIPTION_ID);
    }
  }

  private insert(object: ConfigurationObject, index: number): void {
    const added: TrackedObject = { ...object, configState: this.foundState(object), functionState: FunctionState.Undefined };
    this.tracked.update(tracked => tracked.toSpliced(index, 0, added));
  }

  private async updateScheduler(): Promise<void> {
    const wanted = wantedControllerIds(AppCenterUtil.isAppManagerAvailable(this.edge));
    await this.untilConnected();
    if (!this.exists(SCHEDULER.id)) {
      const properties = toProperties({ id: SCHEDULER.id, [SCHEDULER.property]: wanted });
      await this.edge.createComponentConfig(this.websocket, SCHEDULER.factoryId, properties);
    } else if (wanted.length > 0) {
      const removed = new Set(
        this.tracked().flatMap(({ componentId, mode }) => (mode === ConfigurationMode.RemoveOnly ? [componentId] : [])),
      );
      // Others may have scheduled more since the site was found.
      const scheduler = this.edge.config.value?.getComponent(SCHEDULER.id) ?? this.config.getComponent(SCHEDULER.id);
      const scheduled = listIn(scheduler, SCHEDULER.property).filter(id => !removed.has(id));
      const ids = [...new Set([...scheduled, ...wanted])];
      await this.edge.updateComponentConfig(this.websocket, SCHEDULER.id, [{ name: SCHEDULER.property, value: ids }]);
    }
  }

  private async installApps(): Promise<void> {
    try {
      await Promise.all(this.installAppCallbacks.map(install => install()));
    } catch (failure) {
      this.hasAppFailed.set(true);
      throw failure;
    }
  }

  /** Backwards, so that nothing is deleted while another component still needs it. */
  private async clear(): Promise<void> {
    const existing = this.tracked().filter(({ configState }) => configState === ConfigurationState.PreConfigured);
    for (const object of existing.reverse()) {
      await this.attempt(object, ConfigurationState.Missing, () => this.clearComponent(object));
      if (object.baseMode !== BaseMode.AppManager) {
        await pause(DELAY_CLEAR);
      }
    }
  }

  private async clearComponent({ componentId, mode, baseMode }: ConfigurationObject): Promise<void> {
    if (baseMode !== BaseMode.AppManager && mode !== ConfigurationMode.UpdateOnly) {
      await this.untilConnected();
      await this.edge.deleteComponentConfig(this.websocket, componentId);
    }
  }

  private async configureAll(): Promise<void> {
    for (const object of this.tracked()) {
      this.setState(object, ConfigurationState.Configuring);
      await this.attempt(object, ConfigurationState.Configured, () => this.configure(object));
      if (object.baseMode !== BaseMode.AppManager && object.mode === ConfigurationMode.RemoveAndConfigure) {
        await pause(DELAY_CONFIG);
      }
    }
  }

  private async configure(object: ConfigurationObject): Promise<void> {
    if (object.baseMode === BaseMode.AppManager || object.mode === ConfigurationMode.RemoveOnly) {
      return;
    }
    await this.untilConnected();
    await (object.mode === ConfigurationMode.UpdateOnly
      ? this.edge.updateComponentConfig(this.websocket, object.componentId, generateProperties(object))
      : this.edge.createComponentConfig(this.websocket, object.factoryId, generateProperties(object)));
  }

  private async attempt(object: ConfigurationObject, stateAfter: ConfigurationState, change: () => Promise<void>): Promise<void> {
    try {
      await change();
      this.setState(object, stateAfter);
    } catch (failure) {
      this.setState(object, ConfigurationState.Error);
      throw failure;
    }
  }

  /** A run lasts minutes, mostly in a cellar. A connection that is lost during a pause delays it and no more. */
  private async untilConnected(): Promise<void> {
    while (this.websocket.status === 'connecting' || this.websocket.status === 'authenticating') {
      await pause(RECONNECT_CHECK_MS);
    }
  }

  private setState({ componentId }: ConfigurationObject, configState: ConfigurationState): void {
    this.tracked.update(tracked => tracked.map(object => (object.componentId === componentId ? { ...object, configState } : object)));
  }

  private refreshAllConfigurationStates(): void {
    this.tracked.update(tracked => tracked.map(object => ({ ...object, configState: this.foundState(object) })));
  }

  private foundState({ componentId }: ConfigurationObject): ConfigurationState {
    return this.exists(componentId) ? ConfigurationState.PreConfigured : ConfigurationState.Missing;
  }

  private exists(componentId: string): boolean {
    return this.config.getComponent(componentId) !== undefined;
  }
}

function generateProperties({ componentId, alias, properties = [] }: ConfigurationObject): Property[] {
  return [...toProperties({ id: componentId, alias }), ...properties];
}

/** The controllers that the stored model needs in the scheduler, except those that an app manager enters by itself. */
function wantedControllerIds(hasAppManager: boolean): string[] {
  return (store.readRecord<Answers>('ibn')?.requiredControllerIds ?? [])
    .filter(({ behaviour }) => behaviour === SchedulerIdBehaviour.ALWAYS_INCLUDE || !hasAppManager)
    .map(({ componentId }) => componentId);
}
