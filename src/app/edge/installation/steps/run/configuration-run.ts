import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { take } from 'rxjs';
import type { Edge } from '@shared/edge/edge';
import { GetEdgeConfigRequest } from '@shared/jsonrpc/edge';
import { redact } from '@shared/connection/redact';
import { Service, type ToastLevel } from '@shared/service/service';
import { AppCenterUtil } from '../../configuration/app-center-util';
import { ComponentConfigurator } from '../../configuration/component-configurator';
import { ConfigurationState, FunctionState } from '../../configuration/configuration-object';
import { IbnUtils } from '../../ibn-utils';
import type { StorageSystemIbn } from '../../systems/storage-system-ibn';
import { findOtherSystems } from './other-systems';
import { getFormerComponents, noteRunBegun, noteRunEnded } from './site-answers';

export const EXECUTE = 'INSTALLATION.CONFIGURATION_EXECUTE';

const LONG_TOAST_MS = 5000;

interface Trouble {
  readonly key: string;
  readonly level: ToastLevel;
}

const FAILED_TEST: Trouble = { key: `${EXECUTE}.FUNCTION_TEST_ERROR`, level: 'warning' };

/** While the devices start, the function test waits. */
export type RunPhase = 'building' | 'configuring' | 'starting';

/**
 * Writes a system onto a site and tests it, as often as the installer asks, and tells how that goes.
 * Once under way it goes on to its end, also when its step is no longer on the screen.
 */
export class ConfigurationRun {
  readonly phase = signal<RunPhase | null>(null);
  readonly isWaiting = computed(() => this.phase() !== null);
  /** When the function test will begin, in milliseconds since 1970. */
  readonly testAt = signal(0);
  /** The function test of a run has begun, however that run went. */
  readonly isTested = signal(false);
  /** What the installer must know until the next try: a toast is soon missed during minutes of waiting. */
  readonly trouble = computed(
    () => this.toldTrouble() ?? (this.configurator()?.allHaveFunctionState(FunctionState.Ok) === false ? FAILED_TEST : null),
  );
  private readonly toldTrouble = signal<Trouble | null>(null);

  private readonly configurator = signal<ComponentConfigurator | null>(null);
  readonly objects = computed(() => this.configurator()?.getConfigurationObjectsToBeConfigured() ?? []);

  /** A configurator knows the site as it was before its run: it serves once. */
  private isConfiguratorUnused = false;
  private watchers = 0;
  private hasLoginEnded = false;

  constructor(
    private readonly edge: Edge,
    private readonly service: Service,
  ) {
    service.loginEnded.pipe(take(1)).subscribe(() => (this.hasLoginEnded = true));
  }

  watch(step: DestroyRef): void {
    this.watchers++;
    step.onDestroy(() => {
      this.watchers--;
      this.stopUnwatchedTest();
    });
  }

  /** Configures a fresh site at once. Whether an existing configuration is overwritten is for the installer to say. */
  async startOnFreshSite(ibn: StorageSystemIbn, testWait: number): Promise<void> {
    const configurator = this.isWaiting() ? null : await this.build(ibn);
    if (!configurator) {
      return;
    }
    this.phase.set(null);
    if (configurator.anyHasConfigurationState(ConfigurationState.PreConfigured)) {
      this.tellTrouble('EXISTING_CONFIGURATION', 'warning', LONG_TOAST_MS);
    } else if (this.watchers > 0) {
      await this.start(ibn, testWait);
    }
  }

  async start(ibn: StorageSystemIbn, testWait = ComponentConfigurator.DELAY_FUNCTION_TEST): Promise<void> {
    if (this.isWaiting()) {
      return;
    }
    this.phase.set('building');
    // A site has one storage system. It refuses another one beside it.
    const otherApps = await findOtherSystems(this.edge, this.service.websocket, ibn);
    const canUse = this.isConfiguratorUnused && otherApps.length === 0;
    const configurator = canUse ? this.configurator() : await this.build(ibn, otherApps);
    if (!configurator) {
      return;
    }
    this.isConfiguratorUnused = false;
    noteRunBegun(ibn);
    const isComplete = await this.configure(configurator);
    if (!this.hasLoginEnded) {
      noteRunEnded(isComplete);
    }
    await this.test(configurator, testWait);
  }

  private async build(ibn: StorageSystemIbn, otherApps: readonly string[] = []): Promise<ComponentConfigurator | null> {
    const { edge, service } = this;
    this.phase.set('building');
    this.toldTrouble.set(null);
    this.configurator()?.stopFunctionTests();
    this.configurator.set(null);
    try {
      for (const appId of otherApps) {
        await AppCenterUtil.removeInstancesOfApp(edge, service.websocket, appId);
      }
      // What the client knows may be from before a lost connection.
      const { result } = await edge.sendRequest(service.websocket, new GetEdgeConfigRequest());
      edge.handleEdgeConfigNotification({ params: result });
      const configurator = await ibn.getComponentConfigurator(edge, edge.config.value!, service.websocket, service);
      getFormerComponents(ibn).forEach(former => configurator.removeLeftovers(former));
      this.configurator.set(configurator);
    } catch (failure) {
      console.warn('Unable to list the components', redact(failure));
      this.phase.set(null);
      // With the next connection the step begins anew.
      if (service.websocket.status === 'online') {
        this.tellTrouble('UNDEFINED_COMPONENT_CONFIGURATOR', 'danger');
      }
      return null;
    }
    ibn.setRequiredControllers();
    IbnUtils.addIbnToSessionStorage(ibn);
    this.isConfiguratorUnused = true;
    return this.configurator();
  }

  private async configure(configurator: ComponentConfigurator): Promise<boolean> {
    this.phase.set('configuring');
    this.toldTrouble.set(null);
    try {
      await configurator.start();
      this.tell('SUCCESSFULLY_CONFIGURED', 'success');
      return true;
    } catch (failure) {
      console.warn('The configuration failed', redact(failure));
      this.tellTrouble('PARTIAL_CONFIGURATION', 'danger');
      return false;
    }
  }

  private async test(configurator: ComponentConfigurator, wait: number): Promise<void> {
    this.phase.set('starting');
    this.testAt.set(Date.now() + wait);
    this.tell('START_FUNCTION_TEST', 'warning', LONG_TOAST_MS);
    // After a refused app the components may still be on their way. No second run starts beside them.
    await Promise.all([configurator.startFunctionTest(wait), configurator.whenEnded()]);
    // Green would be taken for the word that all is well.
    this.tell('FINISH_FUNCTION_TEST', this.trouble() ? 'warning' : 'success');
    this.isTested.set(true);
    this.phase.set(null);
    this.stopUnwatchedTest();
  }

  private stopUnwatchedTest(): void {
    if (this.watchers === 0) {
      this.configurator()?.stopFunctionTests();
    }
  }

  private tellTrouble(name: string, level: ToastLevel, duration?: number): void {
    this.toldTrouble.set({ key: `${EXECUTE}.${name}`, level });
    // A step that is there to show it says it already.
    if (this.watchers === 0) {
      this.tell(name, level, duration);
    }
  }

  private tell(name: string, level: ToastLevel, duration?: number): void {
    // It is no business of the login page, nor of the next login, which may have started a run of its own.
    if (!this.hasLoginEnded) {
      void this.service.toast(this.service.translate.instant(`${EXECUTE}.${name}`), level, duration);
    }
  }
}

/** Sees to it that a site has one run at a time. */
@Injectable({ providedIn: 'root' })
export class ConfigurationRuns {
  private readonly service = inject(Service);
  private readonly runs = new WeakMap<Edge, ConfigurationRun>();

  /** The run that is under way on this site, as after a lost connection; else a new one. */
  open(edge: Edge, step: DestroyRef): ConfigurationRun {
    const last = this.runs.get(edge);
    const run = last?.isWaiting() ? last : new ConfigurationRun(edge, this.service);
    this.runs.set(edge, run);
    run.watch(step);
    return run;
  }
}
