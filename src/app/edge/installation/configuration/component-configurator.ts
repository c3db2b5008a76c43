import { computed, signal } from '@angular/core';
import { filter, firstValueFrom, skip, type Subscription, takeUntil, timer } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig } from '@shared/edge/edge-config';
import { listIn } from '@shared/edge/lists';
import { isUndecided } from '@shared/jsonrpc/base';
import type { Property } from '@shared/jsonrpc/edge';
import { inTime } from '@shared/connection/in-time';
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
  SCHEDULER,
  toProperties,
  type TrackedObject,
} from './configuration-object';
import { refersTo } from './held-system';
import { pause } from '@shared/utils/pause';

// A site needs these moments to stop a component, and to start one that the next one depends on.
const DELAY_CLEAR = 5000;
const DELAY_CONFIG = 15_000;
const RECONNECT_CHECK_MS = 500;
// A site tells its values every second. The first ones may take longer on their way.
const FIRST_STATES_MS = 10_000;

const SUBSCRIPTION_ID = 'component-configurator';

/** By the value of a component's channel "State". */
const FUNCTION_STATES = new Map<unknown, FunctionState>([
  [0, FunctionState.Ok],
  [1, FunctionState.Ok],
  [2, FunctionState.Warning],
  [3, FunctionState.Fault],
]);

/** Two lists of names, each as one text. */
export interface Replaced {
  readonly replaced: string;
  readonly reliant: string;
}

/** Brings the components of a storage system onto a site, one after the other, and then watches whether they work. */
export class ComponentConfigurator {
  static readonly DELAY_FUNCTION_TEST = 120_000;

  /** For the scheduler. */
  requiredControllers: Answers['requiredControllerIds'] = [];

  private readonly tracked = signal<readonly TrackedObject[]>([]);
  private readonly appState = signal(ConfigurationState.Configured);
  /** What an app creates is there when the app is. */
  private readonly objects = computed(() =>
    this.tracked().map(object =>
      object.baseMode === BaseMode.AppManager && object.configState === ConfigurationState.Configured
        ? { ...object, configState: this.appState() }
        : object,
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

  /** Each gets its place before the first component that refers to it: the site is cleared backwards. */
  addLeftovers(leftovers: readonly ConfigurationObject[]): void {
    const refers = (id: string, leftover: string) => this.exists(id) && refersTo(this.config.components[id], leftover);
    for (const object of leftovers.toReversed()) {
      const referrer = this.tracked().findIndex(({ componentId }) => refers(componentId, object.componentId));
      this.insert(object, referrer < 0 ? this.tracked().length : referrer);
    }
  }

  addInstallAppCallback(callback: () => Promise<unknown>): void {
    this.installAppCallbacks.push(callback);
  }

  /** Fails with the first error, while the other of its two branches, app and components, runs on. */
  async start(): Promise<void> {
    await this.updateScheduler();
    this.refreshAllConfigurationStates();
    const clearing = this.clear();
    // An app that is installed meanwhile would meet components that are about to go.
    this.branches = [clearing.then(() => this.installApps()), clearing.then(() => this.configureAll())];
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

  /**
   * Names what a run takes away or writes anew, and what stays and relies on that. An app sees to its components by itself, and what an
   * earlier run has written for the system alone is no news.
   */
  nameReplaced(): Replaced {
    const { components } = this.config;
    const ids = Object.keys(components).filter(id => id !== SCHEDULER.id && !isCoreComponent(id));
    const objectsOf = (id: string) => this.tracked().filter(({ componentId }) => componentId === id);
    const reliantOn = (other: string) => ids.filter(id => objectsOf(id).length === 0 && refersTo(components[id], other));
    const isOwn = (id: string) =>
      objectsOf(id).some(({ alias, factoryId }) => alias === components[id].alias && factoryId === components[id].factoryId);
    const replaced = ids
      .filter(id => objectsOf(id).some(({ baseMode }) => baseMode !== BaseMode.AppManager))
      .filter(id => !isOwn(id) || reliantOn(id).length > 0);
    const namesOf = (named: string[]) => [...new Set(named)].map(id => components[id].alias || id).join(', ');
    return { replaced: namesOf(replaced), reliant: namesOf(replaced.flatMap(reliantOn)) };
  }

  /** Completes when the site has told the first states, or doesn't. From then on they follow the site until the test is stopped. */
  async startFunctionTest(wait = ComponentConfigurator.DELAY_FUNCTION_TEST): Promise<void> {
    await pause(wait);
    const isTested = ({ mode }: ConfigurationObject) => mode === ConfigurationMode.RemoveAndConfigure;
    const stateOf = ({ componentId }: ConfigurationObject) => new ChannelAddress(componentId, 'State');
    const states = this.tracked().filter(isTested).map(stateOf);
    this.edge.subscribeChannels(this.websocket, SUBSCRIPTION_ID, states);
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
    // The last values may be from before the run.
    const told = this.edge.currentData.pipe(
      skip(1),
      filter(({ channel }) => states.some(state => state.toString() in channel)),
      takeUntil(timer(FIRST_STATES_MS)),
    );
    await firstValueFrom(told, { defaultValue: null });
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
    const wanted = this.wantedControllerIds(AppCenterUtil.isAppManagerAvailable(this.edge));
    if (!this.exists(SCHEDULER.id)) {
      const properties = toProperties({ id: SCHEDULER.id, [SCHEDULER.property]: wanted });
      await this.send(() => this.edge.createComponentConfig(this.websocket, SCHEDULER.factoryId, properties));
      return;
    }
    // Others may have scheduled more since the site was found.
    const scheduler = this.edge.config.value?.getComponent(SCHEDULER.id) ?? this.config.getComponent(SCHEDULER.id);
    const scheduled = listIn(scheduler, SCHEDULER.property);
    const staying = scheduled.filter(id => !this.isLeftover(id));
    if (wanted.length > 0 || staying.length < scheduled.length) {
      const ids = [...new Set([...staying, ...wanted])];
      const change = [{ name: SCHEDULER.property, value: ids }];
      await this.send(() => this.edge.updateComponentConfig(this.websocket, SCHEDULER.id, change));
    }
  }

  /** Without those that an app manager enters by itself. */
  private wantedControllerIds(hasAppManager: boolean): string[] {
    return this.requiredControllers
      .filter(({ behaviour }) => behaviour === SchedulerIdBehaviour.ALWAYS_INCLUDE || !hasAppManager)
      .map(({ componentId }) => componentId);
  }

  /** An app may bring another component of the same id. */
  private isLeftover(id: string): boolean {
    const namesakes = this.tracked().filter(({ componentId }) => componentId === id);
    return namesakes.length > 0 && namesakes.every(({ mode }) => mode === ConfigurationMode.RemoveOnly);
  }

  private async installApps(): Promise<void> {
    this.appState.set(ConfigurationState.Configuring);
    try {
      await Promise.all(this.installAppCallbacks.map(install => install()));
      this.appState.set(ConfigurationState.Configured);
    } catch (failure) {
      this.appState.set(stateAfterFailure(failure));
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
      await this.send(() => this.edge.deleteComponentConfig(this.websocket, componentId));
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
    if (object.mode === ConfigurationMode.RemoveAndConfigure) {
      // If the answers change, it goes again. A customer's of this id is gone by now.
      store.noteWritten(this.edge.id, object.componentId);
    }
    await this.send(() =>
      object.mode === ConfigurationMode.UpdateOnly
        ? this.edge.updateComponentConfig(this.websocket, object.componentId, generateProperties(object))
        : this.edge.createComponentConfig(this.websocket, object.factoryId, generateProperties(object)),
    );
  }

  private async attempt(object: ConfigurationObject, stateAfter: ConfigurationState, change: () => Promise<void>): Promise<void> {
    try {
      await change();
      this.setState(object, stateAfter);
    } catch (failure) {
      this.setState(object, stateAfterFailure(failure));
      throw failure;
    }
  }

  /** A run lasts minutes, mostly in a cellar. A connection that is lost during a pause delays it and no more. */
  private async send(change: () => Promise<unknown>): Promise<void> {
    while (this.websocket.status === 'connecting' || this.websocket.status === 'authenticating') {
      await pause(RECONNECT_CHECK_MS);
    }
    await inTime(change());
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

/** Without an answer nobody knows whether the site has it. */
const stateAfterFailure = (failure: unknown) => (isUndecided(failure) ? ConfigurationState.Missing : ConfigurationState.Error);

function generateProperties({ componentId, alias, properties = [] }: ConfigurationObject): Property[] {
  return [...toProperties({ id: componentId, alias }), ...properties];
}
